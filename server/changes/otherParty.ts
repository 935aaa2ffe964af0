import { has } from '../planner/words/lexicon';
import { anyOf, plainText } from '../planner/words/plainText';
import { comes, stays } from '../planner/reading/companions';
import { readParty, withoutPeople } from '../planner/reading/readParty';
import others from './otherParty.json';
import { isWhat, says, type Token } from './read/tokens/token';

/** Somebody comes along after all, or stays at home. */
const changes = new RegExp(`${comes}|${stays}|${anyOf(Object.values(others).flat())}`, 'u');

/** A longer message tells of people for another reason. */
const MOST_WORDS = 13;

/** "We'll be three after all", "add a child of 6", "my mum is coming, too": who travels, and nothing of the plan. */
export function tellsParty(text: string, words: Token[]): boolean {
  const isOfPlan = words.some(isWhat) || says(words, 'dish', 'span', 'days', 'town', 'part');
  if (isOfPlan || /[?？؟]/.test(text) || words.length > MOST_WORDS) return false;
  const plain = plainText(text);
  if (changes.test(plain)) return true;
  if (says(words, 'they') && says(words, 'also')) return true;
  const { adults, kids } = readParty(plain, false, false);
  // "We" alone are two.
  if (adults > 2 || (adults === 2 && withoutPeople(plain) !== plain)) return true;
  const isNamed = kids > 0 || has(plain, 'grownUps');
  return isNamed && says(words, 'add', 'more', 'turn', 'with', 'we', 'hour', 'number', 'counted');
}
