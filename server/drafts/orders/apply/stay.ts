import { clockOf } from '../../../planner/guide/openHours';
import { entriesOf, isSame, type DayEntry } from '../../../trips/hours/dayEntries';
import { windowsOf } from '../../../trips/hours/fitDay';
import { frameIn } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { isSameDay } from '../../draftDays';
import { inSteps } from '../../hours/dayItems';
import { mealOf } from '../../hours/mealOf';
import { isAtSetHour, isDayTrip, setTo } from '../../hours/whatStays';
import { withLonger } from '../../hours/longer';
import { withShorter } from '../../hours/shorter';
import { keysOn, daysAt, todayIn, type Outcome, type Plan, type Work } from '../../plan';
import type { Days, Order, What } from '../order';
import { whyNone } from './drop';
import { foundOn, isVisited, standingOf, type Found } from './found';
import { putKind } from './placing/putKind';
import { putPlace } from './placing/putPlace';
import { daysOr, inTurn, refusedFor } from './working';

type Stay = Extract<Order, { do: 'stay' }>;

/** What is left of a visit in any case, in minutes; "shorter" is half an hour less, and leaves half of it. */
const [LEAST, SHORTER] = [15, -30];
/** So much more or less is as long. */
const ALIKE = 10;

/** How long something shall take; who is there already hasn't left before now. */
function minutesAsked(
  { minutes, by = 0 }: Stay,
  { entry: { from, to }, at }: Found,
  { plan, telling }: Pick<Work, 'plan' | 'telling'>,
): number {
  const before = to! - from!;
  const since = todayIn(plan, telling) === at ? inSteps(telling.now!.minutes - from!) : 0;
  const least = by === SHORTER ? Math.max(LEAST, inSteps(before / 2)) : LEAST;
  return Math.max(since, minutes ?? Math.max(before + by, Math.min(before, least)));
}

/** What an order is about that has its hours. "A bit less everywhere" is about sights, and not about lunch. */
export function lastingOn(plan: Plan, what: What, days: Days): Found[] {
  const isEach =
    what === 'all' || (typeof what === 'object' && 'kind' in what && what.kind === 'stop');
  const found =
    what === 'tables'
      ? (['lunch', 'dinner'] as const).flatMap((meal) => foundOn(plan, { meal }, days))
      : foundOn(plan, what, days);
  return found.filter(({ entry }) => entry.from !== null && !(isEach && mealOf(entry)));
}

/** It is never open for so long, or not from the hour that is set for it; or the day has no time. */
function whyNoLonger({ plan, telling, words }: Work, { entry, at }: Found, minutes: number) {
  const open = windowsOf(entry, frameIn(plan.days[at]!.record.date, telling.month));
  const isOpen = open.some(([opens, closes]) => {
    const from = isAtSetHour(entry) ? entry.from! : opens;
    return opens <= from && from + minutes <= closes;
  });
  const hours = words.list(open.map(([from, to]) => `${clockOf(from)}–${clockOf(to)}`));
  const closed = { place: entry.stop?.name ?? '', day: at + 1, hours };
  return isOpen || !open.length
    ? words.say('no_time_to_stay', { day: at + 1 })
    : words.say('closed_that_hour', closed);
}

/** The same, or the meal of which the table was closed too early. */
const isSameMeal = (one: DayEntry, other: DayEntry) =>
  isSame(one, other) || (!!one.meal && one.meal === other.meal);

const hasLunch = (day: StoredDay) => entriesOf(day).some((one) => mealOf(one) === 'lunch');

function stayAt(work: Work, { entry: old, at }: Found, minutes: number, isThen?: boolean): Outcome {
  const { plan, words } = work;
  const day = plan.days[at]!;
  const own = entriesOf(day).find((one) => isSame(one, old))!;
  const entry = isThen ? setTo(own, own.from!) : own;
  const before = entry.to! - entry.from!;
  const planWith = (changed: StoredDay) => ({ ...plan, days: plan.days.with(at, changed) });
  if (minutes === before) return refusedFor(work, 'nothing_changed');
  if (minutes < before) return { plan: planWith(withShorter(work, day, entry, minutes)) };
  const changed = withLonger(work, day, entry, minutes);
  // "No more than two hours", and it is a little less.
  if (!changed && minutes - before <= ALIKE) return refusedFor(work, 'nothing_changed');
  if (!changed) return { refused: whyNoLonger(work, { entry, at }, minutes) };
  // Who is in Siena all day has lunch there.
  const isOff = hasLunch(day) && !hasLunch(changed) && !isDayTrip(entry);
  const off = isOff ? [words.say('meal_off', { day: at + 1 })] : [];
  return { plan: planWith(changed), told: off };
}

