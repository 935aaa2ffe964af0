import { entriesOf, isSame, isUnmoved } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange, mealOf } from './arrange';
import { withEntries } from './fitting';
import type { Work } from '../plan';

const WAY = 20;

/** The day with what stands behind a later lunch before it, where the morning would be empty for as long. */
export function withFullMorning(task: Work, old: StoredDay, day: StoredDay): StoredDay {
  const entries = entriesOf(day).filter(({ from }) => from !== null);
  const at = entries.findIndex((entry) => mealOf(entry) === 'lunch');
  const [before, lunch, next] = [entries[at - 1], entries[at], entries[at + 1]];
  if (!before || !lunch || !next?.stop || mealOf(next)) return day;
  const { booking, visit } = next.stop;
  const latest = lunch.from! - (next.to! - next.from!);
  if (booking || visit?.is_written || latest - before.to! < WAY) return day;
  // All others stay where they were before.
  const others = entriesOf(old).filter((one) => !isSame(one, next) && !isSame(one, lunch));
  const wanted = [
    { entry: next, begins: [before.to!, latest] },
    { entry: lunch, begins: [lunch.from!, lunch.from!] },
  ] as const;
  const order = arrange(old, others, [...wanted], task);
  const isStill = others.every((one) => order?.some((now) => isUnmoved(one, now)));
  return order && isStill ? withEntries(day, order, task.telling) : day;
}
