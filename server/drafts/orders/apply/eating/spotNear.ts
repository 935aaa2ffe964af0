import { kilometres, type Position } from '../../../../planner/guide/distance';
import { restaurantsOf, sightsOf } from '../../../../planner/guide/places';
import { spotOf } from '../../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../../trips/trips';
import { awayFrom, cityOfDay, type Work } from '../../../plan';
import type { Days, What } from '../../order';
import { foundOn, guidePlace } from '../found';
import { suitsKind } from '../suits';

/** Where one sleeps after a day. */
export function bedOf({ record }: StoredDay): Position | null {
  const bed = record.location_for_sleep;
  return bed && typeof bed === 'object' && bed.latitude != null
    ? { lat: Number(bed.latitude), lng: Number(bed.longitude) }
    : null;
}

/** In kilometres: around the corner, near, and as far as people walk to a table where none is nearer. */
export const [CLOSE, NEAR, WALK] = [0.5, 1, 1.8];

/** By the sea is where one sees it. */
export const isSeaside = (near?: What | 'hotel'): boolean =>
  typeof near === 'object' && 'kind' in near && near.kind === 'beach';
/** And who eats at a market isn't only near it. */
const isMarket = (near?: What | 'hotel'): boolean =>
  typeof near === 'object' && 'kind' in near && near.kind === 'market';
/** How far a table may be from there, the best first. */
export const reachOf = (near?: What | 'hotel'): number[] => [
  ...(isSeaside(near) || isMarket(near) ? [CLOSE] : []),
  NEAR,
  WALK,
];

export const isWithin = (most: number, table: Position | null | undefined, spot: Position | null) =>
  !!table && !!spot && kilometres(table, spot) <= most;

/** A beach without a table is so much worse than a farther one. */
const FAR = 10;

/** "Close to the opera", for which they have tickets: a town has only one, and one centre; and by the water it is the nearest of them. */
function ofKind(day: StoredDay, kind: string): Position | null {
  const city = cityOfDay(day);
  const all = (city ? sightsOf(city) : []).filter(suitsKind(kind));
  if (/^(?:centre|quarter)$/.test(kind)) return (all.length === 1 ? all[0] : city) ?? null;
  if (!/^(?:beach|river|harbour|market)$/.test(kind)) return all.length === 1 ? all[0]! : null;
  // Not every beach has a restaurant.
  const farFrom = (sight: Position) =>
    awayFrom(day, sight) +
    Math.min(...restaurantsOf(city!).map((table) => kilometres(table, sight))) * FAR;
  return all.sort((one, other) => farFrom(one) - farFrom(other))[0] ?? null;
}

/** Where that is, with what the guide calls a place that was named. */
export type Spot = Position & { name?: string; kind?: string };

/** What a table shall be near to, on each day. */
export function spotNear({ plan }: Work, near: What | 'hotel', days: Days) {
  if (near === 'hotel') return bedOf;
  const here = foundOn(plan, near, days);
  const [own] = here.length ? here : foundOn(plan, near, null);
  const known = typeof near === 'object' && 'place' in near ? guidePlace(near.place)?.place : null;
  const spot = own?.entry.stop ? spotOf(own.entry.stop) : known;
  return (day: StoredDay): Spot | null =>
    spot ?? (typeof near === 'object' && 'kind' in near ? ofKind(day, near.kind) : null);
}
