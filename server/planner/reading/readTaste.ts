import { has, interestPatterns, numberOf, numberSource, wordsOf } from '../words/lexicon';
import { readBudget } from './readBudget';
import type { Taste } from './wish.types';

/** "two small children", "子供2人", "아이 둘". */
const countOf = (unit: 'children' | 'adults') =>
  new RegExp(
    `(${numberSource})[ -]?(?:\\p{L}+ )?(?:${wordsOf(unit)})|(?:${wordsOf(unit)}) ?(?:(\\d+) ?[人명名个]|([하둘셋넷]))`,
    'u',
  );
const children = countOf('children');
const adults = countOf('adults');
/** "with two friends": the traveller comes on top. */
const friends = new RegExp(
  `${wordsOf('with')} (?:\\p{L}+ )?(${numberSource}) (?:\\p{L}+ )?${wordsOf('companions')}`,
  'u',
);
/** "Lisbon for two", but not "for two days" */
const forSome = new RegExp(
  `(?<!\\p{L})(?:for|fur|para|pour) (${numberSource})(?= ?(?:$|[,.;!]| (?:and|with|in) ))`,
  'u',
);
/** "with my sister", "my sister and I", "妹と". */
const joined = new RegExp(
  `${wordsOf('with')} ?(?:\\p{L}+ ){0,4}${wordsOf('companion')}|${wordsOf('companion')} ?${wordsOf('andMe')}`,
  'u',
);
const companion = new RegExp(wordsOf('companion'), 'gu');
const ages = new RegExp(`${numberSource}[ -]years?[ -]olds?`, 'gu');
const lengths = /\d+ ?(?:泊|박|晚|夜|日間|日|일|天)/gu;

const thriftyTags = ['budget', 'backpacking', 'camping_trip'];
const generousTags = ['luxury', 'splurge'];

function count(text: string, pattern: RegExp): number {
  const found = pattern.exec(text.replace(lengths, ' ').replace(ages, 'kid'));
  return found ? Math.min(20, numberOf((found[1] ?? found[2] ?? found[3])!)) : 0;
}

/** Who comes along, as far as the text names them one by one. */
function companions(text: string): number {
  const named = joined.test(text) ? new Set(text.match(companion)).size : 0;
  return named + Number(has(text, 'couple')) + (has(text, 'parents') ? 2 : 0);
}

/** "no nightlife", "we hate the museums", "美術館なし" */
const isAvoided = interestPatterns.map(([tag, { source }]) => {
  const before = `${wordsOf('without')} ?(?:\\p{Script=Latin}+ ){0,2}(?:${source})`;
  return [tag, new RegExp(`${before}|(?:${source})${wordsOf('leftOut')}`, 'u')] as const;
});

/** `said` is plain and without dates. */
export function readTaste(said: string, focusTags: string[], days: number): Taste {
  const { level, rest: text } = readBudget(said);
  const tagged = (...tags: string[]) => tags.some((tag) => focusTags.includes(tag));
  const isFamily = has(text, 'family') || tagged('family_friendly');
  const some = has(text, 'severalChildren') ? 2 : has(text, 'children') ? 1 : isFamily ? 2 : 0;
  // "our 3 year old and 6 year old"
  const ofAge = text.match(ages)?.length ?? 0;
  const kids = ofAge > 1 ? ofAge : count(text, children) || some;
  const isShared = has(text, 'couple') || has(text, 'adults') || tagged('couples', 'groups');
  const pair = kids > 0 || isShared ? 2 : 1;
  // "two parents with a baby" name themselves, not who comes along.
  const together = kids > 0 ? pair : Math.max(pair, 1 + companions(text));
  const guests = count(text, friends);
  const tagsIn = (patterns: readonly (readonly [string, RegExp])[]) =>
    patterns.filter(([, pattern]) => pattern.test(text)).map(([tag]) => tag);
  const avoided = tagsIn(isAvoided);
  const spoken = tagsIn(interestPatterns).filter((tag) => !avoided.includes(tag));
  const people = has(text, 'solo')
    ? 1
    : guests > 0
      ? guests + 1
      : Math.max(1, count(text, adults) || count(text, forSome) || together);
  const isThrifty = has(text, 'thrifty') || tagged(...thriftyTags);
  const isGenerous = has(text, 'generous') || tagged(...generousTags);
  const gentle = has(text, 'gentle') || tagged('seniors');
  const isSlow = gentle || has(text, 'relaxed') || tagged('relaxed_pace', 'wellness');
  return {
    interests: [...new Set([...focusTags, ...spoken])],
    avoided,
    budget: level?.(days, people + kids) ?? (isThrifty ? 1 : isGenerous ? 3 : 2),
    pace: isSlow ? 'relaxed' : has(text, 'full') ? 'full' : 'normal',
    gentle,
    named: [],
    kids,
    adults: people,
  };
}
