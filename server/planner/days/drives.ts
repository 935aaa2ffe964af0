import { kilometres } from '../guide/distance';
import { cityOf } from '../guide/places';
import type { CityRecord, DayTrip } from '../guide/places.types';
import type { OwnDay } from '../reading/ownPlan/ownPlan.types';
import { flightBetween, isApart, journeyBetween, type End, type Journey } from './journey';

/** Where motorways lead from town to town; elsewhere the same way takes half as long again. */
const motorways =
  'AE AT AU BE CA CH CZ DE DK ES FR GB HR HU IE IT KR LU MC NL PL PT SA SE SI SK TR US';
const [fast, slow] = [0.65, 0.9];
/** Out of one town and into the other. */
const throughTowns = 20;
/** Cars cross the Channel on a ship or a shuttle. */
const crossing = 90;

/** Longer ones are no drive for one day. */
export const longestDrive = 660;

function driveMinutes(from: End, to: End): number {
  const countries = [from.country_code, to.country_code];
  const pace = countries.every((code) => motorways.includes(code)) ? fast : slow;
  const isAcross = countries[0] !== countries[1] && countries.includes('GB');
  const minutes = throughTowns + kilometres(from, to) * pace + (isAcross ? crossing : 0);
  return Math.round(minutes / 5) * 5;
}

/** From the centre of the town to wherever one parks. */
const parking = 20;

/** The drive from town to town; null over the sea. */
export function driveBetween(from: End, to: End): Journey | null {
  if (isApart(from, to)) return null;
  const km = Math.round(kilometres(from, to));
  return { mode: 'car', minutes: driveMinutes(from, to), km, toStation: 0, intoTown: parking };
}

export const isDrive = (from: End, to: End): boolean =>
  (driveBetween(from, to)?.minutes ?? Infinity) <= longestDrive;

/** The way of who travels by car: on a ship or a plane where no road leads, or too long a one. */
export function byCar(from: End, to: End): { journey: Journey; tooLong?: number } {
  const drive = driveBetween(from, to);
  if (!drive) return { journey: journeyBetween(from, to) };
  return drive.minutes <= longestDrive
    ? { journey: drive }
    : { journey: flightBetween(from, to), tooLong: drive.minutes };
}

const ofRides =
  /\b(?:trains?|stations?|bus(?:es)?|trams?|metro|shuttles?|railway|platform|return ticket)\b/i;

/** What the guide says of a place, without how one gets there by train. */
const withoutRides = (text: string | undefined) =>
  text
    ?.split(/(?<=[.!?]) /)
    .filter((sentence) => !ofRides.test(sentence))
    .join(' ');

/** A trip out of town as one makes it by car. An island is still reached by boat. */
export function drivenTo(trip: DayTrip, city: CityRecord): DayTrip {
  if (trip.travel === 'boat' || trip.travel === 'car') return trip;
  const { city: name, country_code } = city;
  const travel_minutes = driveMinutes({ ...city, name }, { ...trip, country_code });
  return { ...trip, travel: 'car', travel_minutes, tips: withoutRides(trip.tips) };
}

/** The city as it is for who has come by car. In its streets one is better off without it. */
export const byCarFrom = (city: CityRecord): CityRecord => ({
  ...city,
  transit: city.wild ? 'car' : city.transit === 'boat' ? 'boat' : undefined,
  day_trips: city.day_trips.map((trip) => drivenTo(trip, city)),
});

/** What the traveller has planned out of town, by car. */
export const drivenDay = (day: OwnDay): OwnDay => ({
  ...day,
  stops: day.stops.map((stop) => {
    const { place: found } = stop;
    const city = found.type === 'day_trip' ? cityOf(found.place.id) : null;
    return found.type === 'day_trip' && city
      ? { ...stop, place: { ...found, place: drivenTo(found.place, city) } }
      : stop;
  }),
});
