import {
  has,
  languagesOf,
  numberIn,
  numberOf,
  numberSource,
  spanPattern,
  togetherWords,
  wordsOf,
} from '../words/lexicon';
import { anyOf } from '../words/plainText';
import {
  andI,
  apart,
  comesAlong,
  companionsIn,
  joinsUs,
  otherCouples,
  somebody,
  stays,
} from './companions';
import { countFirst, countOf, most } from './countPeople';
import { readAges, withoutAges } from './readAges';
import { readChildren } from './readChildren';

const adults = countOf('adults');
const grownUps = countOf('grownUps');
const couples = countOf('couples');
const children = countOf('children');
/** "和儿子两个人": one of them is the child. */
const withChild = `(?<=[和跟与] ?${wordsOf('child')} ?)([两二2俩])(?=个?人|去|,|$)`;
/** "My son and I", "子供と二人": the child is one of the two. */
const childOfTwo = new RegExp(
  [`${wordsOf('children')} ?${wordsOf('andMe')}(?! ?(?:함께|같이|一緒))`, withChild].join('|'),
  'u',
);
/** Where a date was cut out: what led to it, and more than one blank. */
const gap = '(?: (?:on|from|this|next|am|vom|von|ab|el|del|desde|este|le|du|ce))* {2,}';
/** "Lisbon for two", "flights for two to Lisbon", but not "for two days" and "for two to three days" */
const forSome = new RegExp(
  `(?<!\\p{L})(?:for|fur|para|pour) (${numberSource})(?=${gap}| ?(?:$|[,.;!]| (?:and|with|in|und|mit|et|avec|en|y|con) | (?:to|from|nach|von|a|de) (?!${numberSource})))`,
  'gu',
);

/** "With my daughter", "مع ابنتي", "娘と", "和女儿": it would be "our" if both parents came. */
const ownChildren = new RegExp(
  [
    `(?<!\\p{L})(?:my|mein\\p{L}*|mon|ma|mes|mis?) (?:[\\p{L}\\d]+ ){0,2}${wordsOf('children')}`,
    `${wordsOf('children')}(?<=ي)`,
    `${wordsOf('child')} ?(?:と|を連れ|이?랑|하고|와|과|데리고)`,
    `[和跟带] ?${wordsOf('child')}`,
  ].join('|'),
  'u',
);

const length = (['day', 'night', 'week', 'month', 'hour'] as const).map(wordsOf).join('|');
/** "We are five", "four of us", "à 6", "6人で": children are among them. */
const people = new RegExp(
  [
    // "친구 둘이랑" are two beside the traveller.
    `${anyOf([...togetherWords.keys()])}(?!랑)`,
    // "우리 오빠" is no five.
    `${wordsOf('weAre')} (?:ال)?(${numberSource})(?![\\p{Script=Latin}\\d]|(?![명인이은도])\\p{Script=Hangul})(?! ?(?:${length}|${wordsOf('grownUps')}))`,
    `(${numberSource}) of us(?!\\p{L})`,
    // "Show us 3 museums" counts nobody.
    `(?<=^|[,;.] ?)us (${numberSource})(?![\\p{L}\\d])`,
    withChild,
    `(?<!\\p{L})a (${numberIn('fr')})(?= ?(?:$|[,.;!)]|${wordsOf('including')}|${wordsOf('in')}(?: |$)))`,
    `(?<!(?:${wordsOf('children')}|${wordsOf('grownUps')}|${wordsOf('companions')}) ?)(${numberSource}) ?(?:个?[人口](?!の)|인 ?가족|kopfig)`,
  ].join('|'),
  'gu',
);
const whoGoes = new RegExp(`${people.source}|${andI.source}|${somebody}`, 'gu');
/** What a text says beside who travels: "just the two of us, me and my mum". */
export const withoutPeople = (text: string) => text.replace(whoGoes, ' ');

/** "Grandma comes along with the two of us", "my grandmother and the two of us", "할머니랑 우리 둘이" */
const besideUs = new RegExp(
  `${somebody}[^,]*?(?:${wordsOf('with')}|${wordsOf('takingAfter')}|${wordsOf('plus')}|و) ?(?:the )?(?:${wordsOf('we')}|${wordsOf('weAre')}|${numberSource} of us)`,
  'u',
);
/** "Two of us and my grandmother", "the three of us and a baby" */
const andMore = new RegExp(
  `^ ?(?:${wordsOf('plus')}|و) ?(?:\\p{L}+ ){0,2}(?:${somebody}|${wordsOf('children')})`,
  'u',
);

