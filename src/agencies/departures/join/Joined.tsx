import { useState } from 'react';

import { useLoaded } from '@/core/client/useLoaded';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { AgencyDeparture } from '@/records/departure';
import { OfflineDownloadSheet } from '@/saving/sheets/OfflineDownloadSheet';
import { fetchCurrentTrip } from '@/trips/open/fetchCurrentTrip';

import { joinTexts } from './joinTexts';

interface Props {
  departure: AgencyDeparture;
  tripId: number;
  accent?: string;
  openTrip: () => void;
}

/** Where the trip is now, and the offer to take it along. */
export function Joined({ departure, tripId, accent, openTrip }: Props) {
  const t = useTexts(joinTexts);
  const { user, isGuest } = useAuth();
  const [isSaving, setSaving] = useState(false);
  const { name, no_of_days: dayCount } = departure;
  const trip = { id: tripId, type: 'user_trip' as const, userId: user?.id };
  // The departure doesn't say which languages are spoken there.
  const { data: joined } = useLoaded(isSaving ? () => fetchCurrentTrip(trip) : null, tripId);
  return (
    <>
      <Banner
        kind="success"
        title={t('agency_departure.joined_title')}
        text={
          isGuest
            ? t('agency_departure.joined_guest')
            : t('agency_departure.joined_account', { name: user?.full_name ?? '' })
        }
      />
      <Card style={{ gap: space.m }}>
        <Icon name="cloud-download" size={32} color="primary" />
        <Text heading size="title" weight="bold">
          {t('agency_departure.offline_title')}
        </Text>
        <Text color="textSecondary">{t('agency_departure.offline_body')}</Text>
        <Button
          wide
          fill={accent}
          title={t('agency_departure.offline_download')}
          onPress={() => setSaving(true)}
        />
        <Button wide kind="quiet" title={t('agency_departure.offline_later')} onPress={openTrip} />
      </Card>
      {user && (
        <OfflineDownloadSheet
          trip={{ ...trip, name, dayCount, country_codes: joined?.country_codes }}
          open={isSaving}
          onClose={() => setSaving(false)}
        />
      )}
    </>
  );
}
