import { awayFrom, cityOfDay, isInPlan, newStop, type Plan } from '../plan';
import { windowsOn } from '../../planner/guide/openHours';
import { isStrenuous } from '../../planner/days/sightWorth';
import { placeById, restaurantsOf, sightsOf } from '../../planner/guide/places';
import type { CityRecord, DayTrip, Restaurant, Sight } from '../../planner/guide/places.types';
import { entriesOf, type DayEntry } from '../../trips/day/dayEntries';
import { frameIn, knownPlace } from '../../trips/day/stopEntries';
import { elseOf, isKnownAs, isLikedFor, kindsOf } from '../read/words/kindsOf';
import { isTreat, serves } from '../../planner/guide/treats';
import { plainText } from '../../planner/words/plainText';
import type { Place, What } from '../order';
import { byWorth, hasMeals, isSet, isVisit } from './entries';
import { isPast, type Work } from './work';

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
      key ? stop?.stop_key === key : plainText(stop?.name ?? '') === plainText(name),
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

/** What would be missed the least on a day for who wants more of a kind; nobody gives up what the day is for. */
export function leastBut({ plan, telling }: Work, kind: string, at: number): What | undefined {
  const day = plan.days[at];
  const stops = entriesOf(day)
    .filter((one) => isVisit(one) && !isSet(one) && !isPast(day, one, telling))
    .sort(byWorth)
    .flatMap(({ stop }) => stop ?? []);
  const least = stops.slice(0, -1).find((stop) => {
    const place = knownPlace(stop)?.place;
    return !!place && 'tags' in place && !isLikedFor(place.tags, kind);
  });
  return least && { place: { key: least.stop_key ?? '', name: least.name ?? '' } };
}

export const guidePlace = ({ key }: Place) => placeById(Number(key.replace('d:', '')));

/** More of them are worth no try. */
const MOST_TRIED = 8;
/** In kilometres: so far one goes for the next place in the guide's order. */
const A_PLACE = 0.3;

/** What the guide has of a kind; then what comes near to it, and houses where one has it. */
function guideFor(city: CityRecord, kind: string): (Sight | Restaurant)[][] {
  const sights = sightsOf(city);
  const such = (sort: string) =>
    sights.filter((one) => sort === 'stop' || isKind(one, sort) || isLikedFor(one.tags, sort));
  const own = such(kind);
  return [
    own.length ? own : sights.filter(({ summary }) => isKnownAs(summary, kind)),
    ...elseOf(kind).map(such),
    restaurantsOf(city).filter((one) => !hasMeals(one) && isKind(one, kind)),
  ];
}

/** Whether a plan has some of a kind. Who finds no new one then has all that there is. */
export const hasSome = ({ plan }: Work, kind: string): boolean =>
  plan.days.some((day) => {
    const city = cityOfDay(day);
    return !!city && guideFor(city, kind).some((such) => such.some(({ id }) => isInPlan(plan, id)));
  });

/** What the guide has of a kind and the plan doesn't, the best and nearest first, for a day on which it's open. */
export function newOnes({ plan, newRow, telling }: Work, kind: string, at: number): DayEntry[] {
  const day = plan.days[at];
  const city = cityOfDay(day);
  if (!city) return [];
  const frame = frameIn(day.record.date, telling.month);
  const best = (places: (Sight | Restaurant)[]) =>
    places
      .filter((place) => !isInPlan(plan, place.id) && windowsOn(place, frame).length > 0)
      .map((place, rank) => ({
        place,
        cost: rank * A_PLACE + Math.min(10, awayFrom(day, place)),
      }))
      .sort((one, other) => one.cost - other.cost)
      .slice(0, MOST_TRIED);
  // Who asks for a castle knows whether they can get up there.
  const withoutClimbs = (places: (Sight | Restaurant)[]) => {
    const easy = places.filter((place) => 'cuisine' in place || !isStrenuous(place));
    return telling.gentle && easy.length ? easy : places;
  };
  const found = guideFor(city, kind)
    .map((places) => best(withoutClimbs(places)))
    .find(({ length }) => length);
  return (found ?? []).map(({ place }) => {
    const known =
      'cuisine' in place
        ? { type: 'restaurant' as const, place }
        : { type: 'sight' as const, place };
    return { is: 'stop', from: null, to: null, stop: newStop(known, city, newRow()) };
  });
}