const anybody = `(?:${wordsOf('children')}|${somebody}|${wordsOf('spouse')})`;
/** "Without kids", "to my sister's wedding", "my wife stays at home with the baby" */
const absent = new RegExp(
  [
    wordsOf('stagParty'),
    apart,
    `${wordsOf('without')} ?(?:\\p{L}+ )?${anybody}`,
    `${anybody} ?${wordsOf('leftOut')}`,
    `${somebody}(?:'s|の|的)? ?${wordsOf('ceremony')}`,
    `${wordsOf('ceremony')} (?:(?:de (?:ma|mon|mi)|meine[rs]) )?${somebody}`,
    `${anybody}[^.,;!?]{0,9}${stays}(?: ?${wordsOf('with')}[^.,;!?]*)?`,
  ].join('|'),
  'gu',
);

const oldestBaby = 2;

/** "两大三小" */
const bigAndSmall = /(?<=[\d一两二三四五六])大([\d一两二三四五六])小/gu;

const frenchHis = /(?<!\p{L})son(?!\p{L})/gu;

/** How many travel, where a text counts them all together, and what it says before and after that. */
function countedTogether(text: string) {
  const said = has(text, 'including') ? countFirst(text, adults) : 0;
  if (said > 0) return { all: said, before: '', after: '' };
  for (const found of text.matchAll(people)) {
    const number = found.slice(1).find(Boolean);
    const all = number ? Math.min(most, numberOf(number)) : togetherWords.get(found[0])!;
    // "We're a group of 7"
    if (all === 1) continue;
    const end = found.index + found[0].length;
    return { all, before: text.slice(0, found.index), after: text.slice(end) };
  }
  return { all: 0, before: '', after: '' };
}

/** Who travels. `said` is plain; the rest is what the traveller has chosen. */
export function readParty(said: string, isFamilyTrip: boolean, isSharedTrip: boolean) {
  // "Ein paar Tage" are no couple, and "son frère" is no son.
  const isEnglish = languagesOf(said).includes('en');
  const whole = (isEnglish ? said : said.replace(frenchHis, ' '))
    .replace(absent, ' ')
    .replace(bigAndSmall, '大人$1孩子')
    .replace(spanPattern, ' ');
  const text = withoutAges(whole);
  const together = countedTogether(text);
  const young = childrenIn(text, readAges(whole));
  const isFamily = has(text, 'family') || isFamilyTrip;
  // "A family of five" are two and their children.
  const kids = young || (isFamily ? (together.all > 2 ? Math.min(together.all - 2, 5) : 2) : 0);
  const counted = countedGrownUps(text, kids, together);
  return {
    kids,
    adults: counted || namedGrownUps(text, kids > 0, isSharedTrip),
  };
}

function childrenIn(text: string, ages: number[]): number {
  // "A baby and a 4-year-old"
  const hasBaby = Math.min(...ages) > oldestBaby && has(text, 'baby');
  return Math.max(readChildren(text), ages.length + Number(hasBaby));
}

/** 0 where nobody counts them. */
function countedGrownUps(
  text: string,
  kids: number,
  { all, before, after }: ReturnType<typeof countedTogether>,
): number {
  // "Two couples and a toddler"
  const pairs = countFirst(text.replace(otherCouples, ' '), couples);
  if (pairs > 0) return Math.min(most, pairs * 2);
  if (all === 2 && besideUs.test(text) && !andI.test(before)) return all + companionsIn(before);
  if (all > 0 && andMore.test(after)) return all + companionsIn(after);
  // "Zu zweit mit einem Kind" are three, "zu viert mit zwei Kindern" four.
  if (all === 2 && kids > 0 && !childOfTwo.test(text)) return 2;
  return all > kids ? all - kids : countFirst(text, grownUps);
}

function namedGrownUps(text: string, hasKids: boolean, isSharedTrip: boolean): number {
  const named = companionsIn(text);
  // Of "아이 한 명", the one person is a child.
  const others = text.replace(children, ' ');
  const some = countFirst(others, adults) || countFirst(text, forSome);
  if (some > named) return some;
  if (named > 0 && comesAlong(text, hasKids)) return named + (joinsUs(text) ? 2 : 1);
  const areTwo =
    isSharedTrip ||
    (['we', 'couple', 'adults'] as const).some((each) => has(text, each)) ||
    (hasKids && !ownChildren.test(text));
  const isAlone = has(others, 'onePerson');
  return Math.max(named, areTwo && !isAlone ? 2 : 1);
}
