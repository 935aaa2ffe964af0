import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { limitsIfAsked, limitsOf, type Limits } from './fitting';
import { noticed } from './noticed';
import type { Work } from '../plan';

/** So much less of what others do is worth a longer last day. */
const WORTH = 120;

/**
 * The entries of a day that is named, as `within` orders them: it may end later than usual where there is no room
 * otherwise, or where much more of it stays as it was.
 */
export function onNamedDay(
  day: StoredDay,
  { telling }: Pick<Work, 'telling'>,
  within: (limits: Limits) => DayEntry[] | null,
): DayEntry[] | null {
  const [usual, longer] = [limitsOf(day, telling), limitsIfAsked(day, telling)];
  const order = within(usual);
  if (longer.end <= usual.end) return order;
  const later = within(longer);
  if (!order || !later) return order ?? later;
  const [here, there] = [order, later].map((one) => noticed(entriesOf(day), one));
  return there! + WORTH < here! ? later : order;
}
