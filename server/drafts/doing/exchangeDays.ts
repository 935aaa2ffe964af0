import type { TripStop } from '../../../src/records/trip';
import { titleOf } from '../../planner/days/stopTexts';
import { clockOf } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import { tell } from '../../planner/words/said';
import { entriesOf, isSame, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace, spotOf } from '../../trips/hours/stopEntries';
import { nightIndex } from '../../trips/stops/dayEnds';
import type { StoredDay } from '../../trips/trips';
import { atPlaceOf, stopsOf } from '../draftDays';
import { arrange } from '../hours/arrange';
import { isNightly } from '../hours/beforeDinner';
import { ALL_DAY, tables } from '../hours/dayItems';
import { mealOf } from '../hours/mealOf';
import { limitsOf, withEntries } from '../hours/fitting';
import { farthest } from '../hours/mealTables';
import { rehome } from '../hours/rehome';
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
import { openThen } from './openThen';

const bedOf = (day: StoredDay) => stopsOf(day)[nightIndex(day.record)];

/** What is done on `day` at the place of `there` in the trip: where one sleeps stays as it is. */
export function putAt(day: StoredDay, there: StoredDay): StoredDay {
  const [bed, newBed] = [bedOf(day), bedOf(there)];
  const visits = stopsOf(day).filter((stop) => stop !== bed);
  const { location_to_start, location_for_sleep, stay } = there.record;
  const placed = atPlaceOf(day, there);
  return {
    ...placed,
    // Who sleeps in on Tuesday does so whatever is done then.
    content: { ...placed.content, asked: there.content.asked },
    record: {
      ...placed.record,
      location_to_start,
      location_for_sleep,
      stay,
      destinations: newBed ? [...visits, newBed] : visits,
    },
  };
}

/** What is done on `day` in the place of `there`, which is the way to their town: only that stays. */
function visitsAt(day: StoredDay, there: StoredDay, { telling }: Work): StoredDay {
  const isVisit = ({ is }: DayEntry) => is === 'stop' || is === 'meal';
  const notes = entriesOf(there).filter((entry) => !isVisit(entry));
  return withEntries(there, [...notes, ...entriesOf(day).filter(isVisit)], telling);
}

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

const isTable = ({ stop }: DayEntry) => !!stop && knownPlace(stop)?.type === 'restaurant';

/** Whether a table is open on a day, and near enough to what else is done then. */
function isWithin(day: StoredDay, entry: DayEntry, { telling }: Work): boolean {
  const spot = entry.stop && spotOf(entry.stop);
  return (
    !entry.stop ||
    (!!spot && !isClosedOn(day, entry, telling) && awayFrom(day, spot) <= farthest[entry.meal!])
  );
}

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

/** What is done on two days, each in the place of the other. */
export function exchangeDays(task: Work, one: number, other: number): Outcome {
  const { plan, telling, words } = task;
  const count = plan.days.length;
  const [a, b] = [plan.days[one], plan.days[other]];
  if (!a || !b) return { refused: words.say('no_such_day', { count }) };
  const hasBegun = (index: number) =>
    isOver(plan.days[index]!, telling) || !!plan.begun?.some((past) => past.at === index);
  const past = [one, other].find(hasBegun);
  if (past !== undefined) return { refused: words.say('day_begun', { day: past + 1 }) };
  const isWay = isJourney(a) || isJourney(b);
  const way = [one, other].find((index) => {
    const day = plan.days[index]!;
    return isAtSea(day) || (isJourney(day) && !(isSameTown(a, b) && isAllIn(day)));
  });
  if (way !== undefined) return { refused: words.say('journey_stays', { day: way + 1 }) };
  if (!isSameTown(a, b)) {
    return { refused: words.say('other_town', { one: one + 1, other: other + 1 }) };
  }

  const [first, second] = isWay
    ? [visitsAt(b, a, task), visitsAt(a, b, task)]
    : [putAt(b, a), putAt(a, b)];
  const [here, there] = withMealsBack(first, second, task);
  const days = plan.days.with(one, here).with(other, there);
  const limits = new Map([
    [one, limitsOf(a, telling)],
    [other, limitsOf(b, telling)],
  ]);
  let changed: Plan = { ...plan, days };
  const homeless = [...limits].map(([index, hours]) => {
    const { day, left } = openThen({ ...task, plan: changed }, changed.days[index]!, hours);
    changed = { ...changed, days: changed.days.with(index, day) };
    return { index, left };
  });
  for (const { index, left } of homeless) {
    changed = rehome({ ...task, plan: changed }, left, index, [one, other]);
    changed = withRest(task, changed, left, index === one ? other : one);
  }
  for (const at of [one, other])
    changed = { ...changed, days: changed.days.with(at, withOwnDinner(task, changed, at)) };
  const left = changed.days.flatMap(visitsOf).map(rowOf);
  // A table that is closed on the other day is none to keep.
  const lost = plan.days
    .flatMap(visitsOf)
    .filter((stop) => knownPlace(stop)?.type !== 'restaurant' && !left.includes(rowOf(stop)));
  const closed = [one, other].flatMap((at) =>
    entriesOf(days[at]!).flatMap((entry) =>
      entry.stop && isClosedOn(days[at]!, entry, telling) ? [{ entry, at }] : [],
    ),
  );
  const onOwn = closed.flatMap(({ entry, at }) => {
    const on = changed.days.findIndex((day) => entriesOf(day).some((now) => isSame(now, entry)));
    const place = entry.stop?.name ?? '';
    return isTable(entry) || on < 0
      ? []
      : words.say('closed_so_on', { place, day: at + 1, on: on + 1 });
  });
  const told = [[one, first] as const, [other, second] as const].flatMap(([at, day]) =>
    entriesOf(day)
      .filter((entry) => isTable(entry) && isClosedOn(day, entry, telling))
      .flatMap((entry) => {
        const now = entriesOf(changed.days[at]!).find((one) => one.stop && one.meal === entry.meal);
        return [
          words.say('table_closed', { place: entry.stop?.name ?? '', day: at + 1 }),
          ...(now?.is === 'stop'
            ? [`${clockOf(now.from!)} ${tell(titleOf(now), telling.words)}`]
            : []),
        ];
      }),
  );
  const isShut = (stop: TripStop) => closed.some(({ entry }) => rowOf(entry.stop!) === rowOf(stop));
  if (lost.length && closed[0] && lost.every(isShut))
    return whyNot(task, closed[0].entry, closed[0].at);
  return lost.length
    ? {
        refused: words.say('would_lose', {
          places: words.list(lost.flatMap((stop) => (isShut(stop) ? [] : (stop.name ?? '')))),
        }),
      }
    : { plan: changed, told: [...told, ...onOwn] };
}
