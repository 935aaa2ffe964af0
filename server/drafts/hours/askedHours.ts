import type { AskedHours } from '../../planner/days/entry.types';
import type { Window } from '../../planner/guide/openHours';
import { entriesOf, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { mealOf } from './mealOf';
import { isDayTrip, isSet } from './whatStays';

/** Who is done by then has dinner all the same. */
export const DINNER = 1110;
/** When a day begins of which nobody says it. */
const EARLIEST = 540;

/** What an end of the day, and hours without plans, leave of the hours of an entry. */
function leftOf(
  { ends, isLeaving, free = [] }: AskedHours,
  entry: DayEntry,
  hours: Window[],
): Window[] {
  const isFed = !isLeaving && !!mealOf(entry) && (ends ?? 0) <= DINNER;
  const taken: Window[] =
    ends === undefined || isFed ? free : [...free, [ends, Infinity] satisfies Window];
  return taken.reduce(
    (left, [from, to]) =>
      left.flatMap(([open, close]): Window[] =>
        to <= open || from >= close
          ? [[open, close]]
          : [
              ...(open < from ? [[open, from] satisfies Window] : []),
              ...(to < close ? [[to, close] satisfies Window] : []),
            ],
      ),
    hours,
  );
}

/** Less than that between two things is no free time. */
const A_WHILE = 60;
const ALL_DAY = 1440;

/** What something that stands in free hours leaves of them, as a coffee does. */
export function leftFree([from, to]: Window, entries: DayEntry[]): Window[] {
  const then = entries.filter((one) => one.from !== null && one.from < to && one.to! > from);
  const gaps = [from, ...then.map((one) => one.to!)].map((begins, next): Window => [
    begins,
    then[next]?.from ?? to,
  ]);
  return then.length ? gaps.filter(([begins, ends]) => ends - begins >= A_WHILE) : [[from, to]];
}

const isKept = (asked: AskedHours, entries: DayEntry[]) =>
  entries.every((entry) => {
    const { from, to } = entry;
    if (from === null || to === null) return true;
    const [left] = leftOf(asked, entry, [[from, to]]);
    return from >= (asked.begins ?? 0) && left?.[0] === from && left[1] === to;
  });

/** Whether travellers have asked for something on its day. */
export const isWished = ({ content }: StoredDay, { stop }: Pick<DayEntry, 'stop'>): boolean =>
  !!stop?.stop_key && !!content.asked?.wished?.includes(stop.stop_key);

/** Of some days, those that nobody has called too full: something that needs a day comes to one of them. */
export const notFull = (days: StoredDay[], some: number[]): number[] =>
  some.filter((at) => !days[at]!.content.asked?.isFull);

/** So long hours are half a day off. */
const HALF_A_DAY = 180;

/** Of some days, those on which nobody has half of it off: that is given up only for what names the day. */
export const notOff = (days: StoredDay[], some: number[]): number[] =>
  notFull(days, some).filter(
    (at) => !days[at]!.content.asked?.free?.some(([from, to]) => to - from >= HALF_A_DAY),
  );

/** As a day's order names it. */
export const orderKey = ({ meal, stop }: DayEntry): string =>
  meal ?? (stop ? `${rowOf(stop)}` : '');

function isInOrder(order: AskedHours['order'] = [], entries: DayEntry[]): boolean {
  const keys = entries.map(orderKey);
  return order.every(([before, after]) => {
    const [one, other] = [keys.indexOf(before), keys.indexOf(after)];
    return one < 0 || other < 0 || one < other;
  });
}

/**
 * What travellers have said of the hours of a day, of all that it keeps to: what they ask for next keeps to
 * it as well, unless it says otherwise. Whoever then visits something at nine doesn't begin at ten any more.
 */
export function askedOn(day: StoredDay): AskedHours {
  const { asked } = day.content;
  if (!asked) return {};
  const entries = entriesOf(day);
  const { begins, ends, isLeaving, free = [], order = [] } = asked;
  return {
    ...(begins !== undefined && isKept({ begins }, entries) && { begins }),
    ...(ends !== undefined && isKept({ ends, isLeaving }, entries) && { ends, isLeaving }),
    free: free.flatMap((hours) =>
      hours[1] - hours[0] < ALL_DAY
        ? leftFree(hours, entries)
        : isKept({ free: [hours] }, entries)
          ? [hours]
          : [],
    ),
    order: order.filter((pair) => isInOrder([pair], entries)),
  };
}

/** What one gets up early for. */
const isEarlyOut = (entry: DayEntry) => isSet(entry) || isDayTrip(entry);

/** When one is up on a day: for the photos at six that somebody has asked for, a trip out of town, or else as usual. */
export const upOn = (day: StoredDay): number =>
  askedOn(day).begins ??
  Math.min(EARLIEST, ...entriesOf(day).flatMap((one) => (isEarlyOut(one) ? (one.from ?? []) : [])));

/** The hours of an entry on a day, without those that the traveller wants otherwise. */
export function askedWindows(day: StoredDay): (entry: DayEntry, hours: Window[]) => Window[] {
  const asked = askedOn(day);
  // Nobody gets up for anything else that early.
  const late = { ...asked, free: [...(asked.free ?? []), [0, EARLIEST] satisfies Window] };
  const isEarly = asked.begins === undefined && upOn(day) < EARLIEST;
  return (entry, hours) => leftOf(isEarly && !isEarlyOut(entry) ? late : asked, entry, hours);
}

/** Whether entries, one after another, come as the traveller has asked for on their day. */
export function askedOrder(day: StoredDay): (entries: DayEntry[]) => boolean {
  const { order } = askedOn(day);
  return (entries) => isInOrder(order, entries);
}

/** Whether other entries of a day still are as the traveller has said of its hours. */
export const keepsAsked = (day: StoredDay, entries: DayEntry[]) => isKept(askedOn(day), entries);
