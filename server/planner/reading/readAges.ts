import { lately } from '../../../src/sentences/lately';
import { numberOf, numberSource, twinWords, wordsOf } from '../words/lexicon';
import { anyOf } from '../words/plainText';
import { hanNumber } from './markMonths';

/** "10 ans de mariage" */
const unit = `[ -]?${wordsOf('yearsOld')}(?! ${wordsOf('ofMarriage')})`;
const small = (['plus', 'in', 'with', 'from'] as const).map(wordsOf).join('|');
/** Behind a bare age come small words and no noun, as in "kids, 2 rooms" and "a baby, 10-day trip". Korean names towns without any. */
const end = `(?: ?(?:$|(?!-[\\p{L}\\p{N}])[^\\p{L}\\p{N} ]|\\p{Script=Latin}{1,2}(?!\\p{L})|${small})| \\p{Script=Hangul})`;
const age = `(?<![\\d.:])\\d{1,2}(?:${unit}|-(?= )|(?![.:/]\\d)(?=${end}))`;
const joint = ` ?(?:, ?(?:${wordsOf('plus')} )?|&|${wordsOf('plus')}| (?=\\d{1,2} ?살)) ?`;
const child = wordsOf('child');
const isOfAge = wordsOf('isOfAge');
const of = wordsOf('of');
const lead = [
  wordsOf('aged'),
  // "Kids (", "children who are "
  `(?:${wordsOf('children')}|${wordsOf('youngOnes')}) ?(?:\\(|:|(?:\\p{L}{3} )?${isOfAge} |${of} )`,
  // "My son 10"
  `${child},?`,
  // "My nephew (10)"
  `${wordsOf('companion')} ?\\((?=\\d+\\))`,
  // "Emma (5)"
  `(?:${wordsOf('with')}|${wordsOf('plus')}|,) ?\\p{L}+ \\((?=\\d+\\))`,
].join('|');
/** "Kids 6 and 9" are two ages; "kids 2" may be two children. */
const pair = `(?:${wordsOf('children')}|${wordsOf('youngOnes')}),? ?(?:${of} )?(?=${age}${joint}${age})`;
const ages = new RegExp(`(${lead}|${pair})? ?(${age}(?:${joint}${age})*)`, 'gu');
const hasUnit = new RegExp(`\\d${unit}`, 'u');

const months = `${numberSource}[ -]?(?:${wordsOf('month')}|${wordsOf('week')})`;
/** "8 months old", "a baby of 8 months", "8个月大" */
const infant = new RegExp(
  [
    `(?<!\\d)${months}(?=[ -]?${wordsOf('old')}|[の的]? ?${child})(?:[ -]?${wordsOf('old')})?`,
    `(?<=(?:${child} ?(?:\\(|(?:${of}|${isOfAge}|${wordsOf('with')}) )|${wordsOf('aged')}) ?)${months}`,
  ].join('|'),
  'gu',
);
const number = new RegExp(numberSource, 'u');

/** The age of a baby in years, so that its months are not taken for the length of a trip. */
export const withBabyYears = (text: string): string =>
  text.replace(infant, (said) => {
    const months = numberOf(number.exec(said)![0]);
    return `${Math.floor(months / 12)} years old `;
  });

const article = new RegExp(`^${wordsOf('article')}$`, 'u');
/** The "little one" is no number, and neither is a "sac à dos". */
const words = new RegExp(
  `(?<!little |sac a )(?=[\\p{Script=Latin}\\p{Script=Arabic}])${numberSource}`,
  'gu',
);
const beforeYears = /(?<!\p{L})\p{L}+(?=jahrig)/gu;
const korean = /(?<!\p{L})(열)? ?(한|두|세|네|다섯|여섯|일곱|여덟|아홉)?(?= ?살)/gu;
const han =
  /(?<!老)[一二三四五六七八九十]{1,3}(?= ?(?:[岁歲歳才]|[和と、][一二三四五六七八九十]{1,3} ?[岁歲歳才]))/g;

/** "六岁", "여섯 살", "fünfjährig" */
const withYears = (text: string) =>
  withBabyYears(text)
    .replace(han, (number) => String(hanNumber(number)))
    .replace(korean, (all, ten?: string, one?: string) =>
      ten || one ? ` ${(ten ? 10 : 0) + (one ? numberOf(one) : 0)}` : all,
    )
    .replace(/\bonce(?= (?:y \p{L}+ )?anos)/gu, '11')
    .replace(beforeYears, (word) => (numberOf(word) ? `${numberOf(word)} ` : word));

/** "Aged six and nine" */
const withDigits = lately((text: string) =>
  withYears(text).replace(words, (word) =>
    article.test(word) || /^\p{Script=Latin}+ /u.test(word) ? word : String(numberOf(word)),
  ),
);

const twins = new RegExp(anyOf([...twinWords.keys()]), 'u');
/** How many children are twins. */
export const twinsIn = (text: string): number => twinWords.get(twins.exec(text)?.[0] ?? '') ?? 0;

/** How old the children are, where a text says it: "aged 6 and 9", "6 et 9 ans", "6歳と9歳". It is plain. */
export function readAges(text: string): number[] {
  const said = withDigits(text);
  const found = [...said.matchAll(ages)]
    .filter(([, isLed, list]) => isLed || hasUnit.test(list))
    .flatMap(({ 2: list, index }) =>
      list.match(/\d+/g)!.map((years) => ({ years: Number(years), index })),
    )
    .filter(({ years }) => years < 18);
  const count = twinsIn(text);
  const at = twins.exec(said)?.index ?? 0;
  // "Our twins are 5, and their brother 2"
  const shared = found.find(({ index }) => index >= at) ?? found.at(-1);
  return found.flatMap((each) =>
    Array.from({ length: count > 0 && each === shared ? count : 1 }, () => each.years),
  );
}

const [young, grown] = ['\u0001', '\u0002'];
/** "My 7-year-old niece", "mon neveu de 10 ans" and "my boys, 8 and 11" are children. */
const youngOne = `(?:${wordsOf('companion')}|${wordsOf('youngOnes')})`;
const youngOnes = new RegExp(
  ` ?(?:${young}+ ?[の的]? ?${youngOne}|${youngOne},? ?(?:\\(|${of} ?)?${young}+) ?`,
  'gu',
);
/** "My 25 year old son" and "our kids, 19 and 21" are grown-ups, who count as friends do. */
const grownChildren = new RegExp(
  ` ?(?:(${grown}+) ?[の的]? ?${wordsOf('children')}|${wordsOf('children')},? ?(?:\\(|(?:${of}|${isOfAge}|${wordsOf('aged')}) ?)?(${grown}+)) ?`,
  'gu',
);
const betweenHan = new RegExp(
  `(?<=\\p{Script=Han})[${young}${grown}]+ ?[的の]?(?=\\p{Script=Han})`,
  'gu',
);
const marks = new RegExp(` ?\\(?[${young}${grown}]+\\)? ?`, 'g');

/** So that an age is no number of people: "two kids aged 6 and 9", "my 75 year old mother", "一个4岁的孩子". */
export const withoutAges = (text: string): string =>
  withDigits(text)
    .replace(ages, (all, led: string | undefined, list: string) => {
      if (!led && !hasUnit.test(list)) return all;
      const years = list.match(/\d+/g)!.map(Number);
      return `${led ?? ''}${years.map((age) => (age < 18 ? young : grown)).join('')}`;
    })
    .replace(youngOnes, ' son ')
    .replace(grownChildren, (_, before = '', after = '') => ` ${(before + after).length} friends `)
    .replace(betweenHan, '')
    .replace(marks, ' ');
