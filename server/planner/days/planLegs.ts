import { clocksAhead } from '../guide/clocks';
import { clockOf, type DayFrame } from '../guide/openHours';
import { placeRecord, withCountry } from '../guide/placeRecord';
import { stationsOf } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import { nightfall, seasonIn } from '../guide/season';
import { townsAround } from '../guide/towns';
import { emptyDay } from '../reading/ownPlan/ownDay';
import type { OwnDay } from '../reading/ownPlan/ownPlan.types';
import type { Leg, PlanRequest, Wish } from '../reading/wish.types';
import type { TripWords } from '../words/tripWords';
import { escapeHtml } from './dayDetails';
import { journeyBetween, type Journey } from './journey';
import type { PlannedChapter, PlannedDay, PlannedStop } from './plan.types';
import { plannedDay, type Arrival } from './plannedDay';
import { dawn, sleptIn } from './planDays';
import { planStay } from './planStay';
import { townDay } from './townDay';
import { townOf } from './townOf';
import { isFromNearby } from './tripFacts';

/** Where the way to or from another town passes through a city. */
function hub(city: CityRecord, other: { lat: number }, mode: Journey['mode']) {
  const airport = city.airports[0];
  if (mode === 'plane' && airport) return placeRecord({ type: 'airport', place: airport }, city);
  const southern = other.lat < city.lat && mode === 'train' ? city.southern_station : undefined;
  const served = stationsOf(city).find(({ serves }) => (serves ?? 'train') === mode);
  return placeRecord({ type: 'station', place: southern ?? served ?? city.station }, city);
}

/** People leave for another town after breakfast. */
const leaving = 570;
/** On the platform, or from desk to gate. */
const waiting = { plane: 90, other: 10 };

function arrivalBetween(
  from: Leg,
  to: Leg,
  day: DayFrame,
  leaving: number,
  words: TripWords,
): Arrival {
  const towns = [townOf(from), townOf(to)] as const;
  const [{ timezone: here }, { timezone: there }] = towns;
  const journey = journeyBetween(...towns);
  const { mode, minutes, toStation, intoTown } = journey;
  const way = Math.max(toStation + 15, Math.ceil((minutes - intoTown) / 5) * 5);
  const ahead = here && there ? clocksAhead(there, here, day) : 0;
  const lands = leaving + way + ahead;
  const reached = leaving + Math.ceil(toStation / 5) * 5;
  const departs = Math.min(
    reached + (mode === 'plane' ? waiting.plane : waiting.other),
    leaving + way - 5,
  );
  const sets = from.place.type === 'city' ? departs : leaving;
  const ends = [from, to].flatMap(({ place }, at): PlannedStop[] => {
    if (place.type !== 'city') return [];
    const visit =
      at === 0
        ? { from: reached, to: departs, leave: leaving }
        : { from: lands, to: lands, way: leaving + way - sets, leave: sets };
    return [{ ...hub(place.city, towns[1 - at]!, mode), visit }];
  });
  const title = (inWords: TripWords) => {
    const [start, end] = towns.map(({ name }) => inWords.place(name));
    return inWords.say('from_to', { from: start!, to: end! });
  };
  const text = words.say('door_to_door', {
    way: title(words),
    by: words.say(`going_by_${mode}`, {}),
    time: words.duration(minutes),
  });
  const inTown = leaving + Math.ceil(minutes / 5) * 5 + ahead;
  const isOvernight = inTown >= dawn;
  const clocks = words.say(isOvernight ? 'lands_next_day' : 'lands_at', { time: clockOf(lands) });
  return {
    journey,
    hubs: ends,
    visit: { from: inTown, to: inTown + 60, way: leaving + minutes - sets, leave: sets },
    title,
    text: ahead !== 0 ? `${text} ${clocks}` : text,
    inTown,
    isOvernight,
  };
}

/** Nobody sleeps in the town after a day that ends on the road. */
export function endOnRoad(day: PlannedDay, end: PlannedDay['location_for_sleep']): void {
  const night = day.stay?.stop_key;
  if (night) day.destinations = day.destinations.filter((stop) => stop.stop_key !== night);
  day.stay = null;
  day.location_for_sleep = end;
}

/** What the traveller has on one day is no suggestion for another. */
const idsOf = ({ stops }: OwnDay) =>
  stops.flatMap(({ place }) => (place.type === 'own' ? [] : [place.place.id]));

