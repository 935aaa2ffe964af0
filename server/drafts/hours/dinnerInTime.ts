import { tableTime } from '../../planner/days/chooseMeals';
import { windowFor } from '../../planner/guide/openHours';
import { entriesOf, entryAt, isSame, isUnmoved, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn, plainTaste } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { cityOfDay, type Work } from '../plan';
import { askedWindows } from './askedHours';
import { timed } from './dayItems';
import { withEntries } from './fitting';
import { mealOf } from './mealOf';
import { isAtSetHour } from './whatStays';

/** So long before dinner one is back, and so much later than usual it waits for something. */
const [BACK, WAITS] = [60, 45];
/** After a kitchen has opened. */
const SEATED = 30;

/** A day that something has left for which dinner was late: nobody waits for it any longer. */
export function dinnerInTime(
  before: StoredDay,
  day: StoredDay,
  { telling }: Pick<Work, 'telling'>,
  stays: (entry: DayEntry) => boolean,
): StoredDay {
  const [old, entries] = [entriesOf(before), entriesOf(day)];
  const dinner = entries.find((one) => mealOf(one) === 'dinner');
  const city = cityOfDay(day);
  const isGone = old.some((one) => one.stop && !entries.some((now) => isSame(now, one)));
  const isStill = !!dinner && old.some((one) => isUnmoved(one, dinner));
  if (!city || !isGone || !isStill || isAtSetHour(dinner) || stays(dinner)) return day;
  const last = (all: DayEntry[]) =>
    Math.max(0, ...timed(all).flatMap(({ from, to }) => (from! < dinner.from! ? to! : [])));
  const usual = tableTime('dinner', city.country_code, plainTaste)[0] + SEATED;
  const from = Math.max(usual, last(entries) + BACK);
  const hasWaited = last(old) > dinner.from! - BACK;
  if (!hasWaited || dinner.from! - from < WAITS) return day;
  const earlier = entryAt(dinner, from, from + dinner.to! - dinner.from!);
  const open = windowsOf(dinner, frameIn(day.record.date, telling.month));
  if (!windowFor(askedWindows(day)(dinner, open), earlier.from!, earlier.to!)) return day;
  const all = entries.map((one) => (one === dinner ? earlier : one));
  return withEntries(day, all, telling);
}
