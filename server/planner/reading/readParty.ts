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
  companionsIn,
  joinsUs,
  otherCouples,
  ourFriends,
  ownSpouse,
  somebody,
  stays,
} from './companions';
import { countFirst, countOf, most } from './countPeople';
import { readAges, withoutAges } from './readAges';
import { readChildren } from './readChildren';

const adults = countOf('adults');
const grownUps = countOf('grownUps');
const couples = countOf('couples');
const friends = countOf('companions');
const children = countOf('children');
/** "和儿子两个人": one of them is the child. */
const withChild = `(?<=[和跟与] ?${wordsOf('child')} ?)([两二2俩])(?=个?人|去|,|$)`;
/** "Mother and daughter", "Oma-Enkel-Wochenende" */
const elderAndChild = `${wordsOf('companion')}(?: ?${wordsOf('plus')} ?|-)${wordsOf('children')}`;
/** "My son and I", "子供と二人": the child is one of the two. */
const childOfTwo = new RegExp(
  [
    elderAndChild,
    `${wordsOf('children')} ?${wordsOf('andMe')}(?! ?(?:함께|같이|一緒))`,
    `(?<!\\p{L})(?:my|mein\\p{L}*|mon|ma|mi) ${wordsOf('children')}`,
    withChild,
    wordsOf('including'),
  ].join('|'),
  'u',
);
/** Where a date was cut out: what led to it, and more than one blank. */
const gap = '(?: (?:on|from|this|next|am|vom|von|ab|el|del|desde|este|le|du|ce))* {2,}';
/** "Lisbon for two", "flights for two to Lisbon", but not "for two days" and "for two to three days" */
const forSome = new RegExp(
  `(?<!\\p{L})(?:for|fur|para|pour) (${numberSource})(?=${gap}| ?(?:$|[,.;!]| (?:and|with|in) | (?:to|from|nach|von|a|de) (?!${numberSource})))`,
  'gu',
);

/** Nobody else goes: "祖父母と孫3人で" */
const eldersAlone = new RegExp(`${somebody}と${wordsOf('children')}(?:\\d+人)?で`, 'u');
const onlyElders = new RegExp(elderAndChild, 'u');
/** "With my daughter", "مع ابنتي", "娘と", "和女儿": it would be "our" if both parents came. */
const ownChildren = new RegExp(
  [
    `(?<!\\p{L})(?:my|mein\\p{L}*|mon|ma|mes|mis?) (?:[\\p{L}\\d]+ ){0,2}${wordsOf('children')}`,
    `${wordsOf('children')}(?<=ي)`,
    `${wordsOf('child')} ?(?:と|이?랑|하고|와|과)`,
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
    `(?<!(?:${wordsOf('children')}|${wordsOf('grownUps')}|${wordsOf('companions')}) ?)(${numberSource}) ?个?[人口](?!の)`,
  ].join('|'),
  'gu',
);
const more = (who: string) =>
  new RegExp(`^ ?(?:${wordsOf('plus')}|و) ?(?:\\p{L}+ ){0,2}${who}`, 'u');
const andSomebody = more(somebody);
const andChild = more(wordsOf('children'));

const whoGoes = new RegExp(`${people.source}|${andI.source}|${somebody}`, 'gu');
/** What a text says beside who travels: "just the two of us, me and my mum". */
export const withoutPeople = (text: string) => text.replace(whoGoes, ' ');

const withUs = new RegExp(
  `${somebody}.*(?:${wordsOf('with')}(?: the)?|${wordsOf('takingAfter')}) (?:${wordsOf('we')} )?$`,
  'u',
);

/** "My grandmother and the two of us", "할머니랑 우리 둘이". With "엄마랑 둘이" she is one of the two. */
const besideUs = new RegExp(
  `${somebody}(?:,| ?(?:${wordsOf('plus')}|و)) ?(?:the )?(?:${wordsOf('we')}|${wordsOf('weAre')}|us |${numberSource} of us)`,
  'u',
);
const withSomebody = new RegExp(`${wordsOf('with')} ?(?:\\p{L}+ )?${somebody}`, 'u');

