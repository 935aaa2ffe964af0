import { placeById } from '../../../planner/guide/places';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { entriesOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { knownPlace } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { isTreat } from '../../../planner/guide/treats';
import { serving } from '../../doing/coffee';
import { isLook } from '../../doing/fromOutside';
import { isWished } from '../../hours/askedHours';
import { mealOf } from '../../hours/mealOf';
import { worthOf } from '../../hours/fitting';
import { visitsOf, type Plan, type Standing } from '../../plan';
import { isTable } from '../../sightOf';
import { kindsOf, orElse } from '../kindsOf';
import type { Days, Place, What } from '../order';
import { isOfKind } from './suits';

/** An entry of the plan, and its day from 0. */
export interface Found {
  entry: DayEntry;
  at: number;
}

/** Who eats in a pub has a meal there. */
export const isDrink = ({ stop, meal }: DayEntry): boolean => {
  const found = stop && knownPlace(stop);
  return !meal && found?.type === 'restaurant' && serving('bar')(found.place);
};

export function isCalled(entry: DayEntry, kind: string): boolean {
  const { stop } = entry;
  const found = stop && knownPlace(stop);
  if (isTreat(kind)) return found?.type === 'restaurant' && serving(kind)(found.place);
  if (kind === 'bar' && isDrink(entry)) return true;
  if (found?.type === 'sight' || found?.type === 'day_trip') return isOfKind(kind)(found.place);
  return !!stop && found?.type !== 'restaurant' && kindsOf(stop.name ?? '').includes(kind);
}

/** Who wants no museums doesn't go to a palace for its pictures either. */
function isHungWithArt({ stop }: DayEntry): boolean {
  const found = stop && knownPlace(stop);
  return (
    found?.type === 'sight' &&
    found.place.kind === 'palace' &&
    found.place.tags.includes('art_galleries')
  );
}

const isPlace = (entry: DayEntry, { key, name }: Place) =>
  isLook(entry, name) ||
  (!!entry.stop && (key ? entry.stop.stop_key === key : entry.stop.name === name));

/** So many minutes of a visit are worth as much as the next place in the guide's order. */
const A_PLACE = 20;
const missed = ({ entry: { stop, from, to } }: Found) =>
  worthOf(stop!) + ((to ?? 0) - (from ?? 0)) / A_PLACE;
/** First what would be missed the most, if all others went. */
export const byMissed = (one: Found, other: Found): number => missed(other) - missed(one);

/** "The second museum", "two museums": those that would be missed the least. */
function picked(all: Found[], what: Extract<What, { kind: string }>, days: StoredDay[]): Found[] {
  const { kind, nth, count, over } = what;
  if (nth) {
    // Nobody calls lunch the first stop, or dinner the last one.
    const own = kind === 'stop' && nth <= 1 ? all.filter((one) => !isTable(one.entry)) : all;
    return own.slice(nth > 0 ? nth - 1 : nth).slice(0, 1);
  }
  const wishOf = ({ entry, at }: Found) => Number(isWished(days[at]!, entry));
  const byWorth = (one: Found, other: Found) =>
    wishOf(one) - wishOf(other) || worthOf(one.entry.stop!) - worthOf(other.entry.stop!);
  if (over !== undefined) {
    const best = [...all].sort(byMissed);
    return all.filter((one) => best.filter(({ at }) => at === one.at).indexOf(one) >= over);
  }
  if (!count) return all;
  // Two things less leave more time for dinner, and not none.
  const sights = all.filter((one) => !isTable(one.entry));
  const own = kind === 'stop' && sights.length >= count ? sights : all;
  return [...own].sort(byWorth).slice(0, count);
}

/** All that is meant on these days of a plan, or anywhere in it. */
export function foundOn({ days }: Plan, what: What, on: Days): Found[] {
  const all = days.flatMap((day, at) =>
    !on || on.includes(at) ? entriesOf(day).map((entry) => ({ entry, at })) : [],
  );
  if (what === 'all') return all.filter(({ entry }) => entry.stop);
  if (what === 'tables') return all.filter(({ entry }) => isTable(entry));
  if ('place' in what) return all.filter(({ entry }) => isPlace(entry, what.place));
  if ('meal' in what) return all.filter(({ entry }) => mealOf(entry) === what.meal);
  const { kind } = what;
  if (kind === 'stop')
    return picked(
      all.filter(({ entry }) => entry.stop),
      what,
      days,
    );
  const isEach = kind === 'museum' && !what.nth && !what.count;
  const exact = all.filter(
    ({ entry }) => isCalled(entry, kind) || (isEach && isHungWithArt(entry)),
  );
  const other = orElse(kind);
  return picked(
    exact.length || !other ? exact : all.filter(({ entry }) => isCalled(entry, other)),
    what,
    days,
  );
}

/** Where a place stands in the plan: on these days, if it is there. */
export function standingOf({ days }: Plan, place: Place, on: Days = null): Standing | null {
  const all = days.flatMap((day, at) =>
    visitsOf(day).flatMap((stop) =>
      (place.key ? stop.stop_key === place.key : stop.name === place.name) ? [{ stop, at }] : [],
    ),
  );
  return all.find(({ at }) => on?.includes(at)) ?? all[0] ?? null;
}

/** Whether the traveller has been there, or is there. */
export const isVisited = ({ begun = [] }: Plan, { key, name }: Place): boolean =>
  begun.some(({ stop }) => (key ? stop.stop_key === key : stop.name === name));

/** A place as the guide has it. */
export function guidePlace({ key }: Place): FoundPlace | null {
  const found = placeById(Number(key.replace('d:', '')));
  const isKnown = found && !['town', 'city', 'airport', 'station'].includes(found.type);
  return isKnown ? (found as FoundPlace) : null;
}

/** "Katz's": a restaurant by its name, and no sight or meal. */
export const isHouse = (what?: What): what is Extract<What, { place: Place }> =>
  typeof what === 'object' && 'place' in what && guidePlace(what.place)?.type === 'restaurant';

/** What a traveller calls it. */
export const nameOf = ({ entry: { stop } }: Found) => stop?.name ?? '';
