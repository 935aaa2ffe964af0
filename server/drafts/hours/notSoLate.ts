import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import type { Work } from '../plan';
import { isNightly } from './beforeDinner';
import { withEntries } from './fitting';
import { mealOf } from './mealOf';
import { gapFor } from './roomFor';
import { isSet } from './whatStays';

const [TOWARDS_EVENING, BEDTIME] = [1020, 1335];

/**
 * A changed day on which dinner is later: nobody strolls to the bridge at eleven for that, if there is time for it
 * before. What `stays` was asked for then.
 */
export function notSoLate(
  before: StoredDay,
  day: StoredDay,
  task: Pick<Work, 'telling'>,
  stays: (entry: DayEntry) => boolean,
): StoredDay {
  const entries = entriesOf(day);
  const dinner = entries.find((one) => mealOf(one) === 'dinner')?.from ?? 0;
  const isLate = (one: DayEntry) =>
    !!one.stop &&
    one.from! >= Math.max(BEDTIME, dinner) &&
    !(isNightly(one) || isSet(one) || stays(one));
  const old = entriesOf(before).find(
    (one) => one.from! < BEDTIME && entries.some((now) => isSame(now, one) && isLate(now)),
  );
  if (!old) return day;
  const others = entries.filter((one) => !isSame(one, old));
  const rest = withEntries(day, others, task.telling);
  const last = dinner - (old.to! - old.from!);
  const gap =
    gapFor(rest, old, task, [TOWARDS_EVENING, last]) ?? gapFor(rest, old, task, [0, last]);
  return gap ? withEntries(day, gap.entries, task.telling) : day;
}
