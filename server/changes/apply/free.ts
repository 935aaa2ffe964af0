import { clockOf, type Window } from '../../planner/guide/openHours';
import type { AskedHours } from '../../planner/days/entry.types';
import { entriesOf, type DayEntry } from '../../trips/day/dayEntries';
import type { StoredDay } from '../../trips/trips';
import type { Order, Part } from '../order';
import { arrange, eatsAfter, limitsOf } from './arrange';
import { byWorth, isDayTrip, isVisit, withEntries } from './entries';
import { foundOn } from './found';
import { daysOf, isPast, nameOf, onEach, refuse, withDay, type Outcome, type Work } from './work';

const WHOLE: Readonly<Window> = [0, 2880];
export const hours = { morning: [0, 720], afternoon: [780, 1080], evening: [1110, 2880] } as const;

/** The afternoon is what comes after lunch. */
function partOf(part: Part, day: StoredDay): Window {
  const lunch = entriesOf(day).find(({ meal }) => meal === 'lunch');
  const [from, to] = hours[part];
  return [part === 'afternoon' ? Math.max(from, lunch?.to ?? 0) : from, to];
}

const withAsked = (day: StoredDay, asked: AskedHours): StoredDay => ({
  ...day,
  content: { ...day.content, asked: { ...day.content.asked, ...asked } },
});

/** Whether something stands in the way of free hours. Lunch is had before or after them. */
const isIn = ([from, to]: Readonly<Window>, entry: DayEntry): boolean =>
  entry.from !== null && entry.from < to && entry.to! > from;

/**
 * The day with the hours that were asked for. What stands in their way finds another hour on the same day, or goes
 * where there is none: of several visits the one that would be missed the least.
 */
function keeping(work: Work, at: number, taken: Readonly<Window>[], asked: AskedHours): Outcome {
  const { plan } = work;
  const before = plan.days[at];
  const day = withAsked(before, asked);
  let entries = entriesOf(before);
  // Who sleeps in sets out of town later, and has less time for all else.
  const out = entries.find((one) => isDayTrip(one) && taken.some((free) => isIn(free, one)));
  const begins = new Map(out && asked.begins ? [[out, [asked.begins, Infinity] as const]] : []);
  const inWay = (one: DayEntry) => !!out || taken.some((free) => isIn(free, one));
  const mayGo = entries.filter((one) => inWay(one) && !isPast(before, one, work.telling));
  const going = [
    ...mayGo.filter(isVisit).sort(byWorth),
    // Who has the evening to themselves has dinner as they like.
    ...mayGo.filter((one) => one.meal && !one.stop?.booking),
  ];
  for (;;) {
    const line = entries.filter((one) => isVisit(one) && one.from !== null);
    const now =
      arrange(work, day, entries, { line, begins }) ?? arrange(work, day, entries, { begins });
    if (now) return { plan: withDay(plan, at, now) };
    const next = going.shift();
    if (!next) break;
    entries = entries.filter((one) => one !== next);
  }
  const [from, to] = taken[0];
  return refuse(work, 'no_room_then', { day: at + 1, time: clockOf(from || to) });
}

/** So many minutes between two hours in which the fewest things stand. */
function easiest(entries: DayEntry[], [first, last]: Window, minutes: number): Window {
  const begins = [first, ...entries.flatMap(({ to }) => (to && to > first ? to : []))];
  const windows = begins
    .filter((from) => from + minutes <= Math.min(last, 1380))
    .map((from): Window => [from, from + minutes]);
  const inWay = (window: Window) => entries.filter((one) => isIn(window, one)).length;
  return windows.sort((one, other) => inWay(one) - inWay(other))[0] ?? [first, first + minutes];
}

type Free = Extract<Order, { do: 'free' }>;

