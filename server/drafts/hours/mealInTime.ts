import type { Meal } from '../../planner/days/dayTask.types';
import { tableTime } from '../../planner/days/chooseMeals';
import { windowFor } from '../../planner/guide/openHours';
import { entriesOf, entryAt, isSame, isUnmoved, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn, plainTaste } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { cityOfDay, type Work } from '../plan';
import { askedOn, askedWindows } from './askedHours';
import { timed } from './dayItems';
import { withEntries } from './fitting';
import { mealOf } from './mealOf';
import { isAtSetHour } from './whatStays';

/** So long before a meal one is there, and so much later than usual it waits for something. */
const BACK: Record<Meal, number> = { lunch: 20, dinner: 60 };
const WAITS: Record<Meal, number> = { lunch: 60, dinner: 45 };
/** After a kitchen has opened. */
const SEATED: Record<Meal, number> = { lunch: 60, dinner: 30 };

/** A day that something has left for which a meal was late: nobody waits for it any longer. */
export function mealInTime(
  meal: Meal,
  before: StoredDay,
  day: StoredDay,
  { telling }: Pick<Work, 'telling'>,
  stays: (entry: DayEntry) => boolean,
): StoredDay {
  const [old, entries] = [entriesOf(before), entriesOf(day)];
  const eaten = entries.find((one) => mealOf(one) === meal);
  const city = cityOfDay(day);
  const isGone = old.some((one) => one.stop && !entries.some((now) => isSame(now, one)));
  const isStill = !!eaten && old.some((one) => isUnmoved(one, eaten));
  if (!city || !isGone || !isStill || isAtSetHour(eaten) || stays(eaten)) return day;
  const last = (all: DayEntry[]) =>
    Math.max(0, ...timed(all).flatMap(({ from, to }) => (from! < eaten.from! ? to! : [])));
  const usual = tableTime(meal, city.country_code, plainTaste)[0] + SEATED[meal];
  // Nobody has lunch before they land.
  const from = Math.max(usual, last(entries) + BACK[meal], askedOn(day).begins ?? 0);
  const hasWaited = last(old) > eaten.from! - BACK[meal];
  if (!hasWaited || eaten.from! - from < WAITS[meal]) return day;
  const earlier = entryAt(eaten, from, from + eaten.to! - eaten.from!);
  const open = windowsOf(eaten, frameIn(day.record.date, telling.month));
  if (!windowFor(askedWindows(day)(eaten, open), earlier.from!, earlier.to!)) return day;
  const all = entries.map((one) => (one === eaten ? earlier : one));
  return withEntries(day, all, telling);
}
