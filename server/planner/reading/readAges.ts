import { wordsOf } from '../words/lexicon';

const unit =
  '-?(?: ?(?:years?[ -]olds?|years? of age|yo|jahr(?:e|ige?[nrs]?)?|anos?|ans)(?!\\p{Script=Latin})| ?(?:歳|才|岁|살|세)| ?(?:سنوات|سنين|سنه|اعوام))';
const counted = (['day', 'night', 'week', 'grownUps'] as const).map(wordsOf).join('|');
const age = `(?<![\\d.:])\\d{1,2}(?!\\d|[.:/]\\d|[ -]?(?:${counted}))(?:${unit}|-(?= ))?`;
const joint = ' ?(?:, ?(?:and )?|、|&|and |und |y |et |と|和|跟|과|와|랑|하고|و) ?';
const lead = [
  'aged?|ages(?: de)?|agees?(?: de)?|alter von|edad(?:es)?(?: de)?|عمر\\p{L}*|اعمار\\p{L}*',
  `${wordsOf('children')} ?(?:\\(|:|are |sind )`,
].join('|');
/** "Kids 6 and 9" are two ages; "kids 2" may be two children. */
const pair = `${wordsOf('children')} ?(?:de |von )?(?=${age}${joint}${age})`;
const ages = new RegExp(`(${lead}|${pair})? ?(${age}(?:${joint}${age})*)`, 'gu');
const hasUnit = new RegExp(`\\d${unit}`, 'u');

/** How old the children are, where a text says it: "aged 6 and 9", "6 et 9 ans", "6歳と9歳". It is plain. */
export const readAges = (text: string): number[] =>
  [...text.matchAll(ages)]
    .filter(([, isLed, list]) => isLed || hasUnit.test(list!))
    .flatMap(([, , list]) => list!.match(/\d+/g)!.map(Number))
    .filter((years) => years < 18);
