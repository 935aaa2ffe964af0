import { awayFrom, cityOfDay, isInPlan, newStop, type Plan } from '../plan';
import { windowsOn } from '../../planner/guide/openHours';
import { placeById, restaurantsOf, sightsOf } from '../../planner/guide/places';
import type { DayTrip, Restaurant, Sight } from '../../planner/guide/places.types';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { frameIn, knownPlace } from '../../trips/hours/stopEntries';
import { isKnownAs, kindsOf, orElse } from '../read/words/kindsOf';
import { isTreat, serves } from '../../planner/guide/treats';
import type { Place, What } from '../order';
import { hasMeals } from './entries';
import type { Work } from './work';

/** An entry of the plan, and its day from 0. */
export interface Found {
  entry: DayEntry;
  at: number;
}

/** Restaurants come with their kitchen, and sights with their sort. */
const isKind = (place: Sight | DayTrip | Restaurant, kind: string): boolean =>
  'cuisine' in place
    ? isTreat(kind) && serves(place, kind)
    : kindsOf(place.name, 'kind' in place ? place.kind : undefined).includes(kind);

function isCalled({ stop, meal }: DayEntry, kind: string): boolean {
  if (kind === 'stop') return !!stop && !meal;
  if (kind === 'table') return !!meal;
  const place = stop && knownPlace(stop)?.place;
  if (!place || !('kind' in place || 'cuisine' in place))
    return !!stop && kindsOf(stop.name ?? '').includes(kind);
  return isKind(place, kind);
}

/** All that is meant on these days of a plan, or anywhere in it. */
export function foundOn({ days }: Plan, what: What, on: number[] | null): Found[] {
  const all = days.flatMap((day, at) =>
    !on || on.includes(at) ? entriesOf(day).map((entry) => ({ entry, at })) : [],
  );
  if ('place' in what) {
    const { key, name } = what.place;
    return all.filter(({ entry: { stop } }) =>
      key ? stop?.stop_key === key : !!stop && stop.name === name,
    );
  }
  if ('meal' in what) return all.filter(({ entry }) => entry.meal === what.meal);
  const such = all.filter(({ entry }) => isCalled(entry, what.kind));
  if (what.all) return such;
  const nth = what.nth ?? 1;
  return such.slice(nth > 0 ? nth - 1 : nth).slice(0, 1);
}

/** "A museum", that the plan doesn't have yet */
export const isNew = (what: What): what is { kind: string } =>
  'kind' in what && !what.nth && !what.all;

/** The same on the days that are named, or else wherever it is: "move the museum to Monday". */
export function foundFirst(plan: Plan, what: What, on: number[] | null): Found[] {
  const there = foundOn(plan, what, on);
  return there.length || !on ? there : foundOn(plan, what, null);
}

export const guidePlace = ({ key }: Place) => placeById(Number(key.replace('d:', '')));

/** More of them are worth no try. */
const MOST_TRIED = 8;
/** In kilometres: so far one goes for the next place in the guide's order. */
const A_PLACE = 0.3;

/** What the guide has of a kind and the plan doesn't, the best and nearest first, for a day on which it's open. */
export function newOnes({ plan, newRow, telling }: Work, kind: string, at: number): DayEntry[] {
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  if (!city) return [];
  const frame = frameIn(day.record.date, telling.month);
  const isFree = (place: Sight | Restaurant) =>
    !isInPlan(plan, place.id) && windowsOn(place, frame).length > 0;
  const best = <P extends Sight | Restaurant>(places: P[]): P[] =>
    places
      .filter(isFree)
      .map((place, rank) => ({
        place,
        cost: rank * A_PLACE + Math.min(10, awayFrom(day, place)),
      }))
      .sort((one, other) => one.cost - other.cost)
      .slice(0, MOST_TRIED)
      .map(({ place }) => place);
  const such = (sort: string) =>
    sightsOf(city).filter((sight) => sort === 'stop' || isKind(sight, sort));
  const known = such(kind).length
    ? such(kind)
    : sightsOf(city).filter(({ summary }) => isKnownAs(summary, kind));
  const sights = best(known.length ? known : such(orElse(kind) ?? kind));
  const houses = sights.length
    ? []
    : best(restaurantsOf(city).filter((one) => !hasMeals(one) && isKind(one, kind)));
  return [
    ...sights.map((place) => ({ type: 'sight' as const, place })),
    ...houses.map((place) => ({ type: 'restaurant' as const, place })),
  ].map((found) => ({
    ...{ is: 'stop', from: null, to: null },
    stop: newStop(found, city, newRow()),
  }));
}
