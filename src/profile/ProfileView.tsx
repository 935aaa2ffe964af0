import { useFocusEffect } from 'expo-router';

import { headerTexts } from '@/account/header/headerTexts';
import { NotificationBell } from '@/account/header/NotificationBell';
import { useAuth } from '@/core/session/useAuth';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';

import type { Profile } from './profile.types';
import { ProfileRows } from './ProfileRows';
import { profileSections } from './profileSections';
import { useAccountSettings } from './useAccountSettings';

/** The account, a guest's too, and its settings. */
export function ProfileView(props: Pick<Profile, 'user' | 'home' | 'signIn'>) {
  const t = useTexts(headerTexts);
  const { refreshUser } = useAuth();
  const profile: Profile = { ...props, locale: useLocale(), settings: useAccountSettings() };
  // Trips were planned, copied or deleted since the account was read.
  useFocusEffect(() => void refreshUser());

  return (
    <Screen
      title={t('profile.title')}
      actions={<NotificationBell />}
      refresh={refreshUser}
      contentStyle={{ gap: space.xl }}
      testID={profile.user.anonymous ? 'guest-profile-scroll' : 'profile-scroll'}
    >
      {profileSections
        .filter(({ when }) => !when || when(profile))
        .map((section) =>
          'View' in section ? (
            <section.View key={section.key} profile={profile} />
          ) : (
            <ProfileRows key={section.key} section={section} profile={profile} />
          ),
        )}
    </Screen>
  );
}
