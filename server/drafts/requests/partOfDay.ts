/*
 * Moves one stop that is already in the plan to the forenoon, afternoon or evening. The request
 * must name a single part of the day and no clock time, and must point to one stop; otherwise the
 * result is null. A stop wanted on another day is moved there first, and the hour is then sought
 * on the day as that move left it. Of the starts that can be had, the one that shifts the day
 * least wins.
 */
import type { StoredDay } from '../../trips/trips';
import { rowOf } from '../draftDays';
import { entriesOf } from '../writeDay';
import { noRoom } from './addPlace';
import { withEntryAt } from './atHour';
import { isBehind } from './behind';
import { calledOn } from './calledOn';
import { asks, patternsOf } from './changeWords';
import { besidesNames, placesNamed } from './findNamed';
import { clocksSaid } from './hourAsked';
import { mealNamed } from './mealTables';
import { movePlace } from './namedPlaces';
import { addsOne, namesAny } from './ordersMore';
import { daysAt, todayIn, type Change, type Standing, type Task } from './plan';

/** When a visit of a part of the day begins. */
const hours = {
  forenoon: [480, 715],
  afternoon: [780, 1045],
  evening: [1080, 1290],
  lateAfternoon: [960, 1080],
} as const;
const parts = ['forenoon', 'afternoon', 'evening'] as const;
/**
 * The g flag is for replace, which starts afresh each time; test or exec on this shared pattern
 * would carry lastIndex over to the next request.
 */
const anyPart = new RegExp(patternsOf(...parts), 'gu');
const STEP = 15;
const LATER = 60;
const EARLY_EVENING = 1020;

/** The one stop that a request is about, by its name or as "the castle". */
function stopMeant(task: Task): Standing | null {
  const { inPlan, others } = placesNamed(task);
  if (others.length || inPlan.length > 1) return null;
  if (inPlan.length) return inPlan[0]!;
  if (namesAny(task.plain) || addsOne(task.plain)) return null;
  const calledIn = (days: number[]): Standing[] =>
    days.flatMap((at) =>
      calledOn(task, at).flatMap(({ entry: { stop } }) => (stop ? [{ stop, at }] : [])),
    );
  const here = calledIn(daysAt(task));
  const all = here.length ? here : calledIn(daysAt({ ...task, at: null }));
  const today = all.filter(({ at }) => at === todayIn(task.plan, task.telling));
  // A single match today wins even if other days have more; without one, the match must be the
  // only one of all.
  return [today, all].find(({ length }) => length === 1)?.[0] ?? null;
}

/** How much later or earlier the rest of a day is. */
function shiftOf(before: StoredDay, after: StoredDay): number {
  const old = entriesOf(before);
  return entriesOf(after).reduce((sum, { stop, from }) => {
    const same = stop && old.find((one) => one.stop && rowOf(one.stop) === rowOf(stop));
    // The moved stop counts too: from 600 to 840, with another pushed from 840 to 915, makes 240 +
    // 75 = 315. An entry that the old day lacks adds 0.
    return sum + Math.abs((from ?? 0) - (same?.from ?? from ?? 0));
  }, 0);
}

/** "The castle in the evening", "postpone the tower to this afternoon" */
export const partOfDay: Change = (task) => {
  const { plain, plan, telling } = task;
  const [part, other] = parts.filter((each) => asks(plain, each));
  if (!part || other || clocksSaid(plain).length) return null;
  if (asks(plain, 'replace', 'swap', 'cleared', 'keep', 'more', 'other')) return null;
  // The words for the part are blanked out first, so that only the rest can name a meal.
  if (mealNamed(plain.replace(anyPart, ' '))) return null;
  const meant = stopMeant(task);
  if (!meant || asks(besidesNames(plain, [meant]), 'remove')) return null;
  const name = meant.stop.name ?? '';
  if (isBehind(meant, plan, telling))
    return { refused: task.words.say('place_behind', { place: name }) };
  const at = task.at ?? meant.at;
  const there = at === meant.at ? { plan } : movePlace(task, meant, at);
  if ('refused' in there) return there;
  const day = there.plan.days[at]!;
  // Looked up by row in the day after the move, as its hour there may differ from the one before.
  const entry = entriesOf(day).find(({ stop }) => stop && rowOf(stop) === rowOf(meant.stop));
  const isLate = part === 'afternoon' && asks(plain, 'lateAfternoon');
  const [start, last] = hours[isLate ? 'lateAfternoon' : part];
  if (!entry || entry.from === null) return null;
  if (entry.from >= start && entry.from <= last && !asks(plain, 'later')) return there;
  // "Postpone it to this afternoon" isn't done by an earlier hour of that.
  const first = asks(plain, 'later') ? Math.max(start, entry.from + LATER) : start;
  const now = plan.days[at]!.record.date === telling.now?.date ? telling.now!.minutes : 0;
  // A fractional length is cut: 480 to 715 gives 16 starts, the last at 705. If begins is well
  // past ends, there are none. On a tie the earliest start stays first.
  const bestFrom = (begins: number, ends: number) =>
    Array.from({ length: (ends - begins) / STEP + 1 }, (_, index) => begins + index * STEP)
      .filter((from) => from >= now)
      .flatMap((from) => withEntryAt(task, day, entry, from) ?? [])
      .sort((one, next) => shiftOf(day, one) - shiftOf(day, next))[0];
  // Much closes before the evening has begun.
  const best =
    bestFrom(first, last) ?? (part === 'evening' ? bestFrom(EARLY_EVENING, first) : null);
  return best
    ? { plan: { ...plan, days: there.plan.days.with(at, best) } }
    : noRoom(task, name, at);
};
