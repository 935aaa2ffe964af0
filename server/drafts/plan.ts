import type { TripStop } from '../../src/records/trip';
import { placeRecord, type GuidePlace } from '../planner/guide/placeRecord';
import { kilometres } from '../planner/guide/distance';
import { allCities, cityOf, restaurantsOf, sightsOf } from '../planner/guide/places';
import type { CityRecord, Restaurant, Sight } from '../planner/guide/places.types';
import type { TripWords } from '../planner/words/tripWords';
import type { StoredDay } from '../trips/trips';
import { spotOf } from '../trips/hours/stopEntries';
import { isDrivenTo } from '../trips/stops/dayEnds';
import { stopsOf } from './draftDays';
import type { Telling } from '../trips/hours/dayTitle';
import { entriesOf } from '../trips/hours/dayEntries';

/** A stop, and its day from 0. */
export interface Standing {
  stop: TripStop;
  at: number;
}

/** The days that a request is about to change. */
export interface Plan {
  days: StoredDay[];
  /** When the trip begins, if it is to move. */
  fromDate?: string;
  /** Flights leave its days less time: elsewhere they are what they were before. */
  isCut?: boolean;
  /** Stops of today that have begun. They stand on no day until the plan is put together again. */
  begun?: Standing[];
  /** Keys of what the traveller has just taken away, so that it isn't offered again. */
  gone?: string[];
  /** Keys of what they have thrown out in earlier messages: it doesn't come back to fill a day. */
  unwanted?: string[];
}

/** What it takes to change a plan, once it is known how. */
export interface Work {
  plan: Plan;
  /** The day that it is about, from 0; null for all but those that are kept. */
  at: number | null;
  /** Days that stay as they are. */
  kept?: number[];
  /** The day from which the last message has taken something, from 0: what is new has room there. */
  emptied?: number | null;
  /** The plan as it was before the last message, or as that has made it where this one corrects it, and as it was saved. */
  earlier?: Plan[];
  /** Its `now` is when what has begun today will be over. */
  telling: Telling;
  /** For what is said to the traveller. */
  words: TripWords;
  today: string;
  newRow: () => number;
  /** Plans are made of a part of the guide: what that doesn't have may stand in the rest of it. */
  isWide?: boolean;
  /** It is their anniversary. */
  isFestive?: boolean;
  /** What they want to have in a café, if they say so: "churros". */
  sweets?: string[];
  /** They only have a drink where they go. */
  isDrink?: boolean;
  /** What a café or a bar is to be like: "with a view", "by the canal". */
  isLiked?: (place: Restaurant) => boolean;
  /** What is new to the plan may cost so much, from 0 for what is free to 4; of several prices, the first that can be had. */
  prices?: number[];
}

/** What can be offered to who asks for something there. */
export function sightsFor(
  { isWide, prices }: Pick<Work, 'isWide' | 'prices'>,
  city: CityRecord,
): Sight[] {
  // A part of the town is only for those who name it.
  const isOther = (one: Sight) => one.kind !== 'neighborhood' || city.sights.includes(one);
  const all = isWide ? sightsOf(city).filter(isOther) : city.sights;
  return prices ? all.filter(({ price }) => price <= Math.max(...prices)) : all;
}
export const restaurantsFor = ({ isWide }: Pick<Work, 'isWide'>, city: CityRecord): Restaurant[] =>
  isWide ? restaurantsOf(city) : city.restaurants;

/** A changed plan with what to know about it, or what keeps it from being changed, in the traveller's words. */
export type Outcome = { plan: Plan; told?: string[] } | { refused: string };

/** More visits make no good day. */
export const mostVisits = 6;
/** Where one leaves for another town or comes there; where a cruise ship lies is none. */
export const isHub = (stop: TripStop) => {
  const { transit_hub_type: type, visit } = stop;
  return isDrivenTo(stop) || (!!type && (type !== 'ferry_terminal' || !!visit));
};
/** What is over stays as it was. */
export const isOver = ({ record }: StoredDay, { now }: Pick<Telling, 'now'>): boolean =>
  !!now && !!record.date && record.date < now.date;

/** The position of today in the plan, or -1. */
export const todayIn = ({ days }: Pick<Plan, 'days'>, { now }: Pick<Telling, 'now'>): number =>
  days.findIndex(({ record }) => !!now && record.date === now.date);

export const isJourney = (day: StoredDay) => stopsOf(day).some(isHub);
export const isAtSea = ({ record }: StoredDay) => !!record.at_sea;

export const visitsOf = (day: StoredDay): TripStop[] =>
  entriesOf(day).flatMap(({ stop }) => stop ?? []);

/** By what the places of some days are known. */
export const keysOn = (...days: StoredDay[]) =>
  days.flatMap(visitsOf).map(({ stop_key }) => stop_key);

/** The city in whose guide the places of a day stand. */
export function cityOfDay({ record }: StoredDay): CityRecord | null {
  const ids = (record.destinations ?? []).filter(({ stop_kind }) => !stop_kind).map(({ id }) => id);
  const town = record.trip_region?.split(', ')[0];
  const cities = ids.map((id) => cityOf(Number(id)));
  // A day of a journey also holds the station that it leaves from.
  return (
    cities.find((city) => city?.city === town) ??
    allCities().find(({ city }) => city === town) ??
    cities.findLast(Boolean) ??
    null
  );
}

export const isSameTown = (one: StoredDay, other: StoredDay) =>
  one.record.trip_region === other.record.trip_region;

/** Which days a request is about. */
export const daysAt = ({ at, plan, telling, kept }: Work) =>
  (at === null ? [...plan.days.keys()] : [at]).filter(
    (index) => !isOver(plan.days[index]!, telling) && !kept?.includes(index),
  );

export const newStop = (found: GuidePlace, city: CityRecord, row: number): TripStop => ({
  ...placeRecord(found, city),
  trip_day_destination_id: row,
});

export const isInPlan = ({ days, begun = [], gone = [] }: Plan, id: number) =>
  gone.includes(`d:${id}`) ||
  begun.some(({ stop }) => stop.stop_key === `d:${id}`) ||
  days.some((day) => stopsOf(day).some((stop) => stop.stop_key === `d:${id}`));

/** Sights that nobody has thrown out, unless there are no others. */
export function stillWanted(sights: Sight[], { unwanted = [] }: Plan): Sight[] {
  const others = sights.filter(({ id }) => !unwanted.includes(`d:${id}`));
  return others.length ? others : sights;
}

/** How far a place is from the nearest stop of a day, in kilometres. */
export function awayFrom(day: StoredDay, place: { lat: number; lng: number }): number {
  const spots = stopsOf(day).flatMap((stop) => spotOf(stop) ?? []);
  return Math.min(...spots.map((spot) => kilometres(spot, place)));
}
