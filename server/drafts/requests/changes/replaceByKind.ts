import { capitalsOf } from '../../../planner/reading/capitals';
import { isKnownWord } from '../../../planner/words/lexicon';
import { entriesOf, rowOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { addPlace } from '../hours/addPlace';
import { isBehind } from '../hours/behind';
import { calledOn } from '../words/calledOn';
import { asks, isChangeWord, patternsOf } from '../words/changeWords';
import { namesEastern } from '../words/easternNames';
import { placesNamed } from '../words/findNamed';
import { halvesOf, prefers } from '../words/halves';
import { mealNamed, withTableFor } from '../hours/mealTables';
import { callWords, kindWordsOf, isNightly, sightOf, sightsMeant } from '../words/sightsMeant';
import { isStill } from '../words/wholeTrip';
import { todayIn, daysAt, type Change, type Outcome, type Standing, type Task } from '../plan';
import { dayNamed } from '../words/daysNamed';
import { namesAny } from '../words/namesAny';
import { asksToReplace } from '../words/replaced';
import { saysMore } from '../words/saysMore';
import { nothingMore, withSight } from '../../doing/moreOf';
import { movePlace, withoutStop } from '../../doing/movePlace';

/** An entry of a day, and that day from 0. */
interface Old {
  entry: DayEntry;
  at: number;
}

const isRestaurant = ({ stop }: DayEntry) => !!stop && knownPlace(stop)?.type === 'restaurant';

/** What shall make room: a place by its name, the table of a meal, or the only one of its kind. */
function findOld(task: Task, half: string): Old | null {
  const entriesOn = (days: number[]): Old[] =>
    days
      .flatMap((at) => entriesOf(task.plan.days[at]!).map((entry) => ({ entry, at })))
      .filter(({ entry }) => !entry.stop?.booking);
  const { inPlan, others } = placesNamed({ ...task, text: half, plain: half });
  if (inPlan.length || others.length) {
    const rows = inPlan.map(({ stop }) => rowOf(stop));
    // Its name tells more than a day that it isn't on.
    const named = entriesOn(daysAt({ ...task, at: null })).filter(
      ({ entry }) => entry.stop && rows.includes(rowOf(entry.stop)),
    );
    return inPlan.length === 1 ? (named[0] ?? null) : null;
  }
  const isMeant = sightsMeant(half);
  // "저녁" is dinner, but "저녁에 공원" a park in the evening.
  const meal = isMeant && !asks(half, 'food') ? null : mealNamed(half);
  if (task.hasRoom && !meal) return null;
  const isOld = ({ entry }: Old) => {
    const sight = sightOf(entry);
    if (meal) return entry.meal === meal;
    if (asks(half, 'food')) return isRestaurant(entry);
    const isCalled =
      !!sight && callWords.some((word) => kindWordsOf(sight).includes(word) && asks(half, word));
    return isCalled || (!!sight && !!isMeant?.(sight));
  };
  const all = entriesOn(daysAt(task)).filter(isOld);
  const ofToday = all.filter(
    ({ entry, at }) => at === todayIn(task.plan, task.telling) && !entry.meal,
  );
  const found = ofToday.length === 1 ? ofToday : all;
  // Of two on a day it is the last, as the table for the evening.
  const isOneDay = found.every(({ at }) => at === found[0]!.at);
  return isOneDay ? (found.at(-1) ?? null) : null;
}

const isTableAsked = (plain: string) => asks(plain, 'food') || mealNamed(plain) !== null;

/** "The zorblat museum", but not "the nearest museum" */
const thisOne =
  /^ ?(?:the|les?|la|el|las?|los|das|den|die|dem) (?!\p{L}+(?:est|sten?) |plus |meilleure? |mejor |mas )/u;

/** "Zorblat" in "the Zorblat Museum": what is written as a name, and means nothing to us. */
export function namesStrange(
  { text }: Task,
  half: string,
  isName = capitalsOf(text.replace(/^\P{L}*\p{L}+/u, '')),
): boolean {
  const words = half.match(/\p{L}{3,}/gu) ?? [];
  return (
    namesEastern(half) ||
    words.some((word) => isName(word) && !isKnownWord(word) && !isChangeWord(word))
  );
}

/** "The zorblat museum" isn't any museum, however it is written. */
export const namesOne = (task: Task, half: string) =>
  namesStrange(task, half, thisOne.test(half) ? () => true : undefined);

function isAsked(task: Task, next: string): boolean {
  const { plain } = task;
  // "We'll see it another day" asks for nothing else.
  if (asks(plain, 'notInstead') && !asks(plain, 'instead', 'insteadOf')) return false;
  if (asksToReplace(task) || asks(plain, 'change', 'instead', 'insteadOf') || prefers(plain))
    return true;
  const isTable = isTableAsked(plain);
  return (
    (asks(next, 'other', 'something') && asks(plain, 'remove')) ||
    (isTable && asks(plain, 'other', 'swap'))
  );
}

/** "The castle" that is on the plan already, on whatever day. */
function ownCalled(task: Task, half: string): Standing | null {
  const found = daysAt({ ...task, at: null }).flatMap((at) =>
    calledOn({ ...task, text: half, plain: half }, at).flatMap(({ entry: { stop } }) =>
      stop ? [{ stop, at }] : [],
    ),
  );
  return found.length === 1 ? found[0]! : null;
}

/** What can't be found makes no room, and nothing is added beside it. */
function askBack({ plain, at, words, hasRoom }: Task, half: string, next: string): Outcome | null {
  const isKind = !!next && !!sightsMeant(next) && asks(plain, 'replace', 'insteadOf');
  if (hasRoom || asks(plain, 'more') || !half.trim()) return null;
  if (at === null && (isTableAsked(half) || (isKind && sightsMeant(half))))
    return { refused: words.say('which_day', {}) };
  return isKind && !sightsMeant(half) ? { refused: words.say('unknown_stop', {}) } : null;
}

/** "A garden instead of the museum", "another restaurant for dinner": it takes the place of the old one. */
export const replaceByKind: Change = (task) => {
  const { plain, plan, words } = task;
  const { old: half, next } = halvesOf(plain);
  if (!isAsked(task, next)) return null;
  // "…and see the tower instead" is what comes.
  if (task.hasRoom && !isStill(placesNamed(task))) return null;
  const old = findOld(task, half) ?? (asks(half, 'other') ? findOld(task, plain) : null);
  if (!old) return isStill(placesNamed(task)) ? askBack(task, half, next) : null;
  const { inPlan, others } = placesNamed({ ...task, text: next, plain: next });
  const { entry, at } = old;
  // "Change the museum to day 4" moves it.
  const day = dayNamed(plain, plan.days.length);
  if (!next && day !== null && day - 1 !== at) return null;
  const isOther = inPlan.some(({ stop }) => stop.stop_key !== entry.stop?.stop_key);
  const [found, more] = others;
  // "Skip the castle and do the zoo instead"
  if (found && !more && !inPlan.length && entry.stop && asks(half, 'remove')) {
    const days = withoutStop(plan, { stop: entry.stop, at }, task);
    return addPlace({ ...task, at, plan: { ...plan, days } }, found);
  }
  if ((isOther && inPlan.length > 1) || found) return null;
  const own = isOther ? inPlan[0]! : ownCalled(task, next);
  if (own && isBehind(own, plan, task.telling)) return null;
  if (!isOther && namesOne(task, next)) return { refused: words.say('unknown_stop', {}) };

  // "Not the museum" wants nothing else.
  const wanted = next.replace(new RegExp(patternsOf('change', 'swap', 'replace'), 'gu'), ' ');
  const isAny = (!saysMore(wanted) && !asks(plain, 'remove')) || asks(plain, 'other', 'something');
  const isMeal = !!entry.meal;
  const isTable = isTableAsked(next);
  const before = plan.days[at]!;
  const gone = [...(plan.gone ?? []), entry.stop?.stop_key ?? ''];
  const isWanted = sightsMeant(next);
  if (isMeal && (isTable || (isAny && !isWanted))) {
    const fed = withTableFor({ ...task, plan: { ...plan, gone } }, before, entry);
    return fed
      ? { plan: { ...plan, days: plan.days.with(at, fed) } }
      : { refused: words.say('nothing_fits', {}) };
  }
  // "A market instead of an evening stroll" costs nobody their dinner.
  if (
    !entry.stop ||
    !(isWanted ?? (isAny || (isOther && asks(plain, 'remove')))) ||
    (isMeal && mealNamed(half))
  )
    return null;
  const days = withoutStop(plan, { stop: entry.stop, at }, task);
  const now = { ...task, at, plan: { ...plan, days, gone } };
  const isFitting = isWanted ?? (() => true);
  const changed =
    own && (isOther || thisOne.test(next))
      ? null
      : withSight(now, days[at]!, isFitting, { isNight: isNightly(next), hasRoom: true });
  // "A park" is none that one has already.
  if (!changed && own && !namesAny(next))
    return own.at === at ? { plan: now.plan } : movePlace(now, own, at);
  return changed
    ? { plan: { ...plan, days: days.with(at, changed) } }
    : { refused: words.say(nothingMore(now, isFitting), {}) };
};
