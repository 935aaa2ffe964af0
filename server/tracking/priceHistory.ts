import type { PriceSeriesPoint } from '../../src/records/priceTracking';
import { instantAt, localDate } from '../offers/localTime';
import { addDays, daysFromTo } from '../planner/guide/calendar';
import { cityOf } from '../planner/guide/places';
import { airportsFor, findPrice, sailDateOf } from './findPrice';
import type { StoredWatch, Watched } from './watched';

const NOON = 12 * 60;
const MOST_KEPT = 50_000;

export function travelDateOf(watched: Watched): string {
  if (watched.kind === 'flight') return watched.depart_date;
  return watched.kind === 'hotel' ? watched.checkin : sailDateOf(watched);
}

/** Prices change at midnight where the journey or the stay begins. */
function timeZoneOf(watched: Watched): string {
  if (watched.kind === 'flight') return airportsFor(watched, 'origin')[0]?.timeZone ?? 'UTC';
  return (watched.kind === 'hotel' && cityOf(Number(watched.hotel_id))?.timezone) || 'UTC';
}

export const isOutdated = ({ watched }: Pick<StoredWatch, 'watched'>, now: number) =>
  travelDateOf(watched) < localDate(now, timeZoneOf(watched));

function priceAt({ watched, currency }: StoredWatch, instant: number): number | null {
  const found = findPrice(watched, instant, currency);
  return 'error' in found ? null : found.price;
}

/** The past doesn't change, and a list of watches asks for all of it. */
const known = new Map<string, number | null>();

function pastPrice(watch: StoredWatch, instant: number): number | null {
  const question = JSON.stringify([watch.watched, watch.currency, instant]);
  const before = known.get(question);
  if (before !== undefined) return before;
  const price = priceAt(watch, instant);
  if (known.size >= MOST_KEPT) known.clear();
  known.set(question, price);
  return price;
}

/** One price for each day since it is watched, the last one as of now. */
export function priceHistory(watch: StoredWatch, now: number): PriceSeriesPoint[] {
  const zone = timeZoneOf(watch.watched);
  const [first, today] = [watch.since, now].map((instant) => localDate(instant, zone));
  const travel = travelDateOf(watch.watched);
  const days = daysFromTo(first, today < travel ? today : travel) + 1;
  return Array.from({ length: Math.max(0, days) }, (_, i) => addDays(first, i)).flatMap((date) => {
    const past = date === first ? watch.since : instantAt(date, NOON, zone);
    const price = date === today ? priceAt(watch, now) : pastPrice(watch, past);
    return price === null ? [] : [{ date, price }];
  });
}
