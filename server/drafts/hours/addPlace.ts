import type { TripStop } from '../../../src/records/trip';
import { drivenTo } from '../../planner/days/drives';
import { timedDayTrip } from '../../planner/days/planDayTrip';
import type { Meal } from '../../planner/days/dayTask.types';
import { isShut, type Window } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import type { DayTrip } from '../../planner/guide/places.types';
import type { FoundPlace } from '../../planner/reading/ownPlan/ownPlan.types';
import { entriesOf, entryAt, isSame, untimed, type DayEntry } from '../../trips/hours/dayEntries';
import { entryFor, frameIn } from '../../trips/hours/stopEntries';
import { arrange } from './arrange';
import { ALL_DAY } from './dayItems';
import { mealOf } from './mealOf';
import { fit, limitsOf, withEntries, type Limits } from './fitting';
import { missedIn } from './missed';
import { noticed } from './noticed';
import { othersThen } from './othersThen';
import { onNamedDay } from './longerDay';
import { bestDayFor } from './rehome';
import { cheapestOf, roomFor } from './roomFor';
import { isDayTrip } from './whatStays';
import { noRoom, whyNot } from './whyNot';
import {
  cityOfDay,
  daysAt,
  isJourney,
  mostVisits,
  newStop,
  visitsOf,
  type Outcome,
  type Plan,
  type Work,
} from '../plan';

const isMeal = ({ stop, from }: DayEntry) => !stop && from !== null;

/** A day with an open dinner comes before one with an open lunch, and last those that have tables for both. */
function seatsAt({ days }: Plan, at: number): number {
  const open = entriesOf(days[at]!).filter(isMeal).map(mealOf);
  return open.includes('dinner') ? 0 : open.length ? 1 : 2;
}

/** A table takes the place of a meal, at its hour. */
function seat(day: Plan['days'][number], stop: TripStop, { telling }: Work) {
  const entries = entriesOf(day);
  const isTable = (entry: DayEntry) => entry.stop?.stop_key !== undefined && !!entry.meal;
  // One that has no table yet comes first, and dinner before lunch.
  const meals = [isMeal, isTable].flatMap((isMeant) => entries.filter(isMeant).reverse());
  for (const meal of meals) {
    const entry = entryFor(stop, meal.from!);
    const rest = entries.filter((one) => one !== meal);
    const fitted = entry && fit(day, rest, telling, entry);
    if (fitted) return fitted;
  }
  return null;
}

const LATEST_LUNCH = 870;

/** Lunch behind a visit out of town, unless that lasts so long that they have it there. */
export const lunchAfter = (from: number): DayEntry[] =>
  from <= LATEST_LUNCH ? [{ is: 'meal', meal: 'lunch', from, to: from + 60 }] : [];

/** What a day has to give up for a visit out of town: most of all another one. */
const taken = (day: Plan['days'][number]) =>
  visitsOf(day).length + (entriesOf(day).some(isDayTrip) ? mostVisits : 0);

/** Nobody has to be at a beach before that, however near it is. */
const EARLY = 540;

function notEarly<Visit extends { from: number; to: number; windows: Window[] }>(
  visit: Visit | null,
) {
  if (!visit || visit.from >= EARLY) return visit;
  const to = visit.to + EARLY - visit.from;
  return visit.windows.some(([, closes]) => closes >= to) ? { ...visit, from: EARLY, to } : visit;
}

/** A visit out of town takes the day; what stood there finds room on others, or not. */
function dayOut(task: Work, found: DayTrip, added: TripStop): Outcome {
  const { plan, telling, words, at } = task;
  const home = cityOf(found.id);
  const trip = telling.byCar && home ? drivenTo(found, home) : found;
  const visitOn = (index: number) =>
    notEarly(timedDayTrip(trip, frameIn(plan.days[index]!.record.date, telling.month)));
  const isFull = (index: number) => {
    const day = plan.days[index]!;
    // Who names the day on which they fly home can be back before that.
    const back = (index === at && visitOn(index)?.to) || Infinity;
    const isHome = back + trip.travel_minutes <= limitsOf(day, telling).end;
    return !day.record.needs_arrival_flight && (!day.record.needs_departure_flight || isHome);
  };
  const isFree = (index: number) =>
    !isJourney(plan.days[index]!) && !plan.days[index]!.record.at_sea && isFull(index);
  const days = daysAt(task)
    .filter((index) => isFree(index) && cityOfDay(plan.days[index]!) === home)
    .sort((a, b) => taken(plan.days[a]!) - taken(plan.days[b]!))
    .filter(visitOn);
  const isAnyFree = [...plan.days.keys()].some(
    (index) => isFree(index) && cityOfDay(plan.days[index]!) === home,
  );
  if (home && !isAnyFree)
    return {
      refused: words.say('takes_whole_day', { place: trip.name, town: words.place(home.city) }),
    };
  if (home && at !== null && cityOfDay(plan.days[at]!) !== home)
    return {
      refused: words.say('lies_elsewhere', { place: trip.name, town: words.place(home.city) }),
    };
  if (!days.length)
    return at === null ? noRoom(task, trip.name, at) : whyNot(task, entryFor(added)!, at);
  const [best] = days
    .map((on) => ({ on, now: outOn(task, trip, added, on, visitOn(on)!) }))
    .map(({ on, now }) => ({ now, missed: missedIn(plan, now, on) }))
    .sort((one, other) => one.missed - other.missed);
  return { plan: best!.now };
}

