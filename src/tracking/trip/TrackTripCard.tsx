import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripCardPage } from '@/trips/cardPage.types';

import { setupTexts } from './setupTexts';
import { trackTrip, trackTripRequest } from './trackTrip';
import { tripWatchTexts } from './tripWatchTexts';

/** On a trip that isn't the traveller's own: one press saves it and has its prices watched. */
export function TrackTripCard({ page: { trip } }: { page: TripCardPage }) {
  const t = useTexts(setupTexts, tripWatchTexts);
  const [saving, setSaving] = useState(false);
  const flight = useSingleFlight();
  const request = trackTripRequest(trip);
  if (!request) return null;

  async function press(): Promise<void> {
    setSaving(true);
    await flight.run(() => trackTrip(request!));
    setSaving(false);
  }

  return (
    <Card style={styles.card}>
      <Text heading weight="bold">
        {t('trip_trackings.panel_title')}
      </Text>
      <Text color="textSecondary">{t('trip_trackings.track_cta_body')}</Text>
      <Button
        wide
        kind="secondary"
        icon="bell"
        title={t('trip_trackings.track_cta_button')}
        busy={saving}
        onPress={() => void press()}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ card: { gap: space.m } });
