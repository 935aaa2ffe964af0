import { cityOf } from '../../planner/guide/places';
import { entriesOf, entryAt, isSame, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import { spotOf } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange } from '../hours/arrange';
import { upOn } from '../hours/askedHours';
import { isNightly } from '../hours/beforeDinner';
import { ALL_DAY, firstHour, tables } from '../hours/dayItems';
import { mealOf } from '../hours/mealOf';
import { limitsOf, withEntries } from '../hours/fitting';
import { farthest } from '../hours/mealTables';
import { rehome } from '../hours/rehome';
import { isAtSetHour, isDayTrip } from '../hours/whatStays';
import { isClosedOn, whyNot } from '../hours/whyNot';
import type { Wish } from '../hours/wishedOrder';
import {
  awayFrom,
  cityOfDay,
  isAtSea,
  isJourney,
  isOver,
  isSameTown,
  visitsOf,
  type Outcome,
  type Plan,
  type Work,
} from '../plan';
import { isTable } from '../sightOf';
import { sightsTold, tablesShut, whyLost } from './closedThere';
import { openThen } from './openThen';
import { putAt, visitsAt } from './placeOfDay';

/** Whether all that is done on a day is in the town in which it ends, though it began in another one. */
const isAllIn = (day: StoredDay) =>
  visitsOf(day).every(({ id }) => (cityOf(Number(id)) ?? cityOfDay(day)) === cityOfDay(day));

/** Where the other day had no time for dinner, it stays on its own. */
function withOwnDinner(task: Work, changed: Plan, at: number): StoredDay {
  const day = changed.days[at]!;
  const isDinner = (entry: DayEntry) => mealOf(entry) === 'dinner';
  const own = entriesOf(task.plan.days[at]!).find(isDinner);
  const stands = changed.days.flatMap(visitsOf).map(rowOf);
  const isElsewhere = !!own?.stop && stands.includes(rowOf(own.stop));
  if (!own || isElsewhere || entriesOf(day).some(isDinner)) return day;
  const seated = (last: number, order?: Wish) =>
    arrange(day, entriesOf(day), [{ entry: own, begins: [own.from!, last], order }], task);
  // Who eats a little later needn't see anything after it.
  const isLast: Wish = (all) =>
    all.slice(all.findIndex((one) => isSame(one, own)) + 1).every(isNightly) ? 0 : null;
  const entries = seated(Math.max(own.from!, tables.dinner[1]), isLast) ?? seated(own.from!);
  return entries ? withEntries(day, entries, task.telling) : day;
}

/** Whether a table is open on a day, and near enough to what else is done then. */
function isWithin(day: StoredDay, entry: DayEntry, { telling }: Work): boolean {
  const spot = entry.stop && spotOf(entry.stop);
  return (
    !entry.stop ||
    (!!spot && !isClosedOn(day, entry, telling) && awayFrom(day, spot) <= farthest[entry.meal!])
  );
}

/** Whether a day has nothing else to see at the hour of a meal: who is in the mountains by then eats there. */
const isFreeFor = (day: StoredDay, { meal, from, to }: DayEntry): boolean =>
  entriesOf(day).every(
    (one) => one.from === null || one.meal === meal || one.to! <= from! || one.from >= to!,
  );

/** Two days that have changed places, with a meal where it was on both if its table is closed on the other. */
function withMealsBack(one: StoredDay, other: StoredDay, task: Work): [StoredDay, StoredDay] {
  const { telling } = task;
  return (['lunch', 'dinner'] as const).reduce<[StoredDay, StoredDay]>(
    ([a, b], meal) => {
      const [here, there] = [a, b].map((day) =>
        entriesOf(day).find((entry) => entry.meal === meal && !entry.stop?.booking),
      );
      if (!here || !there) return [a, b];
      const isClosed = isClosedOn(a, here, telling) || isClosedOn(b, there, telling);
      if (!isClosed || !isWithin(a, there, task) || !isWithin(b, here, task)) return [a, b];
      if (!isFreeFor(a, there) || !isFreeFor(b, here)) return [a, b];
      const seated = (day: StoredDay, old: DayEntry, entry: DayEntry) =>
        withEntries(
          day,
          entriesOf(day).map((each) => (isSame(each, old) ? entry : each)),
          telling,
        );
      return [seated(a, here, there), seated(b, there, here)];
    },
    [one, other],
  );
}

/** What has found no room on a day, with others there that are a little shorter for it. */
function withRest(task: Work, plan: Plan, left: DayEntry[], at: number): Plan {
  const stands = plan.days.flatMap(visitsOf).map(rowOf);
  return left
    .filter((entry) => entry.stop && !isTable(entry) && !stands.includes(rowOf(entry.stop)))
    .reduce((now, entry) => {
      const day = now.days[at]!;
      const order = arrange(day, entriesOf(day), [{ entry, begins: ALL_DAY }], task);
      return order
        ? { ...now, days: now.days.with(at, withEntries(day, order, task.telling)) }
        : now;
    }, plan);
}

