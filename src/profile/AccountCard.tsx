import { PixelRatio, StyleSheet, View } from 'react-native';

import { isValidTier } from '@/core/session/tiers';
import { tierTexts } from '@/core/session/tierTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { Tier } from '@/records/user';

import { signInTexts } from '@/account/signIn/signInTexts';
import { AccountAvatar } from '@/account/header/AccountAvatar';
import { AvatarUpload } from './avatar/AvatarUpload';
import type { Profile } from './profile.types';
import { profileTexts } from './profileTexts';

/** With larger letters, they stand below the picture. */
const ROOM_FOR_WORDS = 130;

/** Who is signed in. A guest is offered an account. */
export function AccountCard({ profile: { user, signIn } }: { profile: Profile }) {
  const t = useTexts(profileTexts, tierTexts, signInTexts, commonTexts);
  const tier = (user.effective_tier || user.tier)?.toLowerCase();
  const name = user.anonymous ? t('profile.guest_name') : user.full_name || t('profile.user');
  return (
    <Card style={styles.card}>
      <View style={styles.person}>
        {user.anonymous ? <AccountAvatar user={user} size={64} /> : <AvatarUpload user={user} />}
        <View style={[styles.words, { flexBasis: ROOM_FOR_WORDS * PixelRatio.getFontScale() }]}>
          <Text size="title" weight="bold" heading numberOfLines={2}>
            {name}
          </Text>
          {user.anonymous ? (
            <Text size="small" color="textSecondary">
              {t('profile.guest_caption')}
            </Text>
          ) : (
            <>
              {!!user.email && (
                <Text size="small" color="textSecondary" numberOfLines={1}>
                  {user.email}
                </Text>
              )}
              <View style={styles.badges}>
                {isValidTier(tier) && <Badge kind="info" text={t(`tier.${tier as Tier}`)} />}
                {user.has_early_access && (
                  <Badge kind="warning" text={t('profile.early_access_user')} />
                )}
              </View>
            </>
          )}
        </View>
      </View>
      {user.anonymous && (
        <View style={styles.offer}>
          <Text weight="medium">{t('profile.guest_signin_title')}</Text>
          <Text size="small" color="textSecondary">
            {t('profile.guest_signin_subtitle')}
          </Text>
          <Button
            wide
            icon="lock"
            title={t('common.sign_in')}
            onPress={signIn}
            testID="guest-profile-signin"
          />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.l },
  person: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.l },
  words: { flexGrow: 1, flexShrink: 1, gap: 2 },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs, marginTop: space.xs },
  offer: { gap: space.s },
});
