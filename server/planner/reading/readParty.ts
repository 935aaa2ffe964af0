import {
  countedSource,
  has,
  numberOf,
  numberSource,
  spanPattern,
  togetherWords,
  wordsOf,
} from '../words/lexicon';
import { anyOf } from '../words/plainText';
import { readAges } from './readAges';

/** "two small children", "子供2人", "아이 둘". */
const countOf = (unit: 'children' | 'adults') =>
  new RegExp(
    `${countedSource(unit)}|(?:${wordsOf(unit)}) ?(?:(\\d+|[一二三四两한두세네]) ?[人명名个]|([하둘셋넷]))`,
    'u',
  );
const children = countOf('children');
const adults = countOf('adults');
/** "The two with a child", "둘이서 아이": the number isn't the child's. */
const joint = new RegExp(
  `(?<= )(?=${wordsOf('with')})|(?<=[둘셋넷명])(?:이서|이랑|이|과|와|랑|하고)(?= )`,
  'gu',
);
/** "My son and I", "子供と二人": the child is one of the two. */
const childOfTwo = new RegExp(
  [
    `${wordsOf('children')} ?${wordsOf('andMe')}(?! ?(?:함께|같이|一緒))`,
    `(?<!\\p{L})(?:my|mein\\p{L}*|mon|ma|mi) ${wordsOf('children')}`,
    wordsOf('including'),
  ].join('|'),
  'u',
);
/** "with two friends": the traveller comes on top. */
const friends = new RegExp(
  `${wordsOf('with')} (?:\\p{L}+ )?(${numberSource}) (?:\\p{L}+ )?${wordsOf('companions')}`,
  'u',
);
/** Where a date was cut out: what led to it, and more than one blank. */
const gap = '(?: (?:on|from|this|next|am|vom|von|ab|el|del|desde|este|le|du|ce))* {2,}';
/** "Lisbon for two", "flights for two to Lisbon", but not "for two days" and "for two to three days" */
const forSome = new RegExp(
  `(?<!\\p{L})(?:for|fur|para|pour) (${numberSource})(?=${gap}| ?(?:$|[,.;!]| (?:and|with|in) | (?:to|from|nach|von|a|de) (?!${numberSource})))`,
  'u',
);
/** "with my sister", "my sister and I", "妹と". */
const joined = new RegExp(
  `${wordsOf('with')} ?(?:\\p{L}+ ){0,4}${wordsOf('companion')}|${wordsOf('companion')} ?${wordsOf('andMe')}`,
  'u',
);
const companion = new RegExp(wordsOf('companion'), 'gu');
const parents = new RegExp(wordsOf('parents'), 'gu');
/** "With my parents and the kids", but not "two parents with a baby" */
const withParents = new RegExp(
  `${wordsOf('with')} ?(?:\\p{L}+ )?${wordsOf('parents')}|${wordsOf('parents')} ?${wordsOf('andMe')}`,
  'u',
);
const ages = new RegExp(`${numberSource}[ -]years?[ -]olds?`, 'gu');
const lengths = /\d+ ?(?:泊|박|晚|夜|日間|日|일|天)/gu;

const together = new RegExp(anyOf([...togetherWords.keys()]), 'u');
/** "We are five", "à 6", "6人で": children are among them. */
const people = new RegExp(
  [
    `${wordsOf('weAre')} (${numberSource})(?![\\p{Script=Latin}\\d])(?! ?(?:${wordsOf('day')}|${wordsOf('night')}|${wordsOf('grownUps')}))`,
    `(?<!\\p{L})a (${numberSource})(?= ?(?:$|[,.;!)]|${wordsOf('including')}|${wordsOf('in')} ))`,
    `(?<!(?:${wordsOf('children')}|${wordsOf('grownUps')}) ?)(${numberSource}) ?个?[人口](?!の)`,
  ].join('|'),
  'u',
);

function count(text: string, pattern: RegExp): number {
  const found = pattern.exec(text.replace(lengths, ' ').replace(ages, 'kid'));
  return found ? Math.min(20, numberOf((found[1] ?? found[2] ?? found[3])!)) : 0;
}

/** Who comes along, as far as the text names them one by one. */
function companions(text: string): number {
  // "父母" are also a "父" and a "母".
  const others = text.replace(parents, ' ').match(companion);
  const named = joined.test(text) ? new Set(others).size : 0;
  return named + Number(has(text, 'couple')) + (has(text, 'parents') ? 2 : 0);
}

const childless = new RegExp(
  `${wordsOf('without')} ?${wordsOf('children')}|${wordsOf('children')} ?${wordsOf('leftOut')}`,
  'gu',
);

/** How many travel in all, where the text counts everybody together. */
function everybody(text: string): number {
  const word = together.exec(text);
  if (word) return togetherWords.get(word[0])!;
  const counted = has(text, 'including') ? count(text, adults) : 0;
  return counted || count(text, people);
}

/** Who travels. `text` is plain; `isFamily` and `isShared` are what the traveller has chosen. */
export function readParty(said: string, isFamilyTrip: boolean, isSharedTrip: boolean) {
  // "Ein paar Tage" are no couple.
  const text = said.replace(childless, ' ').replace(spanPattern, ' ');
  const isFamily = has(text, 'family') || isFamilyTrip;
  const some = has(text, 'severalChildren') ? 2 : has(text, 'children') ? 1 : isFamily ? 2 : 0;
  // "our 3 year old and 6 year old"
  const ofAge = readAges(text).length;
  const kids = ofAge > 1 ? ofAge : count(text.replace(joint, ', '), children) || some;
  const all = everybody(text);
  // "Zu zweit mit einem Kind" are three, "zu viert mit zwei Kindern" four.
  if (all === 2 && kids > 0 && !childOfTwo.test(text)) return { kids, adults: 2 };
  if (all > kids) return { kids, adults: all - kids };
  const isShared =
    (['couple', 'adults', 'we'] as const).some((word) => has(text, word)) || isSharedTrip;
  const pair = kids > 0 || isShared ? 2 : 1;
  // "two parents with a baby" name themselves, not who comes along.
  const party =
    kids > 0 ? pair + Number(withParents.test(text)) : Math.max(pair, 1 + companions(text));
  const guests = count(text, friends);
  if (guests > 0) return { kids, adults: guests + 1 };
  // "Solo museos" are only museums.
  const isAlone =
    has(text, 'solo') && !has(text, 'couple') && !has(text, 'we') && companions(text) === 0;
  const adultCount = count(text, adults) || count(text, forSome);
  return { kids, adults: isAlone ? 1 : Math.max(1, adultCount || party) };
}
