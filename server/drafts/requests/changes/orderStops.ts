/*
 * Reads from a request in which order stops shall come, and has putInOrder arrange them. For each
 * day in question, calledOn gives the entries that the text names there, and orderIn turns them
 * into the wanted order. Only one day is changed: today if it is among those found, or else the
 * only one.
 */
import type { DayEntry } from '../../../trips/hours/dayEntries';
import { calledOn, type Called } from '../words/calledOn';
import { askedAt, asks } from '../words/changeWords';
import { isNegated } from '../words/negated';
import { addsOne } from '../words/ordersMore';
import { daysAt, type Change, type Task } from '../plan';
import { putInOrder } from '../../doing/putInOrder';

/** "Before the cathedral", but "大聖堂の前に" */
const followsName = /^[\p{Script=Han}\p{Script=Hiragana}\p{Script=Hangul}]/u;

/** What a request names, in the order in which it wants that; null when it asks for none. */
function orderIn(task: Task, called: Called[]): DayEntry[] | null {
  const { plain } = task;
  if (called.length < 2) return null;
  const entries = called.map(({ entry }) => entry);
  const next = askedAt(plain, 'then');
  // "Then" has to stand between the first and the last name, as in "first the tower, then the
  // market".
  const isRow = asks(plain, 'atFirst') && called[0]!.spot < next && next < called.at(-1)!.spot;
  // "Don't do the castle before the cathedral"
  const turned = (order: DayEntry[], at: number) =>
    !isNegated(task, at) ? order : order.length === 2 ? order.toReversed() : null;
  if (isRow) return turned(entries, next);
  const side = (['before', 'after'] as const).find((word) => asks(plain, word));
  if (!side || called.length > 2) return null;
  const at = askedAt(plain, side);
  const isAfterName = followsName.test(plain.slice(at));
  // Where the word follows its name, the nearest name before it is meant, otherwise the first one
  // after it.
  const beside = isAfterName
    ? called.findLast(({ spot }) => spot < at)
    : called.find(({ spot }) => spot > at);
  const other = called.find((one) => one !== beside);
  if (!beside || !other) return null;
  // In "the castle before the cathedral", beside is the cathedral, so the castle comes first; with
  // "after" the cathedral does.
  const order = side === 'before' ? [other.entry, beside.entry] : [beside.entry, other.entry];
  return turned(order, at);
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
  // Several days fit and none is today, so the traveller has to choose.
  if (found.length > 1 && !isToday(meant)) return { refused: words.say('which_day', {}) };
  return putInOrder(task, meant.at, meant.wanted);
};
