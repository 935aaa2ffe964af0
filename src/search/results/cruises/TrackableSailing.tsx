import { useState } from 'react';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { cabinLabelKey } from '@/offers/cruises/cabins';
import { SailingCard } from '@/offers/cruises/SailingCard';
import { sailingTexts } from '@/offers/cruises/sailingTexts';
import { formatSailDate } from '@/offers/cruises/sailingWords';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import { TrackPriceButton } from '@/offers/trackings/TrackPriceButton';
import { trackTexts } from '@/offers/trackings/trackTexts';
import { trackingFor } from '@/offers/trackings/trackingFor';
import type { CabinCategory, CruiseSailing } from '@/records/cruiseSailing';

type Props = {
  sailing: CruiseSailing;
  /** The saved trip that the tracking is to belong to. */
  tripId?: number;
  /** Its tracking, as far as the search tells of one. */
  trackingId?: number | null;
};

/** A cruise whose price can be tracked: of one kind of cabin, or of the cheapest. */
export function TrackableSailing({ sailing, tripId, trackingId = null }: Props) {
  const t = useTexts(trackTexts, sailingTexts);
  const locale = useLocale();
  const [cabin, setCabin] = useState<CabinCategory | null>(null);
  const { sailing_id, ship_name, sail_date } = sailing;
  const wish = {
    kind: 'cruise',
    sailing_id,
    ...(cabin && { cabin_category: cabin }),
    ...(tripId && { user_trip_preference_id: tripId }),
  } as const;
  const { trackings, stopped } = useStore(priceTrackings.store);
  // A trip has trackings of its own.
  const isTold = !tripId && trackingId !== null && !stopped.includes(trackingId);
  const isTracked = isTold || !!trackingFor(trackings, wish);
  return (
    <SailingCard sailing={sailing} cabin={cabin} onCabin={isTracked ? undefined : setCabin}>
      <TrackPriceButton
        wish={wish}
        toldId={isTold ? trackingId : null}
        about={`${ship_name}, ${formatSailDate(locale, sail_date)}`}
        title={cabin ? t('cruise.track_cabin', { cabin: t(cabinLabelKey(cabin)) }) : undefined}
      />
    </SailingCard>
  );
}
