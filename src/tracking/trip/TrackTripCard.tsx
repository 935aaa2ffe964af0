import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import type { TripCardPage } from '@/trips/cardPage.types';

import { setupTexts } from './setupTexts';
import { trackTrip, trackTripRequest } from './trackTrip';

/** On a trip that isn't the traveller's own: one press saves it and has its prices tracked. */
export function TrackTripCard({ page: { trip } }: { page: TripCardPage }) {
  const t = useTexts(setupTexts);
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
    <RowGroup>
      <Row
        icon="bell"
        title={t('trip_trackings.track_cta_button')}
        text={t('trip_trackings.track_cta_body')}
        opens
        busy={saving}
        onPress={() => void press()}
      />
    </RowGroup>
  );
}
