/*
 * Compares the plan before and after a change with the wording of the request, and finds the first
 * piece of it that had no effect. partUnused runs the checks in a fixed order: hours, then spans,
 * days, meals and parts of the day, then replacements, kinds of sights and single places. The
 * helpers answer true both where a wish is met and where it doesn't concern them, so a false
 * always means something is left undone. The piece found is returned as text for the reply.
 */
import type { TripStop } from '../../../../src/records/trip';
import { plainText } from '../../../planner/words/plainText';
import type { Checked } from './asAsked';
import { mealOf } from '../hours/arrange';
import { asks, type ChangeWord } from '../words/changeWords';
import { besidesNames, partsMissed, placesNamed } from '../words/findNamed';
import { clocksSaid } from '../words/hourAsked';
import { hourParts } from '../words/hourParts';
import { dayUnused, edges, isHourUsed, isMealThen, isSpanUsed } from './hoursUsed';
import { isOfKind } from './lost';
import { mealNamed } from '../hours/mealTables';
import { isSunset } from '../changes/partOfDay';
import { callWords } from '../words/sightsMeant';
import { isStill } from '../words/wholeTrip';
import {
  areUnmoved,
  entriesOf,
  isUnmoved,
  rowOf,
  type DayEntry,
} from '../../../trips/hours/dayEntries';
import { isInPlan, visitsOf, type Plan, type Standing } from '../plan';

/** What names a place only to tell where, when or what else. */
const beside = [
  'near',
  'before',
  'after',
  'except',
  'keep',
  'insteadOf',
] as const satisfies ChangeWord[];

/** Whether anything has left its day or its hour, as what is replaced does. */
const hasLeft = ({ task, after, changed }: Checked): boolean =>
  changed.some((at) => {
    // Rows are compared day by day, so a stop that went to another day counts as gone from this
    // one.
    const kept = entriesOf(after.days[at]!).map(({ stop }) => stop && rowOf(stop));
    return entriesOf(task.plan.days[at]!).some(({ stop }) => stop && !kept.includes(rowOf(stop)));
  }) || clocksSaid(task.plain).length > 0;

const stands = ({ days }: Plan, stop: TripStop) =>
  days.some((day) => visitsOf(day).some((one) => rowOf(one) === rowOf(stop)));

/** Whether a stop that is named has gone, or has another day or hour. */
function isTouched({ task, after }: Checked, { stop, at }: Standing): boolean {
  // Gives undefined once the row is no longer on that day, which differs from any hour and from
  // the null of a stop without one. A removed stop therefore counts as touched too.
  const hour = ({ days }: Plan) =>
    entriesOf(days[at]!).find((entry) => entry.stop && rowOf(entry.stop) === rowOf(stop))?.from;
  return hour(task.plan) !== hour(after);
}

/** Whether any stop of the kind that a part names has come, gone or moved: "take the market out". */
function isKindServed({ task, after, changed, isOpen }: Checked, text: string): boolean {
  const plain = plainText(text);
  // With these words a kind of sight may be named without having to change itself, so the part
  // passes.
  const isTold = asks(plain, ...beside, ...edges, 'state', 'swap');
  if (isOpen || isTold || !asks(plain, ...callWords)) return true;
  const called = placesNamed({ ...task, text, plain });
  // Whether it is a removal is read from the words outside the names of places.
  const isToGo = asks(besidesNames(plain, called.inPlan), 'remove');
  // Places named outright have to be gone after a removal. For other requests they pass here, and
  // partUnused looks at them one by one further down.
  if (!isStill(called)) return !isToGo || called.inPlan.every(({ stop }) => !stands(after, stop));
  const told = ({ days }: Plan) => changed.flatMap((at) => entriesOf(days[at]!));
  const [old, now] = [told(task.plan), told(after)];
  const touched = [
    ...old.filter((one) => !now.some((other) => isUnmoved(one, other))),
    ...now.filter((one) => !old.some((other) => isUnmoved(one, other))),
  ];
  // A stop that has merely moved doesn't serve a removal. If "take the market out" only shifts the
  // market from 10 to 11, it is touched but still stands, so the part is unserved.
  const isMeant = ({ stop }: DayEntry) =>
    !!stop && isOfKind(stop, plain) && !(isToGo && stands(after, stop));
  return touched.some(isMeant);
}