/** What the traveller has planned for the days of a stay, with the hotel that the request names. */
function ownDaysOf({ own, hotel, places }: Wish, leg: Leg, first: number): OwnDay[] | undefined {
  const days = own?.slice(first, first + leg.days);
  const [place] = places;
  const isThere =
    place?.type === 'city' && leg.place.type === 'city' && place.city === leg.place.city;
  if (!hotel || !isThere) return days;
  return Array.from({ length: leg.days }, (_, at) => ({ ...(days?.[at] ?? emptyDay()), hotel }));
}

/** All days of the trip, a chapter for each stay; a long stay is told in two. */
export function planLegs(
  legs: Leg[],
  frames: DayFrame[],
  wish: Wish,
  near: PlanRequest['near'],
  note: string | null,
  words: TripWords,
): PlannedChapter[] {
  const used = new Set(wish.own?.flatMap(idsOf));
  const names = new Set<string>();
  const flies = frames.length > 1 && !isFromNearby(legs[0]!, near);
  let next = 0;
  const chapters = legs.flatMap((leg, at) => {
    const first = next;
    const days = frames.slice(first, first + leg.days);
    next += leg.days;
    const leaves = wish.taste.sleepsIn ? sleptIn : leaving;
    const arrival = at > 0 ? arrivalBetween(legs[at - 1]!, leg, days[0]!, leaves, words) : null;
    const arrivalOn = (index: number) => (index === 0 ? arrival : null);
    const { place } = leg;
    const own = ownDaysOf(wish, leg, first);
    if (place.type === 'town') {
      const outings = townsAround(place.town, leg.days - 1);
      const planned = days.map((day, index) => {
        const more = { outing: outings[index - 1], own: own?.[index] };
        return townDay(
          { place, day, index: first + index, arrival: arrivalOn(index), ...more },
          words,
        );
      });
      return chaptersOf(leg, planned, words);
    }
    const stay = planStay({
      city: place.city,
      days,
      taste: wish.taste,
      arrivesAt: arrival ? arrival.inTown : (wish.begins ?? (flies ? 660 : null)),
      leavesAt: at === legs.length - 1 ? (wish.ends ?? (flies ? 1020 : null)) : null,
      hubs: arrival?.hubs.length ?? 0,
      used,
      own,
    });
    const planned = stay.map((day, index) =>
      plannedDay(day, first + index, arrivalOn(index), names, words),
    );
    // The day after a trip out of town begins with the way back from there.
    for (const [index, day] of stay.slice(0, -1).entries()) {
      if (day.kind !== 'day_trip') continue;
      const { leg_transportation_mode: mode } = planned[index]!.route_point;
      planned[index + 1]!.route_point.leg_transportation_mode = mode;
    }
    if (arrival?.isOvernight) {
      const hub = arrival.hubs.at(-1)!;
      endOnRoad(planned[0]!, hub);
      if (planned[1]) planned[1].location_to_start = hub;
    }
    return chaptersOf(leg, planned, words);
  });
  const start = legs[0]!.place;
  const season = start.type === 'city' ? seasonNote(start.city, frames[0]!, words) : null;
  return withJourney(
    chapters,
    flies,
    [note, wish.taste.gentle ? words.say('gentle_days', {}) : null, season].filter(
      (each) => each !== null,
    ),
  );
}

/** What the month did to the plan, for the first day. */
function seasonNote(city: CityRecord, day: DayFrame, words: TripWords): string | null {
  const season = seasonIn(city, Number(day.monthDay.slice(0, 2)));
  return season === 'mild' ? null : words.say(`season_${season}`, { time: nightfall(city, day) });
}

function chaptersOf(leg: Leg, days: PlannedDay[], words: TripWords): PlannedChapter[] {
  const { name, country } = townOf(leg);
  const region = withCountry(name, country);
  const title = words.place(name);
  const length = words.say('days', { place: title, count: days.length });
  const description =
    leg.place.type === 'city' ? leg.place.city.summary : words.say('sentence', { text: length });
  const chapter = { title, region, map_query_name: region, description, days };
  if (days.length <= 7) return [chapter];
  const half = Math.ceil(days.length / 2);
  return [
    { ...chapter, days: days.slice(0, half) },
    {
      ...chapter,
      title: words.say('more', { place: title }),
      description: words.say('second_half', { place: title }),
      days: days.slice(half),
    },
  ];
}

/** Marks the days of the flights there and back, and says at the start what the traveller should know. */
function withJourney(chapters: PlannedChapter[], flies: boolean, notes: string[]) {
  const first = chapters[0]!.days[0]!;
  const last = chapters.at(-1)!.days.at(-1)!;
  first.needs_arrival_flight = flies;
  last.needs_departure_flight = flies;
  first.details = notes.map((note) => `<p>${escapeHtml(note)}</p>`).join('') + first.details;
  return chapters;
}
