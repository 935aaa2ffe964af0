import { entriesOf, rowOf, type DayEntry } from '../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../trips/trips';
import { stopsOf } from '../../draftDays';
import { calledOn, type Called } from '../words/calledOn';
import { askedAt, asks } from '../words/changeWords';
import { closedOn, mealsOf, reordered } from '../hours/fitting';
import { isNegated } from '../words/negated';
import { addsOne } from '../words/ordersMore';
import { daysAt, visitsOf, type Change, type Task } from '../plan';

/** "Before the cathedral", but "大聖堂の前に" */
const followsName = /^[\p{Script=Han}\p{Script=Hiragana}\p{Script=Hangul}]/u;

/** What a request names, in the order in which it wants that; null when it asks for none. */
function orderIn(task: Task, called: Called[]): DayEntry[] | null {
  const { plain } = task;
  if (called.length < 2) return null;
  const entries = called.map(({ entry }) => entry);
  const next = askedAt(plain, 'then');
  const isRow = asks(plain, 'atFirst') && called[0]!.spot < next && next < called.at(-1)!.spot;
  // "Don't do the castle before the cathedral"
  const turned = (order: DayEntry[], at: number) =>
    !isNegated(task, at) ? order : order.length === 2 ? order.toReversed() : null;
  if (isRow) return turned(entries, next);
  const side = (['before', 'after'] as const).find((word) => asks(plain, word));
  if (!side || called.length > 2) return null;
  const at = askedAt(plain, side);
  const isAfterName = followsName.test(plain.slice(at));
  const beside = isAfterName
    ? called.findLast(({ spot }) => spot < at)
    : called.find(({ spot }) => spot > at);
  const other = called.find((one) => one !== beside);
  if (!beside || !other) return null;
  const order = side === 'before' ? [other.entry, beside.entry] : [beside.entry, other.entry];
  return turned(order, at);
}

/** The same stop, or the same meal at the same table. */
const isSame = (one: DayEntry, other: DayEntry) =>
  one.meal === other.meal && (one.stop && rowOf(one.stop)) === (other.stop && rowOf(other.stop));

function isInOrder(day: StoredDay, wanted: DayEntry[]): boolean {
  const entries = entriesOf(day);
  const places = wanted.map((one) => entries.findIndex((entry) => isSame(one, entry)));
  return places.every((place, index) => place > (places[index - 1] ?? -1));
}

/** The day with one stop elsewhere, or in the place of another, as near as all are in order and open. */
function withMoved(task: Task, day: StoredDay, { stop }: DayEntry, wanted: DayEntry[]) {
  const visits = visitsOf(day);
  const from = visits.findIndex((one) => stop && rowOf(one) === rowOf(stop));
  const moving = visits[from];
  if (!moving) return null;
  const places = [...visits.keys()].sort((a, b) => Math.abs(a - from) - Math.abs(b - from));
  const orders = places.flatMap((to) => [
    visits.toSpliced(from, 1).toSpliced(to, 0, moving),
    visits.with(from, visits[to]!).with(to, moving),
  ]);
  for (const order of orders) {
    const left = [...order];
    const stops = stopsOf(day).map((one) => (visits.includes(one) ? left.shift()! : one));
    const moved = reordered(day, stops, task.telling);
    const isGood = isInOrder(moved, wanted) && mealsOf(moved) === mealsOf(day);
    if (isGood && !closedOn(moved, task.telling)) return moved;
  }
  return null;
}

/** The day with all of these in order, one after another; null when something is closed by then. */
function inOrder(task: Task, day: StoredDay, wanted: DayEntry[]): StoredDay | null {
  const before = wanted.length > 2 ? inOrder(task, day, wanted.slice(0, -1)) : day;
  if (!before || isInOrder(before, wanted)) return before;
  // Meals stay at their hour if they can.
  const movers = wanted.toSorted((a, b) => Number(!!a.meal) - Number(!!b.meal));
  for (const entry of movers) {
    const moved = withMoved(task, before, entry, wanted);
    if (moved) return moved;
  }
  return null;
}

/** "The castle before the cathedral", "first the tower, then the market" */
export const orderStops: Change = (task) => {
  const { plain, plan, telling, words } = task;
  if (!asks(plain, 'before', 'after', 'then') || addsOne(plain)) return null;
  const isGone = asks(plain, 'remove') && !isNegated(task, plain.length);
  if (isGone || asks(plain, 'replace', 'swap', 'keep')) return null;
  const found = daysAt(task).flatMap((at) => {
    const wanted = orderIn(task, calledOn(task, at));
    return wanted ? [{ at, wanted }] : [];
  });
  const isToday = ({ at }: { at: number }) => plan.days[at]!.record.date === telling.now?.date;
  const meant = found.find(isToday) ?? found[0];
  if (!meant) return null;
  if (found.length > 1 && !isToday(meant)) return { refused: words.say('which_day', {}) };
  const { at, wanted } = meant;
  const day = inOrder(task, plan.days[at]!, wanted);
  return day
    ? { plan: { ...plan, days: plan.days.with(at, day) } }
    : { refused: words.say('order_stays', { day: at + 1 }) };
};
