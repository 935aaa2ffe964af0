import { has, interestPatterns, wordsOf } from '../words/lexicon';
import { readAges } from './readAges';
import { readBudget } from './readBudget';
import { readDiets } from './readDiets';
import { readParty } from './readParty';
import type { Taste } from './wish.types';

const thriftyTags = ['budget', 'backpacking', 'camping_trip'];
const generousTags = ['luxury', 'splurge'];

/** "no nightlife", "we hate the museums", "美術館なし" */
const isAvoided = interestPatterns.map(([tag, { source }]) => {
  const before = `${wordsOf('without')} ?(?:\\p{Script=Latin}+ ){0,2}(?:${source})`;
  return [tag, new RegExp(`${before}|(?:${source}) ?${wordsOf('leftOut')}`, 'u')] as const;
});

/** `said` is plain and without dates. */
export function readTaste(said: string, focusTags: string[], days: number): Taste {
  const { level, rest } = readBudget(said);
  // "Kein Fleisch essen" isn't "no food".
  const { diets, rest: text } = readDiets(rest);
  const tagged = (...tags: string[]) => tags.some((tag) => focusTags.includes(tag));
  const { adults, kids } = readParty(text, tagged('family_friendly'), tagged('couples', 'groups'));
  const tagsIn = (patterns: readonly (readonly [string, RegExp])[]) =>
    patterns.filter(([, pattern]) => pattern.test(text)).map(([tag]) => tag);
  const avoided = tagsIn(isAvoided);
  const spoken = tagsIn(interestPatterns).filter((tag) => !avoided.includes(tag));
  const isThrifty = has(text, 'thrifty') || tagged(...thriftyTags);
  const isGenerous = has(text, 'generous') || tagged(...generousTags);
  const gentle = has(text, 'gentle') || tagged('seniors');
  const isSlow = gentle || has(text, 'relaxed') || tagged('relaxed_pace', 'wellness');
  return {
    interests: [...new Set([...focusTags, ...spoken])],
    avoided,
    budget: level?.(days, adults + kids) ?? (isThrifty ? 1 : isGenerous ? 3 : 2),
    pace: isSlow ? 'relaxed' : has(text, 'full') ? 'full' : 'normal',
    gentle,
    sleepsIn: has(text, 'lateStart'),
    diets,
    named: [],
    kids,
    ages: readAges(text).slice(0, kids),
    adults,
  };
}
