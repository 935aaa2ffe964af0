import { kilometres, type Position } from '../guide/distance';
import type { Diet } from '../words/lexicon';
import type { DayFrame } from '../guide/openHours';
import type { Area, CityRecord, DayTrip, Hotel, Restaurant, Sight } from '../guide/places.types';
import { needsClimbing } from '../guide/stairs';
import type { OwnDay } from '../reading/ownPlan/ownPlan.types';
import type { Busy, Taste } from '../reading/wish.types';
import { isTable } from './chooseMeals';
import type { DayPlace, DayTask, Meal } from './dayTask.types';
import { isIn, stopsIn } from './fillDay';
import { schedule } from './schedule';
import type { DayBounds, TimedItem } from './schedule.types';
import { planCityDay } from './planCityDay';
import { chooseDayTrip, wantedDayTrip } from './planDayTrip';
import { sightItem } from './sightItem';
import { suits } from './sightWorth';
import { timeOwnDay } from './timeOwnDay';
import { staysFor } from './wantedStay';
import {
  appointment,
  atItsHour,
  eveningAfterWork,
  freeFrom,
  freeUntil,
  takenBy,
  workingTime,
  type WorkingTime,
} from './workingDay';

export interface LeftOut {
  place: string;
  why: 'closed' | 'unwanted' | 'no_time';
}

export interface StayDay {
  city: CityRecord;
  day: DayFrame;
  kind: 'city' | 'day_trip' | 'light' | 'journey' | 'home' | 'own' | 'occasion';
  /** The journey takes the night, too. */
  isOvernight?: boolean;
  /** Of a light day: whether all sights are on other days, or the rest doesn't suit the wishes. */
  easyBecause?: 'seen' | 'unsuited';
  /** On the first day: famous sights that nobody sees who can't climb. */
  tooSteep?: string[];
  /** On the first day: why the city's first sight, or one that was asked for, is on none. */
  leftOut?: LeftOut[];
  items: TimedItem<DayPlace>[];
  /** Of a traveller who can't walk far or climb. */
  gentle: boolean;
  shortWays?: boolean;
  diets?: Diet[];
  /** The hotel that we suggest, where the traveller has none of their own. */
  hotel: Hotel;
  own?: OwnDay;
  /** What work takes of the day. */
  works?: WorkingTime;
  /** The evening belongs to a concert or the like. */
  isEveningTaken?: boolean;
  /** When the day can begin, and on the last one when the way home does, in minutes after midnight. */
  begins?: number;
  ends?: number | null;
}

export interface StayTask {
  city: CityRecord;
  days: DayFrame[];
  taste: Taste;
  /** When the first day can begin and the last must end, in minutes after midnight. */
  arrivesAt: number | null;
  leavesAt: number | null;
  /** Stops of the first day that the journey takes: stations or airports. */
  hubs: number;
  /** Places that the trip has used already. */
  used: Set<number>;
  /** What the traveller has planned for these days. */
  own?: OwnDay[];
  /** When they work on each of them. */
  work?: (Busy | null)[];
  /** Where the traveller wants to eat: one of each. */
  tables?: Restaurant[][];
  /** What one day has to hold, whatever else there is to see. */
  must?: { sights: Sight[]; index: number };
}

/** Less than this between two ways is no day out. */
const shortestDay = 120;
/** Who arrives later spends the night on the way. */
export const dawn = 1740;
const fullDay = 480;
/** When days begin for who sleeps in. */
export const sleptIn = 630;
const latestStart = 1140;
const latestMorning = 840;
const wandering = 90;
/** So long, one sight makes a day. */
const greatSight = 150;
/** From there to wherever the day goes on. */
const onwards = 25;

export function chooseHotel(city: CityRecord, taste: Taste): Hotel {
  // Who asks for a hostel where there is none still wants a cheap bed.
  const wanted = { 1: 1, 2: 2.6, 3: 4 }[taste.stay === 'hostel' ? 1 : taste.budget];
  // To save money, one sleeps farther out.
  const worth = wanted === 1 ? 8 : 4;
  const value = (hotel: Hotel) => Math.abs(hotel.price - wanted) * worth + kilometres(hotel, city);
  return [...staysFor(city, taste.stay)].sort((a, b) => value(a) - value(b) || a.id - b.id)[0];
}

/** When the journey there ends, on the clock of a day; long ones end on the second. */
const arrivalOn = ({ arrivesAt }: StayTask, index: number) => (arrivesAt ?? 0) - index * 1440;

const isLeaving = ({ days, leavesAt }: StayTask, index: number) =>
  index === days.length - 1 && leavesAt !== null;

