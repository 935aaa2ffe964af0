import { type Href, router, useFocusEffect } from 'expo-router';

import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import type { User } from '@/records/user';

import { DeletionEntry } from './deletion/DeletionEntry';
import { NotificationBell } from '@/account/header/NotificationBell';
import { AccountCard } from './AccountCard';
import { AppFooter } from './AppFooter';
import { headerTexts } from '@/account/header/headerTexts';
import { PreferencesSection } from './PreferencesSection';
import { profileTexts } from './profileTexts';
import { TripsSection } from './TripsSection';

type Props = { user: User; home: string; onSignIn: () => void };

/** The account, a guest's too, and its settings. */
export function ProfileView({ user, home, onSignIn }: Props) {
  const t = useTexts(profileTexts, headerTexts, commonTexts);
  const { signOut, refreshUser } = useAuth();
  // Trips were planned, copied or deleted since the account was read.
  useFocusEffect(() => void refreshUser());

  async function leave(): Promise<void> {
    try {
      await signOut();
      router.replace(home as Href);
    } catch (error) {
      console.warn('[profile] sign-out failed:', error);
      dialog.notice(t('common.error'), t('profile.sign_out_failed'));
    }
  }

  const askToLeave = () =>
    dialog.ask({
      title: t('profile.sign_out'),
      message: t('profile.sign_out_confirm'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('profile.sign_out'), style: 'destructive', onPress: () => void leave() },
      ],
    });

  return (
    <Screen
      title={t('profile.title')}
      actions={<NotificationBell />}
      refresh={refreshUser}
      contentStyle={{ gap: space.xl }}
      testID={user.anonymous ? 'guest-profile-scroll' : 'profile-scroll'}
    >
      <AccountCard user={user} onSignIn={onSignIn} />
      <TripsSection user={user} />
      <PreferencesSection user={user} />
      {!user.anonymous && (
        <>
          <Button
            wide
            kind="secondary"
            icon="sign-out"
            title={t('profile.sign_out')}
            onPress={askToLeave}
          />
          <DeletionEntry pending={!!user.pending_deletion} />
        </>
      )}
      <AppFooter />
    </Screen>
  );
}
