import { countryNames } from '../../planner/words/countryNames';
import { has } from '../../planner/words/lexicon';
import { anyOf } from '../../planner/words/plainText';
import { asks, type ChangeWord } from './changeWords';
import { clocksSaid } from './hourAsked';
import toldWords from './toldWords.json';

const wordsFor = (kind: keyof typeof toldWords) => anyOf(Object.values(toldWords[kind]).flat());
const listOf = (kind: keyof typeof toldWords) => new RegExp(wordsFor(kind), 'u');
const [order, habit, thereIs] = [listOf('order'), listOf('habit'), listOf('thereIs')];
/** "My brother eats at nine", "Am Freitag haben meine Eltern frei" */
const person = new RegExp(`^(?:${wordsFor('whose')} ?)*${wordsFor('person')}(?!'s)`, 'u');

const changes = [
  'add',
  'keep',
  'more',
  'move',
  'remove',
  'replace',
  'swap',
  'wish',
  'later',
  'earlier',
] as const satisfies ChangeWord[];
/** What somebody who is named may need. */
const needs = [
  'calmer',
  'cheaper',
  'indoors',
  'lateStart',
  'lessWalking',
  'rest',
] as const satisfies ChangeWord[];

let countries: RegExp | null = null;

/** "Lunch is at two in Spain" */
function isElsewhere(plain: string): boolean {
  countries ??= new RegExp(
    `(?:(?<!\\p{L})(?:in|en|au|aux|في) |在|^)${anyOf([...countryNames().values()].flat())}`,
    'u',
  );
  return countries.test(plain);
}

/** "Dinner always at eight", and not "dinner is always at eight" */
const setsHour = (plain: string) =>
  asks(plain, 'dinner', 'lunch', 'food') &&
  clocksSaid(plain).length > 0 &&
  !asks(plain, 'state') &&
  !has(plain, 'we') &&
  !person.test(plain);

/** Whether a plain text only tells how things are, and asks for nothing: "my mother always eats at eight". */
export function isTold(text: string): boolean {
  // "晚饭" is dinner, and nothing late.
  const plain = text.replace(/[早晚][饭餐]|晩ご?飯/gu, ' ');
  if (order.test(plain) || /[?？؟]/u.test(plain) || asks(plain, ...changes)) return false;
  return (
    (habit.test(plain) && !setsHour(plain)) ||
    isElsewhere(plain) ||
    (!asks(plain, ...needs) && (thereIs.test(plain) || person.test(plain)))
  );
}
