import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { isNightly } from './beforeDinner';
import { timed } from './dayItems';
import { mealOf } from './mealOf';

/** Nobody minds a last visit that is over by then. */
const EVENING = 1110;
/** So much later than planned they may be over on the day on which one goes home. */
const LATER = 60;

/** When the visits of a day are over, but for what is there for the night. */
export const lastVisit = (entries: DayEntry[]): number =>
  Math.max(0, ...timed(entries).map((one) => (mealOf(one) || isNightly(one) ? 0 : one.to!)));

/** Who flies home or has no dinner there has to leave. */
export const goesHome = (day: StoredDay): boolean =>
  !!day.record.needs_departure_flight || !entriesOf(day).some((one) => mealOf(one) === 'dinner');

/** By when the visits of a day can be over if something comes to it. */
export const overInTime = (day: StoredDay, evening = EVENING): number =>
  goesHome(day) ? Math.max(0, ...timed(entriesOf(day)).map((one) => one.to!)) + LATER : evening;
