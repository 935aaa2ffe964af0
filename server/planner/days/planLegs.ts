import type { FlightEnd } from '../../../src/records/trip';
import { kilometres, type Position } from '../guide/distance';
import { minutesOf, type DayFrame } from '../guide/openHours';
import { withCountry } from '../guide/placeRecord';
import type { CityRecord, PlainTown } from '../guide/places.types';
import { nightfall, seasonIn } from '../guide/season';
import { townsAround } from '../guide/towns';
import { emptyDay } from '../reading/ownPlan/ownDay';
import type { OwnDay } from '../reading/ownPlan/ownPlan.types';
import { hoursBetween } from '../reading/readHours';
import type { Leg, Taste, Wish } from '../reading/wish.types';
import { say, town, type Said } from '../words/said';
import type { TripWords } from '../words/tripWords';
import { afterBreakfast, arrivalBetween } from './arrivalBetween';
import { byCarFrom, drivenDay } from './drives';
import { shownIn, visitInTown, type Shown } from './nearTown';
import { nightFlight } from './flightFacts';
import type { PlannedChapter, PlannedDay } from './plan.types';
import { plannedDay, type Arrival } from './plannedDay';
import { sleptIn } from './planDays';
import { planStay } from './planStay';
import { soughtOn } from './soughtOn';
import { note } from './stayEntries';
import { townDay } from './townDay';
import { townOf } from './townOf';
import type { WayThere } from './wayThere';
import { workingTime } from './workingDay';

/** In a town that one has just come to. */
const settling = 30;
/** Sights this near are in the same town. */
const sameTownKm = 5;
/** Before a flight home. */
const lastVisit = 960;

/** Nobody sleeps in the town after a day that ends on the road. */
export function endOnRoad(day: PlannedDay, end: PlannedDay['location_for_sleep']): void {
  const night = day.stay?.stop_key;
  if (night) day.destinations = day.destinations.filter((stop) => stop.stop_key !== night);
  day.stay = null;
  day.location_for_sleep = end;
}

/** When one leaves town for a flight, in minutes after midnight. */
const timeInTown = ({ at }: FlightEnd) => hoursBetween(null, minutesOf(at.slice(11))).ends;

/** What the traveller has on one day is no suggestion for another. */
const idsOf = ({ stops }: OwnDay) =>
  stops.flatMap(({ place }) => (place.type === 'own' ? [] : [place.place.id]));

/** What the traveller has planned for the days of a stay, with the hotel that the request names. */
function ownDaysOf(
  { own, hotel, places, byCar }: Wish,
  leg: Leg,
  first: number,
): OwnDay[] | undefined {
  const written = own?.slice(first, first + leg.days);
  const days = byCar ? written?.map(drivenDay) : written;
  const [place] = places;
  const isThere =
    place?.type === 'city' && leg.place.type === 'city' && place.city === leg.place.city;
  if (!hotel || !isThere) return days;
  return Array.from({ length: leg.days }, (_, at) => ({ ...(days?.[at] ?? emptyDay()), hotel }));
}

const outingsOf = ({ outings = [] }: Leg): Position[] => outings.map(({ trip }) => trip);

const withOutings = (taste: Taste, { outings = [] }: Leg): Taste => ({
  ...taste,
  named: [...new Set([...taste.named, ...outings.map(({ trip }) => trip.id)])],
});

/** The guide with what it has besides, where the traveller asks for them. */
const withNamed = (city: CityRecord, { named }: Taste): CityRecord => ({
  ...city,
  sights: [...city.sights, ...city.asked.sights.filter(({ id }) => named.includes(id))],
  day_trips: [
    ...city.day_trips,
    ...(city.asked.day_trips ?? []).filter(({ id }) => named.includes(id)),
  ],
});