const anybody = `(?:${wordsOf('children')}|${somebody}|${wordsOf('spouse')})`;
/** "Without kids", "my wife stays at home with the baby" */
const absent = new RegExp(
  [
    wordsOf('stagParty'),
    `${wordsOf('without')} ?(?:\\p{L}+ )?${anybody}`,
    `${anybody} ?${wordsOf('leftOut')}`,
    `${anybody}[^.,;!?]{0,9}${stays}(?: ?${wordsOf('with')}[^.,;!?]*)?`,
  ].join('|'),
  'gu',
);

const oldestBaby = 2;

const frenchHis = /(?<!\p{L})son(?!\p{L})/gu;
/** "女友達" are friends, and no "女友". */
const ofFriends = /[女男](?=友達)/g;

interface Everybody {
  all: number;
  /** What the text says around the number. */
  before: string;
  after: string;
}

/** How many travel in all, where the text counts everybody together. */
function everybody(text: string): Everybody {
  const counted = has(text, 'including') ? countFirst(text, adults) : 0;
  if (counted > 0) return { all: counted, before: '', after: '' };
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

/** Who travels. `text` is plain; `isFamily` and `isShared` are what the traveller has chosen. */
export function readParty(said: string, isFamilyTrip: boolean, isSharedTrip: boolean) {
  // "Ein paar Tage" are no couple, and "son frère" is no son.
  const isEnglish = languagesOf(said).includes('en');
  const whole = (isEnglish ? said : said.replace(frenchHis, ' '))
    .replace(ofFriends, '')
    .replace(absent, ' ')
    .replace(spanPattern, ' ');
  const text = withoutAges(whole);
  const known = readAges(whole);
  // "A baby and a 4-year-old"
  const hasBaby = known.length > 0 && Math.min(...known) > oldestBaby && has(text, 'baby');
  const ages = known.length + Number(hasBaby);
  const isFamily = has(text, 'family') || isFamilyTrip;
  const kids = Math.max(readChildren(text, isFamily && ages === 0), ages);
  // "Two couples and a toddler"
  const pairs = countFirst(text.replace(otherCouples, ' '), couples);
  if (pairs > 0) return { kids, adults: Math.min(most, pairs * 2) };
  const { all, before, after } = everybody(text);
  // "Grandma comes with the two of us", "my parents, us two and a baby"
  const isBeside =
    all === 2 && besideUs.test(text) && !withSomebody.test(before) && !andI.test(before);
  if (all > 0 && (withUs.test(before) || isBeside))
    return { kids, adults: all + Math.max(0, companionsIn(before, false, true)) };
  // "Two of us and my grandmother", "the three of us and a baby"
  if (all > 0 && andSomebody.test(after))
    return { kids, adults: all - (isFamily ? kids : 0) + companionsIn(after, false, true) };
  if (all > 0 && andChild.test(after)) return { kids, adults: all };
  // "Zu zweit mit einem Kind" are three, "zu viert mit zwei Kindern" four.
  if (all === 2 && kids > 0 && !childOfTwo.test(text)) return { kids, adults: 2 };
  // "A family of three" are two and a child.
  if (all === 3 && isFamily && ages + readChildren(text, false) === 0)
    return { kids: 1, adults: 2 };
  if (all > kids) return { kids, adults: all - kids };
  const counted = countFirst(text, grownUps);
  if (counted > 0) return { kids, adults: counted };

  const named = companionsIn(text, kids > 0);
  const isWe = has(text, 'we');
  // "My son and I"
  if (named === 0 && kids > 0 && andI.test(text)) return { kids, adults: 1 };
  if ((named === 0 && onlyElders.test(text)) || eldersAlone.test(text))
    return { kids, adults: Math.max(1, companionsIn(text, false, true)) };
  // Of "아이 한 명", the one person is a child.
  const others = text.replace(children, ' ');
  const some =
    countFirst(others, adults) || countFirst(others, friends) || countFirst(text, forSome);
  if (some > named) return { kids, adults: some };
  if (named === 0 && !isWe && has(others, 'onePerson')) return { kids, adults: 1 };
  const isShared = isWe || has(text, 'couple') || has(text, 'adults') || isSharedTrip;
  const pair = isShared || (kids > 0 && !ownChildren.test(text)) ? 2 : 1;
  // "We take our kids and Grandma"
  const areTwo = ourFriends.test(text) || joinsUs(text) || (kids > 0 && isWe);
  const isCouple = areTwo && !ownSpouse.test(text) && !andI.test(text);
  return { kids, adults: Math.max(pair, named + (isCouple && named > 0 ? 2 : 1)) };
}