export function dayBounds(task: StayTask, index: number, hotel: Position): DayBounds {
  const { taste } = task;
  const first = taste.sleepsIn ? sleptIn : { relaxed: 570, normal: 540, full: 510 }[taste.pace];
  const late = taste.interests.includes('nightlife') && taste.kids === 0 ? 1560 : 1380;
  const start = Math.max(first, arrivalOn(task, index), freeFrom(task.work?.[index]));
  const last = isLeaving(task, index);
  const end = last ? task.leavesAt! : taste.kids > 0 ? 1290 : late;
  return { start, end: Math.min(end, freeUntil(task.work?.[index])), hotel };
}

/** When who can't walk far is back, unless they wish for a show that ends later, and may begin so. */
const [earlyNight, laterStart] = [1290, 30];

function withShortEvening(bounds: DayBounds, task: StayTask, index: number): DayBounds {
  const { city, days, taste, must } = task;
  if (!taste.gentle || isLeaving(task, index)) return bounds;
  const [sight] = must?.index === index ? must.sights : [];
  const visit = sight && sightItem(sight, { city, taste, day: days[index] });
  const over = (visit && schedule([visit], bounds)?.items[0]?.to) ?? 0;
  return { ...bounds, end: Math.min(bounds.end, Math.max(earlyNight, over + laterStart)) };
}

/**
 * Trips out of town: none in a short stay, more the longer it lasts, at least those that were asked
 * for, and never on the first or last day.
 */
function dayTripDays(days: number, trips: number, asked: number, comesEarly: boolean): Set<number> {
  // Who comes by train from the last town has a first day nearly as long as the others.
  const wanted =
    days < (comesEarly ? 4 : 5) ? 0 : days < 7 ? 1 : days < 9 ? 2 : days < 10 ? 3 : trips;
  const count = Math.min(Math.max(wanted, asked), trips, days - 2);
  const step = (days - 2) / Math.max(1, count);
  return new Set(Array.from({ length: count }, (_, n) => 1 + Math.floor(step * (n + 0.5))));
}

export function planDays(given: StayTask): StayDay[] {
  const task = { ...given, used: new Set(given.used) };
  const { city, days, taste, used } = task;
  const suggested = chooseHotel(city, taste);
  const outOfTown = dayTripDays(
    days.length,
    city.day_trips.length,
    city.day_trips.filter(({ id }) => taste.named.includes(id) && !used.has(id)).length,
    task.hubs > 0 && (task.arrivesAt ?? 0) < latestMorning,
  );

  return days.map((day, index): StayDay => {
    const own = task.own?.[index];
    const busy = task.work?.[index];
    const works = workingTime(busy);
    const { gentle, shortWays, diets } = taste;
    const hotel = own?.hotel?.known ?? suggested;
    // Nobody knows where the traveller's own hotel stands, so the day starts from the centre.
    const whole = dayBounds(task, index, own?.hotel && !own.hotel.known ? city : hotel);
    const bounds = own?.stops.length ? whole : withShortEvening(whole, task, index);
    const isEveningTaken = takenBy(busy) === 'evening';
    const common = { city, day, gentle, shortWays, diets, hotel, own, isEveningTaken };
    if (own && own.stops.length > 0)
      return { ...common, kind: 'own', items: timeOwnDay(own.stops, day, bounds) };
    // Who arrives at night has had a day of travel, and the next one starts fresh.
    if (arrivalOn(task, index) > latestStart) {
      const isOvernight = arrivalOn(task, index) >= dawn;
      return { ...common, kind: 'journey', isOvernight, items: [] };
    }
    if (takenBy(busy) === 'day') return { ...common, kind: 'occasion', items: [] };
    if (bounds.end - bounds.start < shortestDay) {
      return { ...common, works, kind: 'home', items: [] };
    }
    const trip =
      outOfTown.has(index) && !busy && arrivalOn(task, index) <= 0 && task.must?.index !== index
        ? freeTrip(task, day, bounds.start)
        : null;
    const filled =
      works === 'day'
        ? { kind: 'city' as const, items: eveningAfterWork(baseTask(task, index, bounds)) }
        : trip
          ? tripDay(task, index, bounds, trip)
          : cityDay(task, index, bounds);
    const items = atItsHour(filled.items);
    for (const { what } of filled.items) if ('place' in what) used.add(what.place.id);
    const ends = isLeaving(task, index) ? bounds.end : null;
    return { ...common, works, begins: bounds.start, ends, ...filled, items };
  });
}

const freeTrip = ({ city, taste, used }: StayTask, day: DayFrame, start: number) =>
  chooseDayTrip(
    city.day_trips.filter(({ id }) => !used.has(id) && !taste.unwanted?.includes(id)),
    city,
    day,
    taste,
    start,
  );

