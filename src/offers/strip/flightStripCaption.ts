import { daysBetween, parseLocalDate } from '@/trips/facts/tripDates';

import { stripTexts } from './stripTexts';

/** What the prices of a strip over flights stand for. */
export function flightStripCaption(
  t: typeof stripTexts.t,
  { oneWay, start, end }: { oneWay: boolean; start: string; end: string },
): string {
  if (oneWay) return t('date_strip.flight_caption_one_way');
  const [from, to] = [start, end].map(parseLocalDate);
  const nights = from && to ? daysBetween(from, to) : 0;
  if (nights <= 0) return t('date_strip.flight_caption_same_day');
  return t('date_strip.flight_caption_round_trip', { count: nights });
}
