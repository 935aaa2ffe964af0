import { plainText } from '../../../planner/words/plainText';
import phrases from './nextDay.json';
import type { SeenPlan } from '../seenPlan';
import { ends, isMark, says, type Token } from './token';
import { phraseAt } from './phraseAt';
import { isBetween, push, type Found, type Reading } from './reading';

const parts = ['forenoon', 'afternoon', 'evening'];
const nearDay = Object.entries(phrases)
  .flatMap(([kind, all]) => all.map((phrase) => ({ kind, text: plainText(phrase) })))
  .sort((one, other) => other.text.length - one.text.length);
const article = /^(?:(?:am|den|der|the|on the|le|la|a la|el|al(?! otro)|au) )?/;

const calendar = ['weekday', 'dated', 'dayth', 'month', 'ahead'];
/** "Monday", "the first", "day 1" */
const isDay = ({ is }: Token, at: number, all: Token[]) =>
  calendar.includes(is) || is === 'ordinal' || (is === 'number' && all[at - 1]?.is === 'day');

/** "And leave the day after free", and not "the day after lunch", or "la veille du départ" */
function isWhole(reading: Reading, text: string, end: number): boolean {
  const rest = reading.plain.slice(end);
  if (/^ (?:de |du |d'|of )/.test(rest)) return false;
  if (!/(?:after|before)$/.test(text) || !/^ [\p{L}\d]/u.test(rest)) return true;
  const [next] = phraseAt(reading, end + 1)?.found ?? [];
  const token = next && { ...next, said: '' };
  return !!token && !isMark(token) && !says([token], 'we', 'they');
}

/** "The next morning" and "the night before", where another day has been named before them. */
export function readNearDay(reading: Reading, at: number): number {
  const { plain, tokens, words, latelyOn } = reading;
  const last = tokens.findLast(isDay);
  // "On our last evening", and then "no, the night before", and not "we'll be late the night before"
  const part = tokens.slice(tokens.findLastIndex(({ is }) => ends.includes(is)) + 1);
  const isSpoken = !last && latelyOn?.length === 1 && !says(part, 'we', 'they', 'tell');
  if (!(last || isSpoken) || !isBetween(plain, at)) return 0;
  const and = words.fronts.find(
    ([letters, [meaning]]) => meaning?.is === 'and' && plain.startsWith(letters, at),
  );
  for (const [letters, meaning] of [['', [] as Found] as const, ...(and ? [and] : [])]) {
    const from = at + letters.length + article.exec(plain.slice(at + letters.length))![0].length;
    const found = nearDay.find(({ kind, text }) => {
      const end = from + text.length;
      const isThere = plain.startsWith(text, from) && isBetween(plain, end);
      // "第二天" is the second day of the trip as well.
      const isMeant = last
        ? kind !== 'second' || calendar.includes(last.is)
        : kind.endsWith('before');
      return isThere && isMeant && isWhole(reading, text, end);
    });
    if (!found) continue;
    const end = from + found.text.length;
    const [part = '', isBefore] = found.kind.split(' ');
    const day = { is: 'near day', value: isBefore ? -1 : 1 };
    const own = parts.includes(part) ? [day, { is: 'part', value: part }] : [day];
    push(reading, [...meaning, ...own], plain.slice(at, end));
    return end - at;
  }
  return 0;
}

/** "Dinner at nine on Monday, and a lie-in the next morning": that of Tuesday. */
export function withNearDays(words: Token[], { days, latelyOn }: SeenPlan): Token[] {
  let last = latelyOn?.length === 1 ? latelyOn[0] : undefined;
  return words.map((token) => {
    if (token.is === 'days') last = (token.value as number[]).at(-1);
    if (token.is !== 'near day') return token;
    const near = last === undefined ? -1 : last + (token.value as number);
    if (!(near in days)) return { is: 'then', said: token.said };
    last = near;
    return { ...token, is: 'days', value: [near] };
  });
}
