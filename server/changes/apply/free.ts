import { clockOf, type Window } from '../../planner/guide/openHours';
import type { AskedHours } from '../../planner/days/entry.types';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import type { Order, Part } from '../order';
import { arrange, limitsOf } from './arrange';
import { byWorth, isDayTrip, isVisit, tables, withEntries } from './entries';
import { daysOf, onEach, refuse, withDay, type Outcome, type Work } from './work';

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
function keeping(
  work: Work,
  at: number,
  taken: Readonly<Window>[],
  asked: AskedHours,
  /** Whether the day may have another order for that. */
  mayTurn = true,
): Outcome {
  const { plan } = work;
  const before = plan.days[at]!;
  const day = withAsked(before, asked);
  let entries = entriesOf(before);
  // Who sleeps in sets out of town later, and has less time for all else.
  const out = entries.find((one) => isDayTrip(one) && taken.some((free) => isIn(free, one)));
  const begins = new Map(out && asked.begins ? [[out, [asked.begins, Infinity] as const]] : []);
  const inWay = (one: DayEntry) => !!out || taken.some((free) => isIn(free, one));
  const going = [
    ...entries.filter((one) => isVisit(one) && inWay(one)).sort(byWorth),
    // Who has the evening to themselves has dinner as they like.
    ...entries.filter((one) => one.meal && !one.stop?.booking && inWay(one)),
  ];
  for (;;) {
    const line = entries.filter((one) => isVisit(one) && one.from !== null);
    const now =
      arrange(work, day, entries, { line, begins }) ??
      (mayTurn && arrange(work, day, entries, { begins }));
    if (now) return { plan: withDay(plan, at, now) };
    const next = going.shift();
    if (!next) break;
    entries = entries.filter((one) => one !== next);
  }
  const first = taken[0]!;
  return refuse(work, 'no_room_then', { day: at + 1, time: clockOf(Math.max(first[0], 0)) });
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

/** A part of a day, or some hours, without plans. */
export function free(
  { part, from, to, days, minutes }: Extract<Order, { do: 'free' }>,
  work: Work,
): Outcome {
  if (!days) return refuse(work, 'which_day');
  return onEach(work, daysOf(work, days), (next, at) => {
    const day = next.plan.days[at]!;
    const usual = part ? partOf(part, day) : [0, 2880];
    const all = entriesOf(day);
    const within: Window = [from ?? usual[0]!, to ?? usual[1]!];
    const window = minutes
      ? easiest(all, part ? within : partOf('afternoon', day), minutes)
      : within;
    const known = day.content.asked?.free ?? [];
    if (!all.some((one) => isIn(window, one))) {
      const told = {
        day: at + 1,
        from: clockOf(window[0]),
        to: clockOf(Math.min(window[1], 1440)),
      };
      return refuse(work, 'free_already', told);
    }
    if (!part && !minutes && from === undefined && to === undefined) {
      const left = all.filter((one) => one.from === null && !one.stop);
      const empty = withEntries(day, left, next.telling);
      return { plan: withDay(next.plan, at, withAsked(empty, { isFull: true })) };
    }
    return keeping(next, at, [window], { free: [...known, window] }, false);
  });
}

/** When a day begins or is over. */
export function day(order: Extract<Order, { do: 'day' }>, work: Work): Outcome {
  return onEach(work, daysOf(work, order.days), (next, at) => {
    const entries = entriesOf(next.plan.days[at]!).filter(({ from }) => from !== null);
    if (!entries.length) return refuse(work, 'nothing_changed');
    const began = Math.min(...entries.map(({ from }) => from!));
    const over = Math.max(...entries.map(({ to }) => to!));
    const { by, edge } = order;
    const begins = order.begins ?? (by === undefined || edge ? undefined : began + by);
    const ends = order.ends ?? (by === undefined || !edge ? undefined : over + by);
    if (begins !== undefined && begins < began) return earlier(next, at, begins);
    const isFed = ends !== undefined && ends <= tables.dinner[0];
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
  const day = withAsked(plan.days[at]!, { begins });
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
