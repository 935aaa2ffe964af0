import { formatNumber } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import type { User } from '@/records/user';

import { profileTexts } from './profileTexts';

/** How many trips the account has, and how many more it may keep. */
export function TripsSection({ user }: { user: User }) {
  const t = useTexts(profileTexts);
  const locale = useLocale();
  const limited = typeof user.max_trips === 'number' && user.max_trips >= 0;
  return (
    <RowGroup title={t('profile.account_info')}>
      <Row
        icon="map"
        title={t('profile.trips_created')}
        value={formatNumber(locale, user.current_trip_count ?? 0)}
        testID="profile-trips-created"
      />
      {(limited || user.anonymous) && (
        <Row
          icon="luggage"
          title={t('profile.trips_remaining')}
          value={limited ? formatNumber(locale, user.trips_remaining ?? 0) : t('profile.infinite')}
          testID="profile-trips-remaining"
        />
      )}
    </RowGroup>
  );
}