/** Why two days can't change places: one has begun, or is for a journey, or in another town. */
function whyStill({ plan, telling, words }: Work, one: number, other: number): string | null {
  const count = plan.days.length;
  const [a, b] = [plan.days[one], plan.days[other]];
  if (!a || !b) return words.say('no_such_day', { count });
  const hasBegun = (index: number) =>
    isOver(plan.days[index]!, telling) || !!plan.begun?.some((past) => past.at === index);
  const past = [one, other].find(hasBegun);
  if (past !== undefined) return words.say('day_begun', { day: past + 1 });
  const way = [one, other].find((index) => {
    const day = plan.days[index]!;
    return isAtSea(day) || (isJourney(day) && !(isSameTown(a, b) && isAllIn(day)));
  });
  if (way !== undefined) return words.say('journey_stays', { day: way + 1 });
  return isSameTown(a, b) ? null : words.say('other_town', { one: one + 1, other: other + 1 });
}

/** The plan with two days that have changed places, each in its hours: what isn't open or has no room then is on the other. */
function inTheirHours(task: Work, turned: Plan, both: [number, number]): Plan {
  let changed = turned;
  const homeless = both.map((at) => {
    const { start, end } = limitsOf(task.plan.days[at]!, task.telling);
    // Who goes to Toledo is up early on any day that has its morning.
    const isWhole = start <= upOn(task.plan.days[at]!);
    const limits = { start: isWhole ? Math.min(start, upOn(changed.days[at]!)) : start, end };
    const { day, left } = openThen({ ...task, plan: changed }, changed.days[at]!, limits);
    changed = { ...changed, days: changed.days.with(at, day) };
    return { at, left };
  });
  for (const { at, left } of homeless) {
    changed = rehome({ ...task, plan: changed }, left, at, both);
    changed = withRest(task, changed, left, at === both[0] ? both[1] : both[0]);
  }
  // What has made room for something else of them, too, may have it on a third day.
  const stands = changed.days.flatMap(visitsOf).map(rowOf);
  for (const at of both) {
    const lost = entriesOf(turned.days[at]!).filter(
      ({ stop }) => stop && !stands.includes(rowOf(stop)),
    );
    changed = rehome({ ...task, plan: changed }, lost, at, undefined, false);
  }
  return both.reduce(
    (now, at) => ({ ...now, days: now.days.with(at, withOwnDinner(task, now, at)) }),
    changed,
  );
}

/** Who begins so late has only come by then, and so much earlier is worth it. */
const [ARRIVED, AN_HOUR] = [630, 60];

/** What was to be seen from when they come, on a day that has its morning as well. */
function fromMorning(day: StoredDay, old: StoredDay, { telling }: Work): StoredDay {
  const [begins, began] = [day, old].map((one) => firstHour(entriesOf(one)));
  const by = begins! - began!;
  if (begins! < ARRIVED || !Number.isFinite(by) || by < AN_HOUR) return day;
  const sooner = (one: DayEntry) =>
    one.from === null || mealOf(one) || isAtSetHour(one)
      ? one
      : entryAt(one, one.from - by, one.to! - by);
  return withEntries(day, entriesOf(day).map(sooner), telling);
}

/** Why days stay as they are: the one on which they come has no time for the day out of town that the other one is for. */
function tripLeft(task: Work, changed: Plan, [one, other]: [number, number]): Outcome | null {
  const stays = (at: number, to: number) => {
    const trip = entriesOf(task.plan.days[at]!).find(isDayTrip);
    const isLeft = trip && !entriesOf(changed.days[to]!).some((entry) => isSame(entry, trip));
    return isLeft ? whyNot(task, trip, to) : null;
  };
  return stays(one, other) ?? stays(other, one);
}

/** What is done on two days, each in the place of the other. */
export function exchangeDays(task: Work, one: number, other: number): Outcome {
  const refused = whyStill(task, one, other);
  if (refused) return { refused };
  const { plan } = task;
  const [a, b] = [plan.days[one]!, plan.days[other]!];
  const [first, second] =
    isJourney(a) || isJourney(b)
      ? [visitsAt(b, a, task), visitsAt(a, b, task)]
      : [fromMorning(putAt(b, a), a, task), fromMorning(putAt(a, b), b, task)];
  const [here, there] = withMealsBack(first, second, task);
  const turned = { ...plan, days: plan.days.with(one, here).with(other, there) };
  const changed = inTheirHours(task, turned, [one, other]);
  const out = tripLeft(task, changed, [one, other]);
  if (out) return out;
  const lost = whyLost(task, turned, changed, [one, other]);
  if (lost) return lost;
  const told = [
    ...tablesShut(task, first, one, changed),
    ...tablesShut(task, second, other, changed),
    ...sightsTold(task, turned, changed, [one, other]),
  ];
  return { plan: changed, told };
}
