import { kilometres, type Position } from '../../../../planner/guide/distance';
import { restaurantsOf, sightsOf } from '../../../../planner/guide/places';
import type { Restaurant } from '../../../../planner/guide/places.types';
import type { DayEntry } from '../../../../trips/hours/dayEntries';
import { spotOf } from '../../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../../trips/trips';
import { awayFrom, cityOfDay, type Work } from '../../../plan';
import type { Days, Place, What } from '../../order';
import { hasFood } from './eatAt';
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

/** "Dinner in Chinatown" is in no brasserie ten minutes from there: of parts of the town, the guide knows what is in them. */
const isIn = (spot: Spot | null, area?: string) => !!area && !!spot?.name?.includes(area);
const isQuarter = (spot: Spot | null) =>
  !!spot?.name && /^(?:street|neighborhood)?$/.test(spot.kind ?? '');

export const isNear = ({ stop }: DayEntry, spot: Position | null) =>
  isWithin(NEAR, stop && spotOf(stop), spot);

export function isThere({ stop }: DayEntry, spot: Spot | null, most = NEAR): boolean {
  const found = stop && guidePlace({ key: stop.stop_key ?? '', name: stop.name ?? '' });
  if (found?.type === 'restaurant' && isIn(spot, found.place.area)) return true;
  return isWithin(isQuarter(spot) ? Math.min(most, CLOSE) : most, stop && spotOf(stop), spot);
}

/** Who eats near a part of the town already only goes to a table that is in it. */
export function isBetter(old: DayEntry, spot: Spot | null): (table: Restaurant) => boolean {
  const isHere = isQuarter(spot) && isNear(old, spot);
  return ({ area }) => !isHere || isIn(spot, area);
}

/** "Lunch at the food market": the one of that day, or else the nearest with food. */
export function hallFor({ plan }: Work, near: What | 'hotel', days: Days): Place | null {
  const isMarket = typeof near === 'object' && 'kind' in near && near.kind === 'market';
  const day = plan.days[(days ?? [])[0] ?? -1];
  const city = isMarket && day ? cityOfDay(day) : null;
  const [hall] = (city ? sightsOf(city) : [])
    .filter(hasFood)
    .sort((one, other) => awayFrom(day!, one) - awayFrom(day!, other));
  return hall ? { key: `d:${hall.id}`, name: hall.name } : null;
}
