/*
 * Shows a bell that opens the notifications, with a badge for what is waiting. The number adds the
 * unread entries to the downloads that need attention, and the bell disappears when there is
 * neither an inbox nor a download.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { IconButton } from '@/core/ui/IconButton';
import { isSecondTap, pushOnce } from '@/core/ui/pushOnce';
import { radius } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { bellDownloads } from './bellDownloads';
import { headerTexts } from './headerTexts';
import { useUnreadCount } from './useUnreadCount';

const BELL_BADGE_MAX = 99;

// The profile has it where the other tabs have the button that leads there.
const open = () => void (isSecondTap() || pushOnce('/notifications'));

/** Leads to the inbox and says how many entries and downloads wait there. */
export function NotificationBell() {
  const t = useTexts(headerTexts);
  const { colors } = useColors();
  // Null means no inbox, while 0 is an inbox with nothing unread, which still shows the bell. The
  // hooks stand above the early return because they must run in the same order each time.
  const unread = useUnreadCount();
  const { hasAny, attentionCount } = useStore(bellDownloads);
  // Guests have no inbox, but downloads.
  if (unread === null && !hasAny) return null;
  // With 97 unread and 4 downloads the badge reads 99+, while the button's label gets the full
  // 101.
  const count = (unread ?? 0) + attentionCount;
  return (
    <View>
      <IconButton
        icon="bell"
        label={count ? t('notifications.unread', { count }) : t('notifications.title')}
        onPress={open}
        testID="notification-bell"
      />
      {count > 0 && (
        <View aria-hidden style={[styles.badge, { backgroundColor: colors.primary }]}>
          <Text
            weight="bold"
            color="buttonText"
            style={styles.count}
            maxFontSizeMultiplier={1.2}
            testID="notification-badge"
          >
            {count > BELL_BADGE_MAX ? `${BELL_BADGE_MAX}+` : count}
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * The badge lies over the bell and lets taps through to it. One digit fits the round 17 by 17;
 * longer numbers widen it.
 */
const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    top: 3,
    end: 1,
    minWidth: 17,
    height: 17,
    paddingHorizontal: 4,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  count: { fontSize: 10, lineHeight: 14 },
});
