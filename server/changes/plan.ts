import type { TripStop } from '../../src/records/trip';
import { placeRecord, type GuidePlace } from '../planner/guide/placeRecord';
import { kilometres } from '../planner/guide/distance';
import { allCities, cityOf } from '../planner/guide/places';
import type { CityRecord } from '../planner/guide/places.types';
import type { StoredDay } from '../trips/trips';
import { spotOf } from '../trips/day/stopEntries';
import { isDrivenTo } from '../trips/stops/dayEnds';
import { stopsOf } from './dayPlace';
import type { Telling } from '../trips/day/dayTitle';
import { entriesOf } from '../trips/day/dayEntries';

/** The days that a request is about to change. */
export interface Plan {
  days: StoredDay[];
  /** When the trip begins, if it is to move. */
  fromDate?: string;
  /** Keys of what the traveller has just taken away, so that it isn't offered again. */
  gone?: string[];
}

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

export const isJourney = (day: StoredDay) => stopsOf(day).some(isHub);
export const isAtSea = ({ record }: StoredDay) => !!record.at_sea;

export const visitsOf = (day: StoredDay): TripStop[] =>
  entriesOf(day).flatMap(({ stop }) => stop ?? []);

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

export const newStop = (found: GuidePlace, city: CityRecord, row: number): TripStop => ({
  ...placeRecord(found, city),
  trip_day_destination_id: row,
});

export const isInPlan = ({ days, gone = [] }: Plan, id: number) =>
  gone.includes(`d:${id}`) ||
  days.some((day) => stopsOf(day).some((stop) => stop.stop_key === `d:${id}`));

/** How far a place is from the nearest stop of a day, in kilometres. */
export function awayFrom(day: StoredDay, place: { lat: number; lng: number }): number {
  const spots = stopsOf(day).flatMap((stop) => spotOf(stop) ?? []);
  return Math.min(...spots.map((spot) => kilometres(spot, place)));
}
