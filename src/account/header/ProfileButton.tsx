/*
 * Draws one row: the bell, an avatar that leads to the profile, and before them a shield for
 * signed-in staff or admins. The session decides whether the shield appears, and the same user
 * goes on to the avatar, which copes with null.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { getApiUrl } from '@/core/client/env';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { IconButton } from '@/core/ui/IconButton';
import { openLink } from '@/core/ui/links';
import { pushOnce } from '@/core/ui/pushOnce';
import { radius, touch } from '@/core/ui/scale';

import { NotificationBell } from './NotificationBell';
import { AccountAvatar } from './AccountAvatar';
import { headerTexts } from './headerTexts';

/** At the end of each tab's header: the inbox and the account, and the admin page for staff. */
export function ProfileButton() {
  const t = useTexts(headerTexts, commonTexts);
  const { user, isAuthenticated } = useAuth();
  // The result is awaited because it tells whether the link opened: a falsy one puts up a notice,
  // so that the press does not end in silence.
  const openAdmin = async () => {
    if (!(await openLink(getApiUrl('/admin'))))
      dialog.notice(t('common.error'), t('profile.admin_failed'));
  };
  return (
    <View style={styles.row}>
      {isAuthenticated && (user?.is_staff || user?.is_admin) && (
        <IconButton icon="shield" color="primary" label={t('profile.admin')} onPress={openAdmin} />
      )}
      <NotificationBell />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('profile.title')}
        hitSlop={4}
        onPress={() => void pushOnce('/profile')}
        testID="profile-button"
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <AccountAvatar user={user} size={34} />
      </Pressable>
    </View>
  );
}

/**
 * The pressable square takes its side from `touch`, apart from the avatar's own 34, and hitSlop
 * widens the area that reacts by 4 on each side.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  button: {
    width: touch,
    height: touch,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.7 },
});
