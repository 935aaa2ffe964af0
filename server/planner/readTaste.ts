/*
 * Reads from a request's words and focus tags who travels, how fast, on what budget and with which
 * interests. Stated numbers of people come first; without them, words such as those for family or
 * couple give a usual number.
 */
import { has, interestPatterns, numberOf, numberSource, wordsOf } from './lexicon';
import type { Taste } from './wish.types';

/** "two small children", "子供2人", "아이 둘". */
const countOf = (unit: 'children' | 'adults') =>
  new RegExp(
    `(${numberSource})[ -]?(?:\\p{L}+ )?(?:${wordsOf(unit)})|(?:${wordsOf(unit)}) ?(?:(\\d+) ?[人명名个]|([하둘셋넷]))`,
    'u',
  );
const children = countOf('children');
const adults = countOf('adults');
const ages = new RegExp(`${numberSource}[ -]years?[ -]olds?`, 'gu');
/**
 * Lengths are cut out before people are counted. Otherwise the 5 in "5日間 子供2人" would count the
 * children, as one word may stand between number and unit.
 */
const lengths = /\d+ ?(?:泊|박|晚|夜|日間|日|일|天)/gu;

const thriftyTags = ['budget', 'backpacking', 'camping_trip'];
const generousTags = ['luxury', 'splurge'];

/**
 * Gives 0 when no number is found, which lets the callers fall back with ||, and at most 20.
 */
function count(text: string, pattern: RegExp): number {
  const found = pattern.exec(text.replace(lengths, ' ').replace(ages, 'kid'));
  return found ? Math.min(20, numberOf((found[1] ?? found[2] ?? found[3])!)) : 0;
}

/** `text` is plain and without dates. */
export function readTaste(text: string, focusTags: string[]): Taste {
  const tagged = (...tags: string[]) => tags.some((tag) => focusTags.includes(tag));
  const isFamily = has(text, 'family') || tagged('family_friendly');
  // Used only without a stated number: a family without further words gets 2 kids.
  const some = has(text, 'severalChildren') ? 2 : has(text, 'children') ? 1 : isFamily ? 2 : 0;
  const kids = count(text, children) || some;
  const isShared = has(text, 'couple') || has(text, 'adults') || tagged('couples', 'groups');
  const together = kids > 0 || isShared ? 2 : 1;
  const spoken = interestPatterns.filter(([, pattern]) => pattern.test(text)).map(([tag]) => tag);
  // Thrift wins where both are said, so "budget" and "luxury" tags together give 1.
  const isThrifty = has(text, 'thrifty') || tagged(...thriftyTags);
  const isGenerous = has(text, 'generous') || tagged(...generousTags);
  const isSlow = has(text, 'relaxed') || tagged('relaxed_pace', 'seniors', 'wellness');
  return {
    interests: [...new Set([...focusTags, ...spoken])],
    budget: isThrifty ? 1 : isGenerous ? 3 : 2,
    pace: isSlow ? 'relaxed' : has(text, 'full') ? 'full' : 'normal',
    kids,
    adults: has(text, 'solo') ? 1 : Math.max(1, count(text, adults) || together),
  };
}