/** A day with a visit out of town, and what stood there on others. */
function outOn(
  task: Work,
  trip: DayTrip,
  added: TripStop,
  on: number,
  visit: { from: number; to: number },
): Plan {
  const { plan, telling, at } = task;
  const day = plan.days[on]!;
  const { from, to } = visit;
  const stop = { ...added, visit: { from, to, way: trip.travel_minutes } };
  const entry = entryAt(entryFor(stop, from)!, from, to);
  const lunch = lunchAfter(visit.to);
  const back = (lunch[0]?.to ?? visit.to) + trip.travel_minutes + 30;
  const before = entriesOf(day);
  const isEvening = ({ from }: DayEntry) => from === null || from >= back;
  const kept = before.filter((one) => isEvening(one));
  const entries = [
    ...kept.filter(({ from }) => from === null),
    entry,
    ...lunch,
    ...kept.filter(({ from }) => from !== null),
  ];
  const days = plan.days.with(on, withEntries(day, entries, telling));
  const left = before.filter((one) => one.stop && !isEvening(one));
  return othersThen(task, { ...plan, days }, left, on, back, at === null);
}

/** So much the meal may shift that is had there, and so long nobody eats again. */
const [AROUND, HUNGRY_AGAIN] = [75, 75];
const [NOON, EVENING] = [780, 1140];

/** A food hall takes the place of a meal that has no table yet: nobody has lunch twice. */
export function eatThere(
  day: Plan['days'][number],
  entry: DayEntry,
  task: Work,
): DayEntry[] | null {
  const own = mealOf(untimed(entry));
  if (!own) return null;
  const entries = entriesOf(day);
  const free = entries.find((one) => isMeal(one) && one.meal === own);
  const hourOf = (meal: Meal) => entries.find((one) => mealOf(one) === meal);
  // Else it is for something between lunch and dinner, and not beside them.
  const first = (hourOf('lunch')?.to ?? NOON) + HUNGRY_AGAIN;
  const last = (hourOf('dinner')?.from ?? EVENING) - HUNGRY_AGAIN - (entry.to! - entry.from!);
  const begins = free ? [free.from! - AROUND, free.from! + AROUND] : [first, last];
  const others = entries.filter((one) => one !== free);
  return arrange(day, others, [{ entry, begins: begins as Window }], task);
}

export function addPlace(task: Work, found: FoundPlace): Outcome {
  const { plan, telling, words, at, newRow } = task;
  const city = cityOf(found.place.id);
  if (!city) return { refused: words.say('unknown_stop', {}) };
  const { name } = found.place;
  if (found.type === 'sight' && isShut(found.place))
    return { refused: words.say('closed_for_long', { place: name }) };
  if (found.type === 'hotel') return { refused: words.say('hotel_elsewhere', { place: name }) };
  const stop = newStop(found, city, newRow());
  if (found.type === 'day_trip') return dayOut(task, found.place, stop);
  const days = daysAt(task).filter((index) => cityOfDay(plan.days[index]!) === city);
  if (!days.length && at !== null) {
    return { refused: words.say('lies_elsewhere', { place: name, town: words.place(city.city) }) };
  }
  if (found.type === 'restaurant') {
    const byMeals = [...days].sort((one, other) => seatsAt(plan, one) - seatsAt(plan, other));
    for (const index of byMeals) {
      const fitted = seat(plan.days[index]!, stop, task);
      if (!fitted) continue;
      const day = withEntries(plan.days[index]!, fitted.entries, telling);
      return { plan: { ...plan, days: plan.days.with(index, day) } };
    }
  }
  const entry = entryFor(stop)!;
  const putOn = (index: number, entries: DayEntry[]): Outcome => {
    const day = withEntries(plan.days[index]!, entries, telling);
    return { plan: { ...plan, days: plan.days.with(index, day) } };
  };
  const [hall] = days
    .flatMap((index) => {
      const order = eatThere(plan.days[index]!, entry, task);
      if (!order) return [];
      const kept = entriesOf(plan.days[index]!).filter((one) =>
        order.some((now) => isSame(now, one)),
      );
      return [{ index, order, cost: noticed(kept, order) }];
    })
    .sort((one, other) => one.cost - other.cost);
  if (hall) return putOn(hall.index, hall.order);
  const gap = cheapestOf(plan, days, (day) => roomFor(day, entry, task));
  if (gap) return putOn(gap.at, gap.entries);
  // Whoever names a day has it there, however full it is.
  const best = days.length === 1 ? { at: days[0]!, entries: null } : bestDayFor(days, entry, task);
  if (!best) return noRoom(task, name, at);
  const day = plan.days[best.at]!;
  const arranged = (limits: Limits) =>
    arrange(day, entriesOf(day), [{ entry, begins: ALL_DAY }], task, limits);
  const entries =
    (at === null ? arranged(limitsOf(day, telling)) : onNamedDay(day, task, arranged)) ??
    best.entries;
  return entries ? putOn(best.at, entries) : whyNot(task, entry, best.at);
}
