import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { isAtSeaDay } from '@/trips/facts/daysAtSea';
import { atSeaForMarker } from '@/trips/facts/markerStops';
import { allDaysOf } from '@/trips/facts/tripDays';
import { atSeaTexts } from '@/trips/words/atSeaTexts';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';

/** What there is to say of a day without stops. */
export function FreeDay({ page: { day, trip } }: { page: DayPage }) {
  const t = useTexts(dayTexts, atSeaTexts);
  if (!isAtSeaDay(day)) return <Banner icon="sun" text={t('day.free')} />;
  const here = { day_itinerary_id: day.id, is_at_sea: true };
  const { from, to } = atSeaForMarker([here], allDaysOf(trip), trip?.route ?? []) ?? {};
  return (
    <Banner
      icon="boat"
      title={t('at_sea.sheet_title')}
      text={from && to ? t('at_sea.sheet_body_between', { from, to }) : t('at_sea.sheet_body')}
    />
  );
}
