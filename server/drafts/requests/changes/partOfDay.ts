import type { StoredDay } from '../../../trips/trips';
import { entriesOf, rowOf } from '../../../trips/hours/dayEntries';
import { arrange, setTo } from '../hours/arrange';
import { isBehind } from '../hours/behind';
import { calledOn } from '../words/calledOn';
import { asks, patternsOf } from '../words/changeWords';
import { besidesNames, placesNamed } from '../words/findNamed';
import { limitsOf, withEntries } from '../hours/fitting';
import { clocksSaid } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import { movePlace } from './namedPlaces';
import { addsOne } from '../words/ordersMore';
import { namesAny } from '../words/namesAny';
import { whyNot } from '../hours/whyNot';
import { daysAt, todayIn, type Change, type Standing, type Task } from '../plan';

/** When a visit of a part of the day begins. */
export const hours = {
  forenoon: [480, 715],
  afternoon: [780, 1045],
  evening: [1080, 1290],
  lateAfternoon: [960, 1080],
} as const;
const parts = ['forenoon', 'afternoon', 'evening'] as const;
const anyPart = new RegExp(patternsOf(...parts), 'gu');
const LATER = 60;
const EARLY_EVENING = 1020;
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
  const all = here.length ? here : calledIn(daysAt({ ...task, at: null }));
  const today = all.filter(({ at }) => at === todayIn(task.plan, task.telling));
  return [today, all].find(({ length }) => length === 1)?.[0] ?? null;
}

/** "The castle in the evening", "postpone the tower to this afternoon" */
export const partOfDay: Change = (task) => {
  const { plain, plan, telling } = task;
  const [part, other] = parts.filter((each) => asks(plain, each));
  if (!part || other || clocksSaid(plain).length) return null;
  if (asks(plain, 'replace', 'swap', 'cleared', 'keep', 'more', 'other')) return null;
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
  const entry = entriesOf(day).find(({ stop }) => stop && rowOf(stop) === rowOf(meant.stop));
  const isLate = part === 'afternoon' && asks(plain, 'lateAfternoon');
  const [start, last] = hours[isLate ? 'lateAfternoon' : part];
  if (!entry || entry.from === null) return null;
  if (entry.from >= start && entry.from <= last && !asks(plain, 'later')) return there;
  // "Postpone it to this afternoon" isn't done by an earlier hour of that.
  const first = asks(plain, 'later') ? Math.max(start, entry.from + LATER) : start;
  // Nobody is there before they have come.
  const now = limitsOf(day, telling).start;
  const others = entriesOf(day).filter(({ stop }) => stop !== entry.stop);
  const bestFrom = (begins: number, ends: number): StoredDay | null => {
    const from = Math.max(begins, now);
    const order = from <= ends && arrange(day, others, [{ entry, begins: [from, ends] }], task);
    // It stays there, whatever is asked for next.
    const kept =
      order && order.map((one) => (one.stop === entry.stop ? setTo(one, one.from!) : one));
    return kept ? withEntries(day, kept, telling) : null;
  };
  // In winter the sun sets before the evening has begun.
  const best = bestFrom(first, last) ?? (isSunset(plain) ? bestFrom(EARLY_EVENING, first) : null);
  return best
    ? { plan: { ...plan, days: there.plan.days.with(at, best) } }
    : whyNot(task, entry, at, first);
};