/** The hours of a day that are to be free; null when what they come after isn't there. */
function hoursFor({ part, from, to, minutes, after }: Free, day: StoredDay, { telling }: Work) {
  const since = after ? foundOn({ days: [day] }, after, null).at(-1)?.entry.to : from;
  if (after && !since) return null;
  const usual = part ?? (minutes && !after ? 'afternoon' : undefined);
  const [first, last] = usual ? partOf(usual, day) : WHOLE;
  const within: Window = [since ?? first, to ?? last];
  if (!minutes) return within;
  const soonest = Math.max(within[0], limitsOf(day, telling).isThere);
  return easiest(entriesOf(day), [soonest, within[1]], minutes);
}

/** A part of a day, or some hours, without plans. */
export function free(order: Free, work: Work): Outcome {
  const { days, after } = order;
  const on = days ?? (after ? foundOn(work.plan, after, null).map(({ at }) => at) : []);
  if (!on.length) return refuse(work, after ? 'which_stop' : 'which_day');
  return onEach(work, daysOf(work, [...new Set(on)]), (next, at) => {
    const day = next.plan.days[at];
    const window = hoursFor(order, day, next);
    if (!window) return refuse(next, 'which_stop');
    const entries = entriesOf(day);
    const inWay = entries.filter((one) => isIn(window, one));
    const ahead = inWay.filter((one) => !isPast(day, one, next.telling));
    if (!ahead.length) {
      const [over] = inWay;
      if (over) return refuse(next, 'place_behind', { place: nameOf(over, next) });
      const [from, to] = window;
      if (!from && to > 1440) return refuse(next, 'nothing_changed');
      const told = { day: at + 1, from: clockOf(from), to: clockOf(Math.min(to, 1440)) };
      return refuse(next, 'free_already', told);
    }
    if (window[0] === WHOLE[0] && window[1] === WHOLE[1]) {
      const left = entries.filter(
        (one) => !ahead.includes(one) && (one.from !== null || !one.stop),
      );
      const empty = withEntries(day, left, next.telling);
      return { plan: withDay(next.plan, at, withAsked(empty, { isFull: true })) };
    }
    const known = day.content.asked?.free ?? [];
    return keeping(next, at, [window], { free: [...known, window] });
  });
}

/** When a day begins or is over. */
export function day(order: Extract<Order, { do: 'day' }>, work: Work): Outcome {
  return onEach(work, daysOf(work, order.days), (next, at) => {
    const today = next.plan.days[at];
    const entries = entriesOf(today).filter(
      (one) => one.from !== null && !isPast(today, one, next.telling),
    );
    if (!entries.length) return refuse(work, 'nothing_changed');
    const began = Math.min(...entries.map(({ from }) => from!));
    const over = Math.max(...entries.map(({ to }) => to!));
    const { by, edge } = order;
    const begins = order.begins ?? (by === undefined || edge ? undefined : began + by);
    const ends = order.ends ?? (by === undefined || !edge ? undefined : over + by);
    if (begins !== undefined && begins < began) return earlier(next, at, begins);
    const isFed = ends !== undefined && eatsAfter(today, ends);
    const taken: Readonly<Window>[] = [
      ...(begins === undefined ? [] : [[0, begins] as const]),
      ...(ends === undefined ? [] : [[ends, 2880] as const]),
    ];
    const isSo = !entries.some(
      (one) => !(isFed && one.meal) && taken.some((each) => isIn(each, one)),
    );
    if (isSo && begins === undefined) return refuse(work, 'nothing_changed');
    return keeping(next, at, taken, {
      ...(begins !== undefined && { begins }),
      ...(ends !== undefined && { ends }),
    });
  });
}

/** The first visit that is open by then, at that hour; all else stays. */
function earlier(work: Work, at: number, begins: number): Outcome {
  const { plan, telling } = work;
  const day = withAsked(plan.days[at], { begins });
  const entries = entriesOf(day);
  const { isThere } = limitsOf(day, telling);
  if (isThere > begins)
    return refuse(work, 'not_there_yet', { day: at + 1, time: clockOf(isThere) });
  for (const first of entries.filter((one) => isVisit(one) && one.from !== null)) {
    const now = arrange(work, day, entries, { begins: new Map([[first, [begins, begins]]]) });
    if (now) return { plan: withDay(plan, at, now) };
  }
  return refuse(work, 'nothing_fits');
}
