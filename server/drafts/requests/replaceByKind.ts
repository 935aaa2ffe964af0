import { mealIn } from '../../planner/days/mealTexts';
import { capitalsOf } from '../../planner/reading/capitals';
import { isKnownWord, withoutKnownWords } from '../../planner/words/lexicon';
import { looksNamed } from '../../../src/sentences/looksNamed';
import type { DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import { rowOf } from '../draftDays';
import { entriesOf } from '../writeDay';
import { askedAt, asks, isChangeWord } from './changeWords';
import { placesNamed } from './findNamed';
import { halvesOf, prefers } from './halves';
import { mealNamed, withTableFor } from './mealTables';
import { isNightly, kindWords, nothingMore, sightOf, sightsMeant, withSight } from './moreOf';
import { withoutStop } from './namedPlaces';
import { isStill } from './wholeTrip';
import { daysAt, type Change, type Outcome, type Task } from './plan';
import { dayNamed } from './readRequests';
import { asksToReplace } from './replaced';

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
    if (meal) return mealIn(entry.html) === meal;
    if (asks(half, 'food')) return isRestaurant(entry);
    return !!sight && !!isMeant?.(sight);
  };
  const found = entriesOn(daysAt(task)).filter(isOld);
  // Of two on a day it is the last, as the table for the evening.
  const isOneDay = found.every(({ at }) => at === found[0]!.at);
  return isOneDay ? (found.at(-1) ?? null) : null;
}

const isTableAsked = (plain: string) => asks(plain, 'food') || mealNamed(plain) !== null;

/** What stands around a kind of place in languages that write no capitals. */
const joinedName = /(?:[\p{Script=Han}ァ-ヴー・]{2,}|\p{Script=Hangul}{2,}) ?$/u;
const arabicName = /^ ?\p{Script=Arabic}{5,}/u;
/** "一座", "조용한", "مشهور", "تاريخي" */
const toldOfAny = /[个個座家间間所]$|[한은는운]$|^م|ي$/;

/** "古尔本基安博物馆", "متحف غولبنكيان": a name is joined to its kind, and "安静的博物馆" is any. */
function namesEastern(half: string): boolean {
  const kind = Math.max(...kindWords.map((word) => askedAt(half, word)));
  if (kind < 0) return false;
  const after = half.slice(kind).replace(/^\p{L}+/u, '');
  // "把城堡和…", "성이랑 …": a name begins behind what joins it to the sentence.
  const before = half.slice(0, kind).replace(/^.*(?:[把将和跟与]|(?:랑|하고|과|와) )/u, '');
  const found = joinedName.exec(before) ?? arabicName.exec(after);
  const name = withoutKnownWords(found?.[0] ?? '').trim();
  const isKnown = isKnownWord(name) || isKnownWord(name.replace(/^ال/, '')) || asks(name, 'other');
  return name.length > 1 && !isKnown && !toldOfAny.test(name) && looksNamed(name);
}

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
const namesOne = (task: Task, half: string) =>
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
  const old = findOld(task, half) ?? (asks(half, 'other') ? findOld(task, plain) : null);
  if (!old) return isStill(placesNamed(task)) ? askBack(task, half, next) : null;
  const { inPlan, others } = placesNamed({ ...task, text: next, plain: next });
  const { entry, at } = old;
  // "Change the museum to day 4" moves it.
  const day = dayNamed(plain, plan.days.length);
  if (!next && day !== null && day - 1 !== at) return null;
  const isOther = inPlan.some(({ stop }) => stop.stop_key !== entry.stop?.stop_key);
  if (isOther || others.length) return null;
  if (namesOne(task, next)) return { refused: words.say('unknown_stop', {}) };

  // "Not the museum" wants nothing else.
  const isAny = (!next && !asks(plain, 'remove')) || asks(plain, 'other', 'something');
  const isMeal = mealIn(entry.html) !== null;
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
  if (!entry.stop || !(isWanted ?? isAny) || (isMeal && mealNamed(half))) return null;
  const days = withoutStop(plan, { stop: entry.stop, at }, task);
  const now = { ...task, at, plan: { ...plan, days, gone } };
  const isFitting = isWanted ?? (() => true);
  const changed = withSight(now, days[at]!, isFitting, isNightly(next), true);
  return changed
    ? { plan: { ...plan, days: days.with(at, changed) } }
    : { refused: words.say(nothingMore(now, isFitting), {}) };
};