function baseTask(task: StayTask, index: number, bounds: DayBounds): DayTask {
  const { city, days, taste, used } = task;
  const free = <P extends { id: number }>(places: P[]) =>
    places.filter((each) => !used.has(each.id));
  const sights = free(city.sights);
  const restaurants = free(city.restaurants);
  const seen = city.sights.filter(({ id }) => used.has(id));
  const areas = free(city.areas)
    .filter((area) => !taste.gentle || !needsClimbing(area))
    .filter((area) => !seen.some((sight) => isIn(area, sight)));
  const daysLeft = days.length - index;
  const busy = task.work?.[index];
  const meals: Meal[] = [];
  if (bounds.start <= 780 && bounds.end >= 840) meals.push('lunch');
  if (bounds.end >= 1230) meals.push('dinner');
  // Few restaurants for many days: each day keeps one.
  const served = restaurants.filter((each) => isTable(each, taste)).length;
  const tables = Math.min(meals.length, served >= daysLeft + 1 ? 2 : 1);
  const usable = sights.filter((sight) => suits(sight, taste, days[index])).length;
  const room = 6 - tables - (index === 0 ? task.hubs : 0);
  const most = Math.min(room, Math.max(2, Math.ceil(usable / daysLeft)));
  return {
    must: task.must?.index === index ? task.must.sights : undefined,
    areas,
    city,
    day: days[index],
    taste,
    bounds,
    sights,
    restaurants,
    most,
    isOnly: days.length === 1,
    daysAfter: daysLeft - 1,
    appointment: busy && !busy.occasion && !workingTime(busy) ? appointment(busy) : undefined,
    meals,
    tables,
  };
}

/** A visit out of town with lunch there, and a quiet evening back in the city. */
function tripDay(task: StayTask, index: number, bounds: DayBounds, trip: DayTrip) {
  const visit = wantedDayTrip(trip, task.days[index], task.taste, bounds.start)!;
  const lunch = visit.to <= 870 ? [lunchThere(visit.to)] : [];
  const left = lunch[0]?.to ?? visit.to;
  const back = Math.ceil((left + trip.travel_minutes) / 5) * 5;
  const rest = baseTask(task, index, { ...bounds, start: back });
  const meals = rest.meals.filter((meal) => meal === 'dinner');
  const most = back < 930 ? 2 : back < 1080 ? 1 : 0;
  const evening = planCityDay({
    ...rest,
    areas: [],
    meals,
    most,
    longest: 75,
  });
  return { kind: 'day_trip' as const, items: [visit, ...lunch, ...evening] };
}

function lunchThere(from: number): TimedItem<DayPlace> {
  const what = { type: 'break' as const, meal: 'lunch' as const };
  return { what, at: null, minutes: 60, windows: [[0, 2880]], best: 'any', from, to: from + 60 };
}

function cityDay(task: StayTask, index: number, bounds: DayBounds) {
  const base = baseTask(task, index, bounds);
  const planned = planCityDay(base);
  // Without a table nearby another sight makes the day.
  const items = stopsIn(planned) < 3 ? planCityDay({ ...base, most: 3, least: 3 }) : planned;
  const sights = items.filter((item) => item.what.type === 'sight');
  // The pyramids alone are a day.
  const isFull = sights.length >= 2 || sights.some(({ minutes }) => minutes >= greatSight);
  const isShort = bounds.end - bounds.start < fullDay;
  return isFull || (isShort && items.length > 0)
    ? { kind: 'city' as const, items }
    : lightDay(task, index, bounds);
}

/** The sights are used: a day with a quarter to wander in, and time. */
function lightDay(task: StayTask, index: number, bounds: DayBounds) {
  const { areas } = baseTask(task, index, bounds);
  const begin = Math.max(bounds.start, 600);
  const over = begin + wandering;
  const walks = areas.length > 0 && over <= bounds.end;
  const rest = baseTask(task, index, walks ? { ...bounds, start: over + onwards } : bounds);
  const items = planCityDay({ ...rest, areas: [], most: 1 });
  const next = items.find(({ at }) => at)?.at ?? bounds.hotel;
  const [near] = areas.toSorted((a, b) => kilometres(a, next) - kilometres(b, next));
  return { kind: 'light' as const, items: walks ? [wander(near, begin), ...items] : items };
}

function wander(area: Area, from: number): TimedItem<DayPlace> {
  const what = { type: 'area' as const, place: area };
  const minutes = wandering;
  return { what, at: area, minutes, windows: [[0, 2880]], best: 'any', from, to: from + minutes };
}
