import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import type { DayItinerary } from '@/records/trip';
import { dayNumberOf } from '@/trips/facts/tripStructure';

import type { DayPlace } from './dayPlace';

/** "Day 2", and the name of the day where it has one. Nothing while there is no day. */
export function useDayTitle(day: DayItinerary | null | undefined, place?: DayPlace | null) {
  const t = useTexts(commonTexts);
  if (!day) return { count: '', title: '' };
  const current = place && place.index >= 0 ? place.index + 1 : (dayNumberOf(day) ?? 1);
  const count = t('trip.day_count', { current });
  return { count, title: day.name || count };
}