/** What isn't there: "two hours at the Louvre on Friday" asks for it, and "longer" doesn't. */
function missing(work: Work, what: What, { minutes, days }: Stay): Outcome {
  if (typeof what === 'object' && 'meal' in what && days?.length)
    return refusedFor(work, `no_${what.meal}_then`, { day: days[0]! + 1 });
  const isPlace = typeof what === 'object' && 'place' in what;
  const stands = isPlace ? standingOf(work.plan, what.place) : null;
  // "Two hours at the beach on Thursday", and it is planned for Friday
  const isThen = stands ? days?.length === 1 : isPlace && !isVisited(work.plan, what.place);
  const isAny = typeof what === 'object' && 'kind' in what && what.kind !== 'stop' && !what.nth;
  if (isAny && days?.length === 1 && minutes !== undefined) return putKind(work, what.kind, days);
  return isPlace && isThen && minutes !== undefined
    ? putPlace(work, what.place, days)
    : (whyNone({ what: [what], days }, work) ?? refusedFor(work, 'which_stop'));
}

/** How long one stays somewhere, or sits at a table. */
export function stay(order: Stay, work: Work): Outcome {
  const { what } = order;
  if (!what.length) return refusedFor(work, 'which_stop');
  const isMeal = what.some((one) => one === 'tables' || (typeof one === 'object' && 'meal' in one));
  const days = isMeal ? daysOr(work, order.days) : order.days;
  const staying = (now: Work, one: What) => {
    const open = daysAt({ ...now, at: null });
    return lastingOn(now.plan, one, days)
      .filter(({ at }) => open.includes(at))
      .map((own) => (each: Work) => stayAt(each, own, minutesAsked(order, own, now), order.isThen));
  };
  return inTurn(
    work,
    what.flatMap((one) => {
      const steps = staying(work, one);
      return steps.length
        ? steps
        : [
            (now: Work) => missing(now, one, { ...order, days }),
            (now: Work) => inTurn(now, staying(now, one)),
          ];
    }),
  );
}

/** "Add a market, and two hours for it": the one that has just been added, and none of the others. */
export function aboutNew(order: Order, before: Plan, now: Plan): Order {
  if (order.do !== 'stay') return order;
  const old = keysOn(...before.days);
  const what = order.what.flatMap((one): What[] => {
    if (typeof one !== 'object' || !('kind' in one)) return [one];
    const added = foundOn(now, one, order.days).flatMap(({ entry: { stop } }) =>
      stop?.stop_key && !old.includes(stop.stop_key)
        ? [{ place: { key: stop.stop_key, name: stop.name ?? '' } }]
        : [],
    );
    return added.length ? added : [one];
  });
  return { ...order, what };
}

/** Whether all that an order is about takes as long as it says. */
export function isAsLong(
  order: Stay,
  before: Plan,
  after: Plan,
  telling: Work['telling'],
): boolean {
  const isLasting = ({ from, to }: DayEntry, minutes?: number) => to! - from! === minutes;
  return order.what.every((what) => {
    const old = lastingOn(before, what, order.days);
    if (!old.length)
      return lastingOn(after, what, order.days).every(({ entry }) =>
        isLasting(entry, order.minutes),
      );
    return old.every((one) => {
      const [was, day] = [before.days[one.at]!, after.days[one.at]!];
      const now = entriesOf(day).find((entry) => isSameMeal(entry, one.entry));
      const minutes = minutesAsked(order, one, { plan: before, telling });
      // What is over stays as it was.
      return isSameDay(was, day) || (!!now && isLasting(now, minutes));
    });
  });
}
