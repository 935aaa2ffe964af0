import { daysFromTo } from '../guide/calendar';
import { clocksAhead } from '../guide/clocks';
import { clockOf, minutesOf, type DayFrame } from '../guide/openHours';
import { placeRecord } from '../guide/placeRecord';
import { stationsOf } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import type { Leg, Wish } from '../reading/wish.types';
import { say, town, type Said } from '../words/said';
import { boarding, flightBetween, fromDoorToDoor, journeyBetween, type Journey } from './journey';
import type { PlannedStop } from './plan.types';
import type { Arrival } from './plannedDay';
import { byCar } from './drives';
import { dawn } from './planDays';
import { townOf } from './townOf';
import { byTrain, longestOnLastDay, type MissingTrain } from './trains';

/** Where the way to or from another town passes through a city. */
function hub(city: CityRecord, other: { lat: number }, mode: Journey['mode'], byCar: boolean) {
  const airport = city.airports[0];
  if (mode === 'plane' && airport) return placeRecord({ type: 'airport', place: airport }, city);
  const southern = other.lat < city.lat && mode === 'train' ? city.southern_station : undefined;
  const served = stationsOf(city).find(({ serves }) => (serves ?? 'train') === mode);
  // Nobody drives to a station to go on from there.
  if (byCar && !served) return placeRecord({ type: 'city', place: city }, city);
  return placeRecord({ type: 'station', place: southern ?? served ?? city.station }, city);
}

/** People leave for another town after breakfast. */
export const afterBreakfast = 570;
const nightTrainLeaves = 1200;
/** On the platform, or from desk to gate. */
const waiting = { plane: 90, car: 0, other: boarding };

interface Way {
  from: Leg;
  to: Leg;
  day: DayFrame;
  /** In minutes after midnight, unless it is by night. */
  leaves: number;
  wish: Pick<Wish, 'byTrain' | 'byCar' | 'flights'>;
  /** The trip ends there. */
  isLast: boolean;
}

/** Whoever has one day in a town wants to see something of it. */
const longestTo = ({ days }: Leg, isLast: boolean) =>
  days > 1 ? undefined : isLast ? longestOnLastDay : longestOnOnlyDay;
const longestOnOnlyDay = 600;

/** The way that the traveller asks for, and why it is another one. */
function journeyOf({ from, to, wish, isLast }: Way) {
  const towns = [townOf(from), townOf(to)] as const;
  if (wish.byCar) {
    const { journey, tooLong } = byCar(...towns);
    return { journey, why: tooLong ? [missing('drive_too_long', tooLong, towns)] : [] };
  }
  const usual = journeyBetween(...towns);
  if (!wish.byTrain) return { journey: usual, why: [] };
  const way = byTrain(...towns, usual, longestTo(to, isLast));
  return 'journey' in way
    ? { journey: way.journey, why: [] }
    : { journey: usual, why: [missing(way.missing, way.minutes, towns)] };
}

const inSteps = (minutes: number) => Math.ceil(minutes / 5) * 5;

/** The way by a flight that is booked, from door to door. */
function bookedWay({ from, to, wish, day: { date } }: Way, ahead: number) {
  const flight = wish.flights?.find((one) => one.date === date && !one.goesHome);
  const { departure, arrival } = flight?.status ?? {};
  if (!date || !departure || !arrival) return null;
  const [takesOff, lands] = [departure, arrival].map(
    ({ at }) => 1440 * daysFromTo(date, at.slice(0, 10)) + minutesOf(at.slice(11)),
  ) as [number, number];
  const usual = flightBetween(townOf(from), townOf(to));
  const leaves = takesOff - waiting.plane - inSteps(usual.toStation);
  const minutes = lands - ahead - leaves + usual.intoTown;
  const clocks = { start: clockOf(takesOff), end: clockOf(lands) };
  const airports = [departure.airport, arrival.airport];
  return { leaves, journey: { ...usual, minutes }, airports, clocks };
}

/** Why the way is another one than the traveller has asked for. */
export function missing(
  why: MissingTrain['missing'] | 'drive_too_long',
  minutes: number,
  [from, to]: readonly [{ name: string }, { name: string }],
): Said {
  return say(why, { from: town(from.name), to: town(to.name), time: { minutes } });
}

/** "From Berlin to Paris by train: about 8 hours from door to door." */
export function wayTold(way: Said, journey: Journey): Said[] {
  const { mode, minutes, changes = [], isNightTrain } = journey;
  const told = { way, by: say(`going_by_${mode}`), time: { minutes } };
  const places = { all: changes.map(town) };
  return [
    say(isNightTrain ? 'door_to_door_night' : 'door_to_door', told),
    ...(changes.length > 0 ? [say('train_changes', { places })] : []),
  ];
}

/** "From Berlin to Paris" */
export const fromTo = (from: { name: string }, to: { name: string }): Said =>
  say('from_to', { from: town(from.name), to: town(to.name) });

export function arrivalBetween(way: Way): Arrival {
  const { from, to, day } = way;
  const towns = [townOf(from), townOf(to)] as const;
  const [{ timezone: here }, { timezone: there }] = towns;
  const ahead = here && there ? clocksAhead(there, here, day) : 0;
  const flight = bookedWay(way, ahead);
  const { journey: chosen, why } = flight ? { ...flight, why: [] } : journeyOf(way);
  const journey = fromDoorToDoor(chosen);
  const { mode, minutes, toStation, intoTown, isNightTrain } = journey;
  // Who doesn't sleep in takes an earlier train, and still sees the other town by noon.
  const early = way.leaves > afterBreakfast ? 0 : minutes - chosen.minutes;
  const leaving = flight?.leaves ?? (isNightTrain ? nightTrainLeaves : way.leaves - early);
  // Only guesses are round.
  const rounded = flight ? (exactly: number) => exactly : inSteps;
  const ride = Math.max(toStation + 15, rounded(minutes - intoTown));
  const lands = leaving + ride + ahead;
  const reached = leaving + inSteps(toStation);
  const departs = Math.min(
    reached + (mode === 'plane' || mode === 'car' ? waiting[mode] : waiting.other),
    leaving + ride - 5,
  );
  const sets = from.place.type === 'city' ? departs : leaving;
  const ends = [from, to].flatMap(({ place }, at): PlannedStop[] => {
    // A drive begins at the hotel, and not at a station.
    if (place.type !== 'city' || (mode === 'car' && at === 0)) return [];
    // Who has taken off the evening before only lands on this day.
    if (departs < 0 && at === 0) return [];
    const visit =
      at === 0
        ? { from: reached, to: departs, leave: leaving }
        : { from: lands, to: lands, way: leaving + ride - sets, leave: Math.max(0, sets) };
    const gate = flight?.airports[at] ?? hub(place.city, towns[1 - at], mode, !!way.wish.byCar);
    return [{ ...gate, visit }];
  });
  const title = fromTo(...towns);
  const inTown = leaving + rounded(minutes) + ahead;
  const isOvernight = inTown >= dawn;
  const clocks = say(isOvernight ? 'lands_next_day' : 'lands_at', { time: clockOf(lands) });
  return {
    journey,
    hubs: ends,
    visit: { from: inTown, to: inTown + 60, way: leaving + minutes - sets, leave: sets },
    title,
    told: flight
      ? [say('way_booked', { way: title, by: say('going_by_plane'), ...flight.clocks })]
      : [...why, ...wayTold(title, journey), ...(ahead !== 0 || isNightTrain ? [clocks] : [])],
    inTown,
    isOvernight,
  };
}