/** "Dinner in the old town" is more than a walk there: that meal has to change. */
function isMealServed({ task, plain, after, changed, places, isOpen }: Checked): boolean {
  const meal = mealNamed(plain);
  // Without a place that is new to the plan there is nothing the meal would have to move to.
  if (!meal || isOpen || !places.others.length || asks(plain, ...beside, 'remove')) return true;
  const eaten = ({ days }: Plan, at: number) =>
    entriesOf(days[at]!).filter((entry) => mealOf(entry) === meal);
  return changed.some((at) => !areUnmoved(eaten(task.plan, at), eaten(after, at)));
}

/** "The fountain in the evening" isn't served by four in the afternoon. */
function isPartUsed({ plain, after, places }: Checked): boolean {
  const [part, other] = (['forenoon', 'afternoon', 'evening'] as const).filter((one) =>
    asks(plain, one),
  );
  const keys = [
    ...places.inPlan.map(({ stop }) => stop.stop_key),
    ...places.others.map(({ place }) => `d:${place.id}`),
  ];
  // Only one part of the day and one place can be matched with each other; a clock time is checked
  // by isHourUsed instead.
  if (!part || other || keys.length !== 1 || clocksSaid(plain).length) return true;
  const isOther = mealNamed(plain) || isSunset(plain);
  if (isOther || asks(plain, 'lateAfternoon', 'remove', 'replace', 'cleared', 'except', 'keep'))
    return true;
  const entry = after.days.flatMap(entriesOf).find(({ stop }) => stop?.stop_key === keys[0]);
  // Minutes from midnight, with the end left out: 16:00 is 960 and so afternoon, while 18:00 is
  // 1080 and already evening. The evening runs to 2880 to take in hours after midnight.
  const [from, to] = { forenoon: [0, 720], afternoon: [720, 1080], evening: [1080, 2880] }[part];
  return !entry || entry.from === null || (entry.from >= from! && entry.from < to!);
}

/** A part of a request that nothing came of, as it was written; null when all of it is done. */
export function partUnused(checked: Checked): string | null {
  const { task, plain, after, places } = checked;
  const parts = hourParts(task.text);
  // Clocks come first because they can be traced to the part that says them, while the next checks
  // can only give back the whole text.
  const hour = clocksSaid(plain).find(({ at }) => !isHourUsed(checked, at));
  if (hour) {
    const isIts = (part: string) => clocksSaid(plainText(part)).some(({ at }) => at === hour.at);
    return (parts.find(isIts) ?? task.text).trim();
  }
  if (
    !isSpanUsed(checked) ||
    dayUnused(checked) !== null ||
    !isMealServed(checked) ||
    !isPartUsed(checked)
  )
    return task.text;
  if (
    !task.hasRoom &&
    asks(plain, 'replace', 'insteadOf') &&
    !asks(plain, 'swap') &&
    !hasLeft(checked)
  )
    return task.text;
  const unserved = parts.find((part) => !isKindServed(checked, part));
  if (unserved) return unserved.trim();
  const meal = parts.find((part) => !isMealThen(checked, plainText(part)));
  if (meal) return meal.trim();
  // A place named in a request to add something must not be pushed out by what was added.
  const isWanted = asks(plain, 'add', 'instead') && !asks(plain, 'remove', 'replace', 'swap');
  const gone = places.inPlan.find(({ stop }) => isWanted && !stands(after, stop));
  if (gone) return gone.stop.name ?? '';
  // Beside such words a place may only tell where or when, so it needn't be touched or be in the
  // plan.
  if (!asks(plain, ...beside)) {
    const untouched = places.inPlan.find((one) => !isTouched(checked, one));
    if (untouched) return untouched.stop.name ?? '';
    const missing = places.others.find(({ place }) => !isInPlan(after, place.id));
    if (missing) return missing.place.name;
  }
  return partsMissed(task)[0]?.trim() ?? null;
}
