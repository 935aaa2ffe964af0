import type { Meal } from '../../planner/days/dayTask.types';
import type { Window } from '../../planner/guide/openHours';
import { entriesOf, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import { arrange, mealOf } from '../hours/arrange';
import { withEntries } from '../hours/fitting';
import { noRoom } from '../hours/whyNot';
import { visitsOf, type Outcome, type Standing, type Plan, type Work } from '../plan';
import { putInOrder } from './putInOrder';
import { turnStops } from './turnStops';

export type Side = 'before' | 'after';

const isBefore = (side: Side, one: DayEntry, other: DayEntry) =>
  side === 'after' ? one.from! >= other.to! : one.to! <= other.from!;

/** Whether a stop stands before or after a meal of its day; null where it has no hour, or nobody eats. */
export function isBeside({ days }: Plan, { stop, at }: Standing, side: Side, meal: Meal) {
  const entries = entriesOf(days[at]!);
  const entry = entries.find((one) => one.stop && rowOf(one.stop) === rowOf(stop));
  const eaten = entries.find((one) => mealOf(one) === meal);
  return entry && entry.from !== null && eaten ? isBefore(side, entry, eaten) : null;
}

/** A stop before or after a meal of its day. */
export function putBeside(task: Work, meant: Standing, side: Side, meal: Meal): Outcome | null {
  const { plan, telling } = task;
  const { stop, at } = meant;
  const day = plan.days[at]!;
  const entries = entriesOf(day);
  const entry = entries.find((one) => one.stop && rowOf(one.stop) === rowOf(stop));
  const eaten = entries.find((one) => mealOf(one) === meal);
  if (!entry || entry.from === null || !eaten) return null;
  const begins: Window =
    side === 'after' ? [eaten.to!, 1440] : [0, eaten.from! - (entry.to! - entry.from)];
  const others = entries.filter((one) => one !== entry);
  const order = arrange(day, others, [{ entry, begins }], task);
  const done = order && {
    plan: { ...plan, days: plan.days.with(at, withEntries(day, order, telling)) },
  };
  if (done && isBeside(done.plan, meant, side, meal)) return done;
  const ordered = putInOrder(task, at, side === 'after' ? [eaten, entry] : [entry, eaten]);
  return 'plan' in ordered ? ordered : noRoom(task, stop.name ?? '', at);
}

/** So much a meal may shift. */
const HUNGRY = 60;

export function oneBeforeOther(task: Work, one: Standing, other: Standing): Outcome {
  const { plan, words } = task;
  const { at } = one;
  const stops = visitsOf(plan.days[at]!);
  if (stops.indexOf(one.stop) < stops.indexOf(other.stop))
    return { refused: words.say('nothing_changed', {}) };
  const wanted = [one, other].flatMap(({ stop }) =>
    entriesOf(plan.days[at]!).filter((entry) => entry.stop && rowOf(entry.stop) === rowOf(stop)),
  );
  const ordered = putInOrder(task, at, wanted);
  const mealsIn = ({ days }: Plan) =>
    entriesOf(days[at]!).flatMap((entry) => (mealOf(entry) ? entry.from! : []));
  const meals = mealsIn(plan);
  const isInTime = (from: number, index: number) => Math.abs(from - meals[index]!) <= HUNGRY;
  if ('plan' in ordered && mealsIn(ordered.plan).every(isInTime)) return ordered;
  const turned = turnStops(task, one, other);
  return 'plan' in turned ? turned : ordered;
}
