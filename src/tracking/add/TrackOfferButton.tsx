import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import type { NewTracking } from '@/offers/trackings/trackingCalls';
import { trackTexts } from '@/offers/trackings/trackTexts';
import { trackingFor } from '@/offers/trackings/trackingFor';

import type { Tracker } from './useTracker';

type Props<Wish extends NewTracking> = {
  wish: Wish;
  tracker: Tracker<Wish>;
  title: string;
  /** What is tracked, read out where several such buttons stand in a list. */
  about: string;
  kind?: 'primary' | 'secondary';
};

export function TrackOfferButton<Wish extends NewTracking>(props: Props<Wish>) {
  const { wish, tracker, title, about, kind = 'secondary' } = props;
  const t = useTexts(trackTexts);
  const { tripId } = tracker;
  const isKnown = useStore(
    priceTrackings.store,
    ({ trackings }) => !!trackingFor(trackings, { ...wish, user_trip_preference_id: tripId }),
  );
  const [busy, setBusy] = useState(false);
  const words = isKnown ? t('flight_tracking.tracking') : title;
  const press = async () => {
    setBusy(true);
    await tracker.track(wish);
    setBusy(false);
  };
  return (
    <Button
      wide
      small
      kind={kind}
      icon={isKnown ? 'check' : 'trending-down'}
      title={words}
      about={about}
      busy={busy}
      disabled={isKnown || (tracker.isSaving && !busy)}
      onPress={() => void press()}
    />
  );
}
