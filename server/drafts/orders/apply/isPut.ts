import type { Sight } from '../../../planner/guide/places.types';
import { isTreat } from '../../../planner/guide/treats';
import { entriesOf, isSame, isUnmoved, type DayEntry } from '../../../trips/hours/dayEntries';
import { windowsOf } from '../../../trips/hours/fitDay';
import { frameIn, knownPlace } from '../../../trips/hours/stopEntries';
import { hours } from '../../doing/freeHours';
import { isSameDay } from '../../draftDays';
import { isNightly } from '../../hours/beforeDinner';
import { mealOf } from '../../hours/mealOf';
import { EACH_DAY, NEARLY, tableHour } from '../../hours/tableHour';
import type { Plan } from '../../plan';
import { orElse } from '../kindsOf';
import type { Order, What } from '../order';
import { foundOn, isDrink, standingOf, type Found } from './found';
import { suitsKind } from './suits';
import { hoursAsked, isOpenThen, sunHours } from './sunHours';

export const timedOn = ({ days }: Plan, at: number) =>
  entriesOf(days[at]!).filter(({ from }) => from !== null);
type Put = Extract<Order, { do: 'put' }>;

/** Whether an entry stands when it shall. */
export function isThen(
  entry: DayEntry,
  at: number,
  { when = {}, days }: Pick<Put, 'when' | 'days'>,
  after: Plan,
  month: number,
): boolean {
  const { from } = entry;
  const { at: asked, limit, part, sun, edge, beside } = when;
  if (from === null) return !asked;
  const open = windowsOf(entry, frameIn(after.days[at]!.record.date, month));
  const wanted = entry.meal ? null : hoursAsked(after, at, when, month, entry.to! - from);
  // What is shut then is seen at the nearest hour.
  if (wanted && !isOpenThen(open, wanted, entry.to! - from, when)) return true;
  if (asked !== undefined) {
    const most = days?.length === 1 ? NEARLY : EACH_DAY;
    const hour = entry.meal ? tableHour(entry, open, asked, most) : asked;
    if (limit) return limit === 'latest' ? from <= asked : from >= Math.min(hour, asked);
    return from === hour;
  }
  const light = sun && sunHours(after, at, sun, month);
  // Who is there as the sun sets has seen it, however long they stay.
  if (light) return from <= light[1] && (sun === 'set' ? entry.to! : from) >= light[0];
  const meal = part && entry.meal;
  // Lunch is lunch, also before noon.
  if (meal && part !== 'forenoon') return (meal === 'lunch') === (part === 'afternoon');
  if (part) {
    // What begins late in the afternoon may last into the evening.
    const [begins, ends] = hours[part];
    return from < ends && (part === 'evening' ? from >= begins - 60 : from >= begins);
  }
  const all = timedOn(after, at);
  if (edge === 'first')
    return isSame(
      all.find((one) => !mealOf(one) || isSame(one, entry))!,
      entry,
    );
  // The opera may still follow.
  const isSight = (one: DayEntry) => !mealOf(one) && (isNightly(entry) || !isNightly(one));
  if (edge === 'last')
    return isSame(
      all.findLast((one) => isSight(one) || isSame(one, entry))!,
      entry,
    );
  if (!beside) return true;
  // A market before lunch may be one itself.
  const others = foundOn(after, beside.what, [at]).filter(
    (one) => one.entry.from !== null && !isSame(one.entry, entry),
  );
  // "After lunch", on a day without it
  const isMeal = typeof beside.what === 'object' && 'meal' in beside.what;
  return (
    (others.length > 0 || isMeal) &&
    others.every((one) =>
      beside.side === 'before' ? from < one.entry.from! : from > one.entry.from!,
    )
  );
}

/** Whether something of a kind is new to these days, or has another hour. */
function isKindPut(kind: string, order: Put, before: Plan, after: Plan, month: number): boolean {
  const old = before.days.flatMap(entriesOf);
  const isOne = (place: Sight) =>
    [kind, orElse(kind) ?? kind].some((each) => suitsKind(each)(place));
  return after.days.some((day, at) =>
    entriesOf(day).some((entry) => {
      const known = entry.stop && knownPlace(entry.stop);
      const isVisit = known?.type === 'sight' || known?.type === 'day_trip';
      const isNew = !old.some((one) => isUnmoved(one, entry));
      if (!isNew || (order.days && !order.days.includes(at))) return false;
      // A drink at five may be had when the museum is over.
      if (/^(?:bar|rooftop)$/.test(kind) && isDrink(entry)) return true;
      // Who strolls through a quarter sees no single sight there.
      const isStroll = known?.type === 'area' && /^(?:walk|quarter)$/.test(kind);
      const isRight = isStroll || (isVisit && isOne(known.place));
      return isRight && isThen(entry, at, order, after, month);
    }),
  );
}

/** Whether a meal is when it shall be, on each day that is named or has changed. */
function isMealPut(what: What, order: Put, before: Plan, after: Plan, month: number): boolean {
  const { when = {}, near } = order;
  if (when.by !== undefined || when.beside || near) return true;
  const own = foundOn(after, what, order.days);
  const changed = own.flatMap(({ at }) => (isSameDay(before.days[at]!, after.days[at]!) ? [] : at));
  const isHome = (at: number) => !!after.days[at]!.record.needs_departure_flight;
  const named = order.days?.filter((at, _, { length }) => length === 1 || !isHome(at));
  // Nobody turns a day round to eat a little earlier yet.
  const isNearly = ({ entry: { from }, at }: Found) =>
    when.at !== undefined &&
    from! > when.at &&
    from! <= when.at + NEARLY &&
    foundOn(before, what, [at]).some((old) => old.entry.from! > from!);
  return (named ?? changed).every((at) =>
    own.some(
      (one) => one.at === at && (isThen(one.entry, at, order, after, month) || isNearly(one)),
    ),
  );
}

/** Whether all that shall be there is, at its time, and what makes room for it isn't. */
export function isPut(order: Put, before: Plan, after: Plan, month: number): boolean {
  const isGone = (order.instead ?? []).every(
    (one) => typeof one !== 'object' || !('place' in one) || !standingOf(after, one.place),
  );
  return (
    isGone &&
    order.what.every((what) => {
      if (typeof what === 'string') return true;
      if ('meal' in what) return isMealPut(what, order, before, after, month);
      if ('place' in what)
        return foundOn(after, what, order.days).some(({ entry, at }) =>
          isThen(entry, at, order, after, month),
        );
      const isAny = what.nth || what.kind === 'stop' || isTreat(what.kind);
      return !!isAny || isKindPut(what.kind, order, before, after, month);
    })
  );
}
