import { daysFromTo } from '../guide/calendar';
import { clocksAhead } from '../guide/clocks';
import { clockOf, minutesOf, type DayFrame } from '../guide/openHours';
import { placeRecord } from '../guide/placeRecord';
import { stationsOf } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import type { Leg, Wish } from '../reading/wish.types';
import type { TripWords } from '../words/tripWords';
import { flightBetween, journeyBetween, type Journey } from './journey';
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
export const leaving = 570;
const nightTrainLeaves = 1200;
/** On the platform, or from desk to gate. */
const waiting = { plane: 90, car: 0, other: 10 };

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
function journeyOf({ from, to, wish, isLast }: Way, words: TripWords) {
  const towns = [townOf(from), townOf(to)] as const;
  if (wish.byCar) {
    const { journey, tooLong } = byCar(...towns);
    return { journey, why: tooLong ? [missing('drive_too_long', tooLong, towns, words)] : [] };
  }
  const usual = journeyBetween(...towns);
  if (!wish.byTrain) return { journey: usual, why: [] };
  const way = byTrain(...towns, usual, longestTo(to, isLast));
  return 'journey' in way
    ? { journey: way.journey, why: [] }
    : { journey: usual, why: [missing(way.missing, way.minutes, towns, words)] };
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
  towns: readonly [{ name: string }, { name: string }],
  words: TripWords,
): string {
  const [from, to] = towns.map(({ name }) => words.place(name));
  return words.say(why, { from: from!, to: to!, time: words.duration(minutes) });
}

/** "From Berlin to Paris by train: about 8 hours from door to door." */
export function wayText(way: string, journey: Journey, words: TripWords): string {
  const { mode, minutes, changes = [], isNightTrain } = journey;
  const by = words.say(`going_by_${mode}`, {});
  const time = words.duration(minutes);
  const places = words.list(changes.map(words.place));
  return [
    words.say(isNightTrain ? 'door_to_door_night' : 'door_to_door', { way, by, time }),
    ...(changes.length > 0 ? [words.say('train_changes', { places })] : []),
  ].join(' ');
}

export function arrivalBetween(way: Way, words: TripWords): Arrival {
  const { from, to, day } = way;
  const towns = [townOf(from), townOf(to)] as const;
  const [{ timezone: here }, { timezone: there }] = towns;
  const ahead = here && there ? clocksAhead(there, here, day) : 0;
  const flight = bookedWay(way, ahead);
  const { journey, why } = flight ? { ...flight, why: [] } : journeyOf(way, words);
  const { mode, minutes, toStation, intoTown, isNightTrain } = journey;
  const leaving = flight?.leaves ?? (isNightTrain ? nightTrainLeaves : way.leaves);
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
    const gate = flight?.airports[at] ?? hub(place.city, towns[1 - at]!, mode, !!way.wish.byCar);
    return [{ ...gate, visit }];
  });
  const title = (inWords: TripWords) => {
    const [start, end] = towns.map(({ name }) => inWords.place(name));
    return inWords.say('from_to', { from: start!, to: end! });
  };
  const inTown = leaving + rounded(minutes) + ahead;
  const isOvernight = inTown >= dawn;
  const clocks = words.say(isOvernight ? 'lands_next_day' : 'lands_at', { time: clockOf(lands) });
  return {
    journey,
    hubs: ends,
    visit: { from: inTown, to: inTown + 60, way: leaving + minutes - sets, leave: sets },
    title,
    text: flight
      ? words.say('way_booked', {
          way: title(words),
          by: words.say('going_by_plane', {}),
          ...flight.clocks,
        })
      : [
          ...why,
          wayText(title(words), journey, words),
          ...(ahead !== 0 || isNightTrain ? [clocks] : []),
        ].join(' '),
    inTown,
    isOvernight,
  };
}
