import { has, isKnownWord, numberSource, wordsOf } from '../words/lexicon';
import { countAll, countOf } from './countPeople';
import { walksLittle } from './dislikes';

const friends = countOf('companions');
/** "my sister", "my parents", "two friends" */
export const somebody = `(?:${(['companion', 'parents', 'companions', 'anotherCouple'] as const).map(wordsOf).join('|')})`;
const few = '(?:[\\p{L}\\d]+ )';
const some = `(?:${numberSource})?${somebody}`;
/** "And I", "me and" */
export const andI = new RegExp(`${wordsOf('andI')}|${wordsOf('meAnd')}`, 'u');
const pair = `(?:${wordsOf('couple')}|${wordsOf('spouse')})`;
const and = `(?: ?(?:[둘2二两俩]|두 ?(?=명))[人명]?)?,? ?(?:${wordsOf('plus')}|و) ?`;
/** "With my sister", "my sister and I", "me and my sister", "妹と": they travel, and aren't only spoken of. */
const joined = new RegExp(
  [
    `${wordsOf('with')} ?${few}{0,4}${some}`,
    `${wordsOf('taking')} ?${few}{0,3}${somebody}`,
    `${somebody}(?: ?(?:${numberSource} ?[人명名]|[둘셋넷]))? ?(?:${wordsOf('andMe')}|${wordsOf('takingAfter')})`,
    andI.source,
    wordsOf('withHer'),
    // "A couple and a mother", "my mother and my husband"
    `${pair}(?:${and}| (?=و))${few}{0,2}${some}`,
    `${somebody}${and}${few}{0,2}${pair}`,
  ].join('|'),
  'u',
);
const their =
  '(?:(?<!\\p{L})(?:her|his|our|my|their|ihren?|seinen?|unseren?|meinen?|ses|nos|mes|leurs|sus|mis|nuestros) |[她他我]的?|の|و)';
/** "Her parents", but not "two parents with a baby" */
const parentsToo = new RegExp(
  `${their}${wordsOf('parents')}|${wordsOf('with')} ?(?:\\p{L}+ )?${wordsOf('parents')}|${wordsOf('parents')} ?${wordsOf('andMe')}`,
  'u',
);

const allOf = (name: 'companion' | 'parents' | 'spouse') => new RegExp(wordsOf(name), 'gu');
export const otherCouples = new RegExp(wordsOf('anotherCouple'), 'gu');
const [parents, spouses, singles] = (['parents', 'spouse', 'companion'] as const).map(allOf);

const nameNext = '(?:,? (?:and|und|et|y) | و|(?:이?랑|하고|와|과) ?|と|和)';
const byName = new RegExp(
  `${wordsOf('companions')}[ の]((?:\\p{L}{2,}, ){0,3}\\p{L}{2,}?${nameNext}\\p{L}{2,})`,
  'u',
);
const betweenNames = new RegExp(`, |${nameNext}`, 'u');

/** How many friends a text calls by their names: "our friends Tom and Anna". */
function friendsByName(text: string): number {
  const names = byName.exec(text)?.[1]?.split(betweenNames).filter(Boolean) ?? [];
  return names.some(isKnownWord) ? 0 : names.length;
}

/** "With my sister", and "my sister can't walk far": who is considered comes along. */
const comesAlong = (text: string) =>
  joined.test(text) ||
  walksLittle(text) ||
  has(text.replace(singles, ' ').replace(parents, ' '), 'gentle');

/** Those of two. */
export const ourFriends = new RegExp(
  `(?<!\\p{L})(?:our|unser\\p{L}*|nos|nuestr[oa]s) ${wordsOf('companions')}|اصدقا[ءي]نا`,
  'u',
);

/** How many grown-ups a text names beside the traveller, one by one: "my wife, her parents and two friends". */
export function companionsIn(text: string, hasKids: boolean, isJoined = comesAlong(text)): number {
  let rest = text;
  const named = (pattern: RegExp) => {
    const found = new Set(rest.match(pattern)).size;
    rest = rest.replace(pattern, ' , ');
    return found;
  };
  const isWithParents = !hasKids || parentsToo.test(text) || has(text, 'spouse');
  // "父母" are also a "父" and a "母", and "two friends" are no third.
  const pairs = named(otherCouples) + named(parents) * Number(isWithParents);
  const spouse = named(spouses) || Number(has(rest, 'couple'));
  const several = friendsByName(rest) || (isJoined ? countAll(rest, friends) : 0);
  rest = rest.replace(friends, ' , ');
  return pairs * 2 + spouse + several + (isJoined ? named(singles) : 0);
}
