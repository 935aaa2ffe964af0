import { countedSource, numberOf, numberSource, wordsOf } from '../words/lexicon';

type People = 'children' | 'baby' | 'adults' | 'grownUps' | 'companions' | 'couples';

/** "two small children", "子供2人", "아이 둘". */
export const countOf = (unit: People) => {
  // "夫婦2組" are four, "夫婦2人" only two.
  const counter = unit === 'couples' ? '[組组对쌍]' : '(?:[人명名]|个(?!人))';
  // "부부 둘" are only two as well.
  const bare = unit === 'couples' ? '(?!)' : '[하둘셋넷]';
  // "أولادي الثلاثة"
  const after = `(\\d+|열[한두]?|다섯|여섯|일곱|여덟|아홉|[一二三四五六七八九十两한두세네]) ?${counter}|(?:ال)?(${bare}|(?<=ال)${numberSource})`;
  return new RegExp(`${countedSource(unit)}|(?:${wordsOf(unit)}) ?(?:${after})`, 'gu');
};

const units = (['day', 'night', 'week', 'month'] as const).map(wordsOf).join('|');
/** In "4 days kids", nobody is counted. */
const lengths = new RegExp(`\\d+ ?(?:${units})`, 'gu');

/** Nobody plans for more. */
export const most = 20;

const counted = (text: string, pattern: RegExp): number[] =>
  [...text.replace(lengths, ' , ').matchAll(pattern)].map(([, before, after, word]) =>
    Math.min(most, numberOf(before ?? after ?? word)),
  );

/** "Two sons and a daughter" are three. */
export const countAll = (text: string, pattern: RegExp): number =>
  Math.min(
    most,
    counted(text, pattern).reduce((sum, number) => sum + number, 0),
  );

/** "5 people, 2 of them adults": the first number is that of everybody. */
export const countFirst = (text: string, pattern: RegExp): number => counted(text, pattern)[0] ?? 0;
