import { readDiets } from '../../../planner/reading/readDiets';
import { anyOf } from '../../../planner/words/plainText';
import { asks } from '../words/changeWords';
import { clocksSaid } from '../words/hourAsked';
import { callWords } from '../words/sightsMeant';
import { isEastern, isUnread } from './isPartOfName';
import { placeSign } from './markPlaces';
import orderWords from './orderWords.json';
import { patternIn, saysIn, wordsSaid, type Code, type Said } from './orderWords';
import { strangeIn } from './strangeWords';

/** What may be said beside money and food without asking for anything else. */
const beside: Said[] = ['cheaper', 'food', 'lunch', 'dinner', 'forenoon', 'afternoon', 'evening'];
beside.push('replace', 'swap', 'insteadOf', 'other', 'more', 'move', 'add', 'everything');
beside.push('eachDay', 'one', 'sights', 'only', 'first', 'trip', 'from');

/** In Spanish the word for lunch is that for any meal. */
const anyMeal = /(?<!\p{L})(?:comidas?|comer|comemos|comamos)(?!\p{L})/gu;

const saysFood = (text: string, code: Code) =>
  (['food', 'lunch', 'dinner'] as const).some((word) => saysIn(code, word, text));

const inAnyLanguage = (...words: (keyof typeof orderWords)[]) =>
  new RegExp(anyOf(words.flatMap((word) => Object.values(orderWords[word]).flat())), 'u');
const [food, money] = [inAnyLanguage('food', 'lunch', 'dinner'), inAnyLanguage('cheaper')];
/** Whether a message is about what meals cost, and so about no sights. */
export const isThrift = (plain: string) =>
  food.test(plain) && (money.test(plain) || asks(plain, 'cheaper'));

/** "The restaurants there are cheap", "where can we eat cheaply?", "money doesn't matter" */
const content = new RegExp(
  [
    '(?<!\\p{L})(?:is|are|ist|sind|est|sont|es|son) (?:so |very |really |quite |sehr |recht |tres |assez |muy |bastante )?(?:cheap|affordable|inexpensive|gunstig|billig|preiswert|pas chers?|bon marche|barat[oa]s?)(?: (?:there|here|dort|la-bas|alli))? ?[.!]?$',
    '^(?:where|which|wo|welche|ou|quels?|quelles?|donde|cuales) |どこ.*(?:か|[?？])$|어디|哪[里儿]|(?<!\\p{L})(?:وين|اين|فين) ',
    "(?:doesn't|does not|don't) matter|no object|spielt keine rolle|ist (?:uns |mir )?egal|peu importe|no importa|気にしない|気にしなく|상관없|无所谓|没关系|(?:لا|ما) يهم",
    '(?:big|bigger|large|generous|gros|grand|grosses|gran|buen) (?:budget|presupuesto)|비싼 (?:식당|레스토랑|데|곳|걸)으?로|(?:換|换)(?:成|个|家)?(?:更|最)?贵|高い(?:店|レストラン)に(?:して|変え)',
    '(?<!\\p{L})(?:tours?|class|course|kurs|cours|clase|curso|tickets?|taxi)(?!\\p{L})|ツアー|투어|جوله',
  ].join('|'),
  'u',
);
export const isContent = (text: string, code: Code) =>
  (content.test(text) || asks(text, 'hotel')) &&
  saysIn(code, 'cheaper', text) &&
  saysFood(text, code);

/**
 * "Our budget for restaurants is tight, find something cheaper": money and food, in however many parts,
 * are about tables. Null where more than that is said.
 */
export function cheapMeals(text: string, code: Code): string | null {
  const plain = code === 'es' ? text.replace(anyMeal, 'restaurante') : text;
  const said = wordsSaid(code, plain);
  if (!said.has('cheaper') || !saysFood(plain, code)) return null;
  const isOther =
    [...said].some((word) => !beside.includes(word)) ||
    plain.search(placeSign) >= 0 ||
    clocksSaid(plain).length > 0 ||
    readDiets(plain).diets.length > 0 ||
    asks(plain.replace(patternIn(code, 'cheaper'), ' '), 'hotel', 'coffee', ...callWords);
  if (isOther || (isEastern(code) ? isUnread(plain, code) : strangeIn(plain, code).length))
    return null;
  const isLunch = said.has('lunch') || said.has('afternoon');
  const isDinner = said.has('dinner') || said.has('evening');
  const meal = isLunch === isDinner ? null : isLunch ? 'lunch' : 'dinner';
  return `cheaper restaurants${meal ? ` for ${meal}` : ''}`;
}
