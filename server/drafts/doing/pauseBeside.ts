import { note } from '../../planner/days/stayEntries';
import { entriesOf, entryAt, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn } from '../../trips/hours/stopEntries';
import { arrange, mealOf } from '../hours/arrange';
import { withEntries } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { leastLeftOut } from '../hours/leastLeftOut';
import type { Outcome, Work } from '../plan';
import type { Side } from './beside';

/** So much a meal may be earlier or later for a rest beside it, the least first. */
const shifts = [0, 15, -15, 30, -30, 45, -45, 60, -60, 75, 90];

/** The meal of a day before which these hours are: "an hour's rest before dinner". */
export const mealBehind = (entries: DayEntry[], to: number) =>
  entries.find((one) => mealOf(one) && one.from === to);

/** So many minutes without plans straight before or after something, which itself moves as little as it can. */
export function pauseBeside(
  work: Work,
  at: number,
  entry: DayEntry,
  side: Side,
  minutes: number,
): Outcome {
  const { plan, telling, words } = work;
  const day = plan.days[at]!;
  const others = entriesOf(day).filter((one) => !isSame(one, entry));
  const isIn = (one: DayEntry) =>
    one.from !== null &&
    (side === 'after'
      ? one.from >= entry.from! && one.from < entry.to! + minutes
      : one.from < entry.from! && one.to! > entry.from! - minutes);
  if (!others.some(isIn)) return { refused: words.say('nothing_changed', {}) };

  const open = windowsOf(entry, frameIn(day.record.date, telling.month));
  const isSet = !!entry.stop?.booking || !!entry.stop?.visit?.is_written || !mealOf(entry);
  const seats = (isSet ? [0] : shifts)
    .map((by) => (by ? entryAt(entry, entry.from! + by, entry.to! + by) : entry))
    .filter((one) => open.some(([from, to]) => from <= one.from! && one.to! <= to));
  const pauseOf = ({ from, to }: DayEntry) =>
    side === 'after' ? [to!, to! + minutes] : [from! - minutes, from!];
  const inOrder = (seat: DayEntry) => {
    const [from, to] = pauseOf(seat);
    const both = { ...seat, from: Math.min(from!, seat.from!), to: Math.max(to!, seat.to!) };
    return inSameOrder(day, others, both, work)?.map((one) => (isSame(one, entry) ? seat : one));
  };
  const arranged = (seat: DayEntry, left: DayEntry[]) => {
    const [from, to] = pauseOf(seat);
    const pause = { ...note(), from: from!, to: to! };
    const wanted = [seat, pause].map((one) => ({
      entry: one,
      begins: [one.from!, one.from!] as const,
    }));
    return arrange(day, left, wanted, work)?.filter((one) => one !== pause) ?? null;
  };
  const first = <T>(ways: (() => T | null | undefined)[]) => {
    for (const way of ways) {
      const found = way();
      if (found) return found;
    }
    return null;
  };
  const entries = first([
    ...seats.map((seat) => () => inOrder(seat)),
    ...seats.map((seat) => () => arranged(seat, others)),
    ...seats.slice(0, 1).map((seat) => () => leastLeftOut(others, (left) => arranged(seat, left))),
  ]);
  return entries
    ? { plan: { ...plan, days: plan.days.with(at, withEntries(day, entries, telling)) } }
    : { refused: words.say('nothing_fits', {}) };
}
