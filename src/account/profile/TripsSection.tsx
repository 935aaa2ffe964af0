/*
 * Shows the number of trips made and, where it means something, the number still free. Both
 * figures come from the user record as they stand; the second is not worked out from the first.
 */
import { formatNumber } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import type { User } from '@/records/user';

import { ProfileRow } from './ProfileRow';
import { ProfileSection } from './ProfileSection';
import { profileTexts } from './profileTexts';

/** How many trips the account has, and how many more it may keep. */
export function TripsSection({ user }: { user: User }) {
  const t = useTexts(profileTexts);
  const locale = useLocale();
  // Zero counts as a limit; a missing or negative maximum does not. With -1 a registered account
  // gets no second row, while an anonymous one reads the text for "infinite".
  const limited = typeof user.max_trips === 'number' && user.max_trips >= 0;
  return (
    <ProfileSection title={t('profile.account_info')}>
      <ProfileRow
        icon="map"
        label={t('profile.trips_created')}
        value={formatNumber(locale, user.current_trip_count ?? 0)}
        testID="profile-trips-created"
      />
      {(limited || user.anonymous) && (
        <ProfileRow
          icon="luggage"
          label={t('profile.trips_remaining')}
          value={limited ? formatNumber(locale, user.trips_remaining ?? 0) : t('profile.infinite')}
          testID="profile-trips-remaining"
        />
      )}
    </ProfileSection>
  );
}
