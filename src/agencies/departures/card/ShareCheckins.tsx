import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { dialog } from '@/core/ui/dialog';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import type { TripCardPage } from '@/trips/cardPage.types';

import { setShareCheckins } from '../departureCalls';
import { cardTexts } from './cardTexts';

/** Whether the guide sees where this traveller checks in. */
export function ShareCheckins({ page, agency }: { page: TripCardPage; agency: string }) {
  const t = useTexts(cardTexts);
  const flight = useSingleFlight();
  /** What was asked for, until the backend has answered. */
  const [asked, setAsked] = useState<boolean | null>(null);
  const { trip, patch } = page;
  const isOn = asked ?? !!trip.agency_departure?.share_checkins;

  const toggle = () =>
    flight.run(async () => {
      setAsked(!isOn);
      try {
        const share_checkins = await setShareCheckins(trip.id, !isOn);
        patch({ agency_departure: { ...trip.agency_departure, share_checkins } });
      } catch {
        dialog.notice(t('agency_departure.share_failed'));
      } finally {
        setAsked(null);
      }
    });

  return (
    <RowGroup>
      <Row
        title={t('agency_departure.share_title')}
        text={t('agency_departure.share_body', { agency })}
        checked={isOn}
        onPress={() => void toggle()}
      />
    </RowGroup>
  );
}
