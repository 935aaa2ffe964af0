import { anyOf } from '../../../planner/words/plainText';
import { asks } from './changeWords';
import keptWords from './keptDays.json';
import { listedDays } from './listedDays';
import { numberedDays } from './numberedDays';
import type { Task } from '../plan';

export interface DaysMeant {
  /** Positions from 0; null for the whole trip. */
  named: number[] | null;
  /** Those that shall stay as they are. */
  kept: number[];
}

export interface DaysRead extends DaysMeant {
  /** The request with "day 2" for each day, and nothing of those that shall stay. */
  plain: string;
  /** The same as it was written, with "day 2" for dates alone. */
  numbered: string;
  /** Anything beside days. */
  saysMore: boolean;
}

const wordsFor = (kind: keyof typeof keptWords) => anyOf(Object.values(keptWords[kind]).flat());
/** No trip has more days, and the search for an endless list takes the square of its length. */
const listed = 'day \\d+(?: and day \\d+){0,99}';
const between = `(?: ?${wordsFor('between')}){0,3} ?`;
const withVerb = `(?:${wordsFor('with')} ?)?`;
/** "Monday is really perfect", and not "Monday is perfect for the castle" */
const praised = (days: string) => {
  const praise = `(?: ?${wordsFor('how')}){0,4} ?${wordsFor('praise')}`;
  const ending =
    '[\\p{Script=Hangul}]{0,4}|(?:です|でした|だ|な|ん)?(?:けれど|けど|が|ので|から|し|ね|よ)*|了?';
  const end = `(?= ?(?:$|[^\\p{L}\\d' ]|${wordsFor('next')}|${days}))`;
  return `(?:${wordsFor('loved')}(?: ?(?:${wordsFor('between')}|${wordsFor('how')})){0,4} ?${days}${between}${end}|${days}${between}${praise}(?:${ending})${end})`;
};
/** What says that days, which `days` finds, shall stay as they are. */
export const keptDays = (days: string) =>
  new RegExp(
    `${withVerb}(?<!删)(?:${praised(days)}|${wordsFor('before')}${between}${days}|${between}${days}${between}${wordsFor('after')})`,
    'gu',
  );
const keptThenOther = new RegExp(
  `((?:${wordsFor('before')}|${wordsFor('loved')})${between}day \\d+) ?, ?(?=day \\d+ (?!(?:and|or|und|oder|et|ou|y|o|و|او)(?!\\p{L})|[,.;!?]))`,
  'gu',
);
/** "Nothing to change on day 1, day 5 calmer" with a sign between days that don't belong together. */
export const daysApart = (numbered: string) => numbered.replace(keptThenOther, '$1 ; ');
const keeping = keptDays(listed);
const dayList = new RegExp(listed, 'gu');
const small = new RegExp(`${wordsFor('with')}|${wordsFor('between')}|${wordsFor('make')}`, 'gu');

const praisedList = new RegExp(praised(listed), 'gu');
const others = new RegExp(wordsFor('others'), 'u');

/** "Monday is perfect, but dinner at 8": that may be dinner on Monday, or on all other days. */
export function isHalfPraised(task: Task): boolean {
  const numbered = numberedDays(task);
  if ('refused' in numbered) return false;
  const all = listedDays(daysApart(numbered.plain), task.plan.days.length);
  const rest = all.replace(praisedList, ' ');
  return (
    rest !== all &&
    /\p{L}/u.test(rest.replace(small, ' ')) &&
    !daysIn(rest).length &&
    !others.test(rest)
  );
}

const daysIn = (text: string): number[] =>
  [...new Set([...text.matchAll(/day (\d+)/g)].map((found) => Number(found[1]) - 1))].sort(
    (a, b) => a - b,
  );

/** What `readDays` has read as if it were about one of its days. */
export const withOneDay = (plain: string, day: number): string =>
  plain.replace(dayList, `day ${day + 1}`);

/** The days of a request on its own, or why they can't be those of the trip. */
export function readDays(task: Task): DaysRead | { refused: string } {
  const numbered = numberedDays(task);
  if ('refused' in numbered) return numbered;
  const all = listedDays(daysApart(numbered.plain), task.plan.days.length);
  const plain = all.replace(keeping, ' ').replace(/\s+/g, ' ').trim();
  const named = daysIn(plain);
  const kept = daysIn(all).filter((day) => !named.includes(day));
  return {
    plain,
    numbered: numbered.plain,
    named: named.length ? named : null,
    kept,
    saysMore: /\p{L}/u.test(plain.replace(dayList, ' ').replace(small, ' ')),
  };
}

/** Which days a request may change: its own, or those that the sentence has named before. */
export function daysMeant(task: Task): DaysMeant {
  const { at, daysBefore: before } = task;
  const read = readDays(task);
  const own = 'refused' in read ? { named: null, kept: [] } : read;
  const here = at === null ? null : [at];
  // "Swap it with day 3"
  const isBoth = here && own.named?.length === 1 && asks(task.plain, 'swap');
  const named = isBoth ? [...here, ...own.named!] : (own.named ?? here ?? before?.named ?? null);
  const kept = [...new Set([...own.kept, ...(before?.kept ?? [])])];
  return { named, kept: kept.filter((day) => !named?.includes(day)) };
}
