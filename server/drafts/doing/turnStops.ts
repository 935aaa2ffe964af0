import {
  entriesOf,
  entryAt,
  isSame,
  keepsLength,
  lasting,
  rowOf,
  type DayEntry,
} from '../../trips/hours/dayEntries';
import { atMeal, knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { stopsOf } from '../draftDays';
import { arrange } from '../hours/arrange';
import { ALL_DAY, timed } from '../hours/dayItems';
import { onNamedDay } from '../hours/longerDay';
import { mealOf } from '../hours/mealOf';
import { isBehind } from '../hours/behind';
import { closedOn, fit, hasMealsOf, reordered, withEntries } from '../hours/fitting';
import { whyNot } from '../hours/whyNot';
import type { Wish } from '../hours/wishedOrder';
import { isSameTown, type Standing, type Outcome, type Work } from '../plan';

const AFTERNOON = 960;

/** Which meals a day has, at a table, in a food hall or wherever one likes. */
const eaten = (day: StoredDay): DayEntry[] => entriesOf(day).filter((entry) => mealOf(entry));

/** An entry at the hour of another; a meal also for as long, as lunch is shorter than dinner. */
function insteadOf(entry: DayEntry, old: DayEntry): DayEntry {
  const meal = mealOf(old);
  const minutes = entry.to! - entry.from!;
  const there = entryAt(entry, old.from!, old.from! + minutes);
  const isMeal = !!meal && !!entry.meal;
  const moved = isMeal ? lasting(there, old.to! - old.from!, keepsLength(old)) : there;
  return meal ? atMeal(moved, meal) : moved;
}

/** The food hall that has left a day was its lunch: that is had elsewhere. */
function withMeals({ telling }: Work, before: StoredDay, after: StoredDay): StoredDay {
  return eaten(before).reduce((day, { from, to }) => {
    if (from === null || to === null) return day;
    const meal = from < AFTERNOON ? 'lunch' : 'dinner';
    const isHad = eaten(day).some((one) => (one.from ?? 0) < AFTERNOON === from < AFTERNOON);
    if (isHad) return day;
    const entry = { is: 'meal', meal, isGivenUp: true, from, to } as const;
    const fitted = fit(day, entriesOf(day), telling, entry);
    return fitted ? withEntries(day, fitted.entries, telling) : day;
  }, after);
}

/** A day in exactly the order of these entries, whatever their hours. */
function inThatOrder(
  task: Work,
  day: StoredDay,
  entries: DayEntry[],
  moved: DayEntry,
): DayEntry[] | null {
  const wished = timed(entries);
  const order: Wish = (all) => (all.every((one, at) => isSame(one, wished[at]!)) ? 0 : null);
  const others = entries.filter((one) => one !== moved);
  return arrange(day, others, [{ entry: moved, begins: ALL_DAY, order }], task);
}

/** Each of two stops at the hour of the other, and all else about where it was. */
function withTurned(task: Work, one: Standing, other: Standing): StoredDay[] | null {
  const { days } = task.plan;
  const entryOf = ({ stop, at }: Standing) =>
    entriesOf(days[at]!).find((entry) => entry.stop && rowOf(entry.stop) === rowOf(stop))!;
  const [a, b] = [entryOf(one), entryOf(other)];
  if (a.from === null || b.from === null) return null;
  const [first, second] = [insteadOf(b, a), insteadOf(a, b)];
  const turned = (entry: DayEntry) =>
    isSame(entry, a) ? first : isSame(entry, b) ? second : entry;
  const isTurned = (order: DayEntry[]) => {
    const spotOf = (entry: DayEntry) => order.findIndex((one) => isSame(one, entry));
    return one.at !== other.at || spotOf(a) < spotOf(b) !== a.from! < b.from!;
  };
  const changed = [...new Set([one.at, other.at])].map((index) => {
    const day = days[index]!;
    const entries = entriesOf(day).map(turned);
    // Who names what is on the last day has time there.
    const order = onNamedDay(day, task, (limits) => arrange(day, entries, [], task, limits));
    return {
      index,
      day,
      order:
        order && isTurned(order)
          ? order
          : inThatOrder(task, day, entries, entries.includes(second) ? second : first),
    };
  });
  return changed.every(({ order }) => order)
    ? changed.reduce(
        (all, { index, day, order }) =>
          all.with(index, withMeals(task, day, withEntries(day, order!, task.telling))),
        days,
      )
    : null;
}

/** Each of two stops when the other was to be. */
export function turnStops(task: Work, one: Standing, other: Standing): Outcome {
  const { plan, telling, words } = task;
  const isTable = ({ stop }: Standing) => knownPlace(stop)?.type === 'restaurant';
  const isEaten = ({ stop, at }: Standing) =>
    eaten(plan.days[at]!).some((entry) => entry.stop === stop);
  // Nobody has lunch at the hour of a museum.
  if ([one, other].some(isTable) && ![one, other].every(isEaten))
    return { refused: words.say('order_stays', { day: one.at + 1 }) };
  const past = [one, other].find((each) => isBehind(each, plan, telling));
  if (past) return { refused: words.say('place_behind', { place: past.stop.name ?? '' }) };
  if (!isSameTown(plan.days[one.at]!, plan.days[other.at]!)) {
    return { refused: words.say('other_town', { one: one.at + 1, other: other.at + 1 }) };
  }
  const turned = withTurned(task, one, other);
  if (turned) return { plan: { ...plan, days: turned } };
  const changed = new Set([one.at, other.at]);
  const days = plan.days.map((day, at) => {
    if (!changed.has(at)) return day;
    const stops = stopsOf(day).map((stop) =>
      rowOf(stop) === rowOf(one.stop)
        ? other.stop
        : rowOf(stop) === rowOf(other.stop)
          ? one.stop
          : stop,
    );
    return withMeals(task, day, reordered(day, stops, telling));
  });
  for (const at of changed) {
    const closed = closedOn(days[at]!, telling);
    const shut = entriesOf(days[at]!).find((entry) => entry.stop && entry.stop === closed);
    if (shut) return whyNot(task, shut, at);
    if (one.at === other.at && !hasMealsOf(days[at]!, plan.days[at]!))
      return { refused: words.say('order_stays', { day: at + 1 }) };
  }
  return { plan: { ...plan, days } };
}

/** Lunch and dinner of a day change places, also where one of them is wherever they like. */
export function turnMeals(task: Work, at: number, one: DayEntry, other: DayEntry): Outcome {
  const { plan, telling, words } = task;
  const day = plan.days[at]!;
  const entries = entriesOf(day).map((entry) =>
    isSame(entry, one)
      ? insteadOf(other, one)
      : isSame(entry, other)
        ? insteadOf(one, other)
        : entry,
  );
  const order = arrange(day, entries, [], task);
  return order
    ? { plan: { ...plan, days: plan.days.with(at, withEntries(day, order, telling)) } }
    : { refused: words.say('order_stays', { day: at + 1 }) };
}