/** For each day in a town without a guide, what that of another city of the trip shows there. */
function sightsInTown(
  town: PlainTown,
  legs: Leg[],
  days: DayFrame[],
  arrival: Arrival | null,
  flies: boolean,
): (Shown | undefined)[] {
  const left = shownIn(town, legs);
  return days.map((day, index) => {
    // The first day is for arriving, unless it is the only one.
    if (index === 0 && (days.length > 1 || !arrival)) return undefined;
    const start = index === 0 ? arrival!.inTown + settling : afterBreakfast;
    const end = flies && index === days.length - 1 ? lastVisit : 1200;
    for (const [at, { trip, city }] of left.entries()) {
      const visit = visitInTown(trip, day, start, end);
      if (!visit) continue;
      left.splice(at, 1);
      return { trip, city, visit };
    }
    return undefined;
  });
}

/** All days of the trip, a chapter for each stay; a long stay is told in two. */
export function planLegs(
  legs: Leg[],
  frames: DayFrame[],
  wish: Wish,
  way: WayThere,
  routeNote: Said[],
  words: TripWords,
): PlannedChapter[] {
  const used = new Set(wish.own?.flatMap(idsOf));
  const towns = legs.flatMap(({ place }) => (place.type === 'town' ? place.town : []));
  // Whoever sleeps in Sintra doesn't come there from Lisbon as well.
  for (const { trip } of towns.flatMap((town) => shownIn(town, legs))) used.add(trip.id);
  // Nor does anybody go twice to a town for the day, from whichever place.
  const daysOut: Position[] = [];
  const names = new Set<string>();
  const { flies } = way;
  const sought = soughtOn(legs, wish.taste);
  let next = 0;
  const chapters = legs.flatMap((leg, at) => {
    const first = next;
    const days = frames.slice(first, first + leg.days);
    next += leg.days;
    const isLast = at === legs.length - 1;
    const ride = {
      day: days[0],
      leaves: wish.taste.sleepsIn ? sleptIn : afterBreakfast,
      wish,
      isLast,
    };
    const arrival = at > 0 ? arrivalBetween({ ...ride, from: legs[at - 1], to: leg }) : null;
    const arrivalOn = (index: number) => (index === 0 ? arrival : null);
    const { place } = leg;
    const own = ownDaysOf(wish, leg, first);
    const hours = wish.work?.slice(first, first + leg.days);
    if (place.type === 'town') {
      const others = legs.filter((other) => other !== leg);
      const seen = [...others.map(townOf), ...others.flatMap(outingsOf), ...daysOut];
      const outings = townsAround(place.town, leg.days - 1, seen);
      daysOut.push(...outings);
      const shown = own ? [] : sightsInTown(place.town, legs, days, arrival, flies);
      const planned = days.map((day, index) => {
        const more = {
          outing: outings[index - 1],
          shown: shown[index],
          own: own?.[index],
          byCar: !!wish.byCar,
          busy: hours?.[index],
        };
        return townDay(
          { place, day, index: first + index, arrival: arrivalOn(index), ...more },
          words,
        );
      });
      return chaptersOf(leg, planned);
    }
    const others = legs.filter((other) => other !== leg);
    const elsewhere = [...others.flatMap(outingsOf), ...others.map(townOf), ...daysOut];
    for (const trip of place.city.day_trips)
      if (elsewhere.some((other) => kilometres(trip, other) < sameTownKm)) used.add(trip.id);
    const night = nightFlight(wish.flights, days.at(-1)!.date)?.status?.departure ?? null;
    const { named, tables } = sought[at];
    const taste = withOutings({ ...wish.taste, named }, leg);
    const city = withNamed(place.city, taste);
    const stay = planStay({
      city: wish.byCar ? byCarFrom(city) : city,
      days,
      taste,
      arrivesAt: arrival ? arrival.inTown : (wish.begins ?? way.arrivesAt),
      leavesAt: isLast ? (wish.ends ?? way.leavesAt) : night && timeInTown(night),
      hubs: arrival?.hubs.length ?? 0,
      used,
      own,
      work: hours,
      tables,
    });
    for (const { what } of stay.flatMap(({ items }) => items))
      if (what.type === 'day_trip') daysOut.push(what.place);
    const planned = stay.map((day, index) =>
      plannedDay(day, first + index, arrivalOn(index), names, words),
    );
    // The day after a trip out of town begins with the way back from there.
    for (const [index, day] of stay.slice(0, -1).entries()) {
      if (day.kind !== 'day_trip') continue;
      const { leg_transportation_mode: mode } = planned[index].route_point;
      planned[index + 1].route_point.leg_transportation_mode = mode;
    }
    if (arrival?.isOvernight) endOnRoad(planned[0], arrival.hubs.at(-1)!);
    if (night) endOnRoad(planned.at(-1)!, night.airport ?? null);
    return chaptersOf(leg, planned);
  });
  const days = chapters.flatMap((chapter) => chapter.days);
  wakeBeforeDrive(days);
  const start = legs[0].place;
  const season = start.type === 'city' ? seasonNote(start.city, frames[0]) : null;
  // After a day of work there is only the evening, whatever the season.
  const free = days.find((_, at) => workingTime(wish.work?.[at]) !== 'day');
  if (season && free) beginWith(free, [[season]]);
  const gentle = wish.taste.gentle ? [say('gentle_days')] : [];
  return withJourney(chapters, flies, [routeNote, way.note, gentle]);
}

