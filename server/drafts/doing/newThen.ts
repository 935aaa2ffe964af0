import type { Meal } from '../../planner/days/dayTask.types';
import type { Window } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import type { FoundPlace } from '../../planner/reading/ownPlan/ownPlan.types';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { entryFor } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { addPlace } from '../hours/addPlace';
import { mealOf } from '../hours/mealOf';
import { withEntryAt } from '../hours/atHour';
import { noticed } from '../hours/noticed';
import { noRoom, whyNot } from '../hours/whyNot';
import { inTurn, type Wish } from '../hours/wishedOrder';
import { awayFrom, cityOfDay, daysAt, newStop, type Outcome, type Work } from '../plan';
import { WAY, type Side } from './beside';
import { hours, withEntryBetween } from './inPart';
import { withOtherTable } from './otherHour';
import { firstThing } from './putFirst';

const EVENING = 1080;
/** So soon after dinner one is there. */
const STROLL = 60;

/** Who goes in the morning goes first, if others are only so many minutes later for that. */
const [AT_ONCE, SOON] = [15, 90];

/** So long before dinner at the most, which may be late for that. */
const [CLOSE, NIGHT] = [90, 1290];

/** At an hour, between two, or beside a meal. */
export type Then = number | Readonly<Window> | { side: Side; meal: Meal };

/** Between which hours of a day something begins; null where it has no such meal. */
function hoursOn(day: StoredDay, entry: DayEntry, then: Exclude<Then, number>) {
  if (!('meal' in then)) return then;
  const eaten = entriesOf(day).find((one) => mealOf(one) === then.meal);
  if (!eaten) return null;
  return then.side === 'after'
    ? ([eaten.to!, Math.max(EVENING, eaten.to! + STROLL)] as const)
    : ([0, eaten.from! - (entry.to! - entry.from!)] as const);
}

/**
 * The day with something that is new to it straight at its time, so that all else moves once at most. It stays
 * there, whatever is asked for next.
 */
export function withNewThen(
  task: Work,
  day: StoredDay,
  entry: DayEntry,
  then: Then,
): StoredDay | null {
  if (typeof then === 'number') {
    const put = (one: StoredDay) => withEntryAt(task, one, entry, then);
    return put(day) ?? withOtherTable(task, day, put);
  }
  const begins = hoursOn(day, entry, then);
  const others = entriesOf(day);
  const between = (window: Readonly<Window>, order?: Wish) =>
    withEntryBetween(task, day, others, entry, window, order);
  const eaten = 'meal' in then ? others.find((one) => mealOf(one) === then.meal) : null;
  // In the morning, too, one is before dinner, and nobody calls it that; nor is all of an afternoon after lunch.
  if (begins && eaten && mealOf(eaten) === 'dinner' && begins[0] < eaten.from!) {
    const late = begins[1] - CLOSE;
    const straight = between([begins[1] - WAY, begins[1]]);
    if (straight && !noticed(others, entriesOf(straight))) return straight;
    const justBefore = between([late, NIGHT], inTurn(entry, eaten, true));
    return justBefore ?? between([late, begins[1]]) ?? between(begins);
  }
  if (begins && eaten && mealOf(eaten) === 'lunch' && begins[0] >= eaten.to!)
    return between([begins[0], begins[0] + WAY]) ?? between(begins);
  if (then !== hours.forenoon) return begins && between(begins);
  const [first] = firstThing(day, entry, task.telling);
  const [early, some] = [between([first, first + AT_ONCE]), between(then)];
  const isSoon = (one: StoredDay) =>
    !some || noticed(others, entriesOf(one)) <= noticed(others, entriesOf(some)) + SOON;
  return early && isSoon(early) ? early : some;
}

/** What is new, in a part of the day or beside a meal: on the day that is named, or where it is nearest. */
export const newThen =
  (found: FoundPlace, then: Then) =>
  (task: Work): Outcome | null => {
    const { plan, at } = task;
    const city = cityOf(found.place.id);
    const added = city && newStop(found, city, task.newRow());
    const entry = added && entryFor(added);
    if (!entry || !/^(?:sight|area)$/.test(found.type)) return null;
    const days = daysAt(task).filter((index) => cityOfDay(plan.days[index]!) === city);
    if (!days.length) return addPlace(task, found);
    let refusal: Outcome = noRoom(task, found.place.name, at);
    for (const index of days.sort(
      (one, other) =>
        awayFrom(plan.days[one]!, found.place) - awayFrom(plan.days[other]!, found.place),
    )) {
      const day = plan.days[index]!;
      const filled = withNewThen(task, day, entry, then);
      if (filled) return { plan: { ...plan, days: plan.days.with(index, filled) } };
      const hours = typeof then === 'number' ? then : hoursOn(day, entry, then);
      if (hours) refusal = whyNot(task, entry, index, hours);
    }
    return refusal;
  };
