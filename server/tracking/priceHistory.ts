import type { PriceSeriesPoint } from '../../src/records/priceTracking';
import { instantAt, localDate } from '../offers/localTime';
import { addDays, daysFromTo } from '../planner/guide/calendar';
import { cityOf } from '../planner/guide/places';
import { airportsFor, findPrice, sailDateOf } from './findPrice';
import type { StoredTracking, Tracked } from './tracked';

const NOON = 12 * 60;
const MOST_KEPT = 50_000;

export function travelDateOf(tracked: Tracked): string {
  if (tracked.kind === 'flight') return tracked.depart_date;
  return tracked.kind === 'hotel' ? tracked.checkin : sailDateOf(tracked);
}

/** Prices change at midnight where the journey or the stay begins. */
function timeZoneOf(tracked: Tracked): string {
  if (tracked.kind === 'flight') return airportsFor(tracked, 'origin')[0]?.timeZone ?? 'UTC';
  return (tracked.kind === 'hotel' && cityOf(Number(tracked.hotel_id))?.timezone) || 'UTC';
}

export const isOutdated = ({ tracked }: Pick<StoredTracking, 'tracked'>, now: number) =>
  travelDateOf(tracked) < localDate(now, timeZoneOf(tracked));

function priceAt({ tracked, currency }: StoredTracking, instant: number): number | null {
  const found = findPrice(tracked, instant, currency);
  return 'error' in found ? null : found.price;
}

/** The past doesn't change, and a list of trackings asks for all of it. */
const known = new Map<string, number | null>();

function pastPrice(tracking: StoredTracking, instant: number): number | null {
  const question = JSON.stringify([tracking.tracked, tracking.currency, instant]);
  const before = known.get(question);
  if (before !== undefined) return before;
  const price = priceAt(tracking, instant);
  if (known.size >= MOST_KEPT) known.clear();
  known.set(question, price);
  return price;
}

/** One price for each day since it is tracked, the last one as of now. */
export function priceHistory(tracking: StoredTracking, now: number): PriceSeriesPoint[] {
  const zone = timeZoneOf(tracking.tracked);
  const [first, today] = [tracking.since, now].map((instant) => localDate(instant, zone));
  const travel = travelDateOf(tracking.tracked);
  const days = daysFromTo(first, today < travel ? today : travel) + 1;
  return Array.from({ length: Math.max(0, days) }, (_, i) => addDays(first, i)).flatMap((date) => {
    const past = date === first ? tracking.since : instantAt(date, NOON, zone);
    const price = date === today ? priceAt(tracking, now) : pastPrice(tracking, past);
    return price === null ? [] : [{ date, price }];
  });
}