/** Says this before all else that the day tells, each note in a paragraph of its own. */
export function beginWith({ content }: PlannedDay, notes: Said[][]): void {
  const told = notes.filter(({ length }) => length).map((said) => note(...said));
  content.entries = [...told, ...content.entries];
}

/** What the month did to the plan, for the first day. */
function seasonNote(city: CityRecord, day: DayFrame): Said | null {
  const season = seasonIn(city, Number(day.monthDay.slice(0, 2)));
  return season === 'mild' ? null : say(`season_${season}`, { time: nightfall(city, day) });
}

/** Whoever has changed hotels still wakes up in the one of the night before. */
function wakeWhereSlept(days: PlannedDay[]): void {
  for (const [at, { location_for_sleep }] of days.slice(0, -1).entries())
    days[at + 1].location_to_start = location_for_sleep;
}

/** A drive to the next town begins where one has slept, and not at a station there. */
function wakeBeforeDrive(days: PlannedDay[]): void {
  for (const [at, day] of days.entries()) {
    const bed = days[at - 1]?.location_for_sleep;
    const isMove = bed && days[at - 1].trip_region !== day.trip_region;
    if (isMove && day.transportation_mode === 'car') day.location_to_start = bed;
  }
}

function chaptersOf(leg: Leg, days: PlannedDay[]): PlannedChapter[] {
  wakeWhereSlept(days);
  const { name, country } = townOf(leg);
  const region = withCountry(name, country);
  const place = town(name);
  const description =
    leg.place.type === 'city'
      ? leg.place.city.summary
      : say('sentence', { text: say('days', { place, count: days.length }) });
  const chapter = { region, map_query_name: region, content: { title: place, description }, days };
  if (days.length <= 7) return [chapter];
  const half = Math.ceil(days.length / 2);
  return [
    { ...chapter, days: days.slice(0, half) },
    {
      ...chapter,
      content: { title: say('more', { place }), description: say('second_half', { place }) },
      days: days.slice(half),
    },
  ];
}

/** Marks the days of the flights there and back, and says at the start what the traveller should know. */
function withJourney(chapters: PlannedChapter[], flies: boolean, notes: Said[][]) {
  const first = chapters[0].days[0];
  const last = chapters.at(-1)!.days.at(-1)!;
  first.needs_arrival_flight = flies;
  last.needs_departure_flight = flies;
  beginWith(first, notes);
  return chapters;
}
