/*
 * Moves one stop to the forenoon, afternoon or evening. The text must name exactly one part of the
 * day and no clock time, and stopMeant must find a single stop; then inPart gets the stop with the
 * hours of that part.
 */
import { isBehind } from '../hours/behind';
import { calledOn } from '../words/calledOn';
import { asks, patternsOf } from '../words/changeWords';
import { besidesNames, placesNamed } from '../words/findNamed';
import { clocksSaid } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import { addsOne } from '../words/ordersMore';
import { namesAny } from '../words/namesAny';
import { daysAt, todayIn, type Change, type Standing, type Task } from '../plan';
import { hours, inPart } from '../../doing/inPart';

const parts = ['forenoon', 'afternoon', 'evening'] as const;
const anyPart = new RegExp(patternsOf(...parts), 'gu');
/**
 * No letter may stand before the word, but more may follow, so "sunsets" counts too.
 */
export const isSunset = (plain: string) => /(?<!\p{L})sunset/u.test(plain);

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
  // If the day in question has no such stop, the whole trip is searched.
  const all = here.length ? here : calledIn(daysAt({ ...task, at: null }));
  const today = all.filter(({ at }) => at === todayIn(task.plan, task.telling));
  // A single match today wins over those on other days. Otherwise there must be just one in the
  // whole list: two castles, neither of them today, give null.
  return [today, all].find(({ length }) => length === 1)?.[0] ?? null;
}

/** "The castle in the evening", "postpone the tower to this afternoon" */
export const partOfDay: Change = (task) => {
  const { plain, plan, telling } = task;
  const [part, other] = parts.filter((each) => asks(plain, each));
  if (!part || other || clocksSaid(plain).length) return null;
  if (asks(plain, 'replace', 'swap', 'cleared', 'keep', 'more', 'other')) return null;
  // The words for the part of day are blanked first, as one for the evening can also mean dinner.
  if (mealNamed(plain.replace(anyPart, ' '))) return null;
  const meant = stopMeant(task);
  if (!meant || asks(besidesNames(plain, [meant]), 'remove')) return null;
  const name = meant.stop.name ?? '';
  if (isBehind(meant, plan, telling))
    return { refused: task.words.say('place_behind', { place: name }) };
  // "Late afternoon" also counts as afternoon in the check above, and only here gets its own
  // hours.
  const isLate = part === 'afternoon' && asks(plain, 'lateAfternoon');
  return inPart(task, meant, hours[isLate ? 'lateAfternoon' : part], {
    isLater: asks(plain, 'later'),
    isSunset: isSunset(plain),
  });
};
