/*
 * Turns months written in many ways into marks such as "m6", and days in Chinese numerals into
 * figures. `markMonths` first rewrites numerals, then marks numbered months, then "may" where its
 * neighbours make it a month, and last the names from patterns that are built once and kept.
 * `markSlashes` does the same for "18/06" on its own, and returns the text as it is when nothing
 * tells day from month.
 */
import { languageCodes } from '../words/lexicon';
import { anyOf, plainText } from '../words/plainText';
import { withDayFigures, withMayFigures } from './ordinalDays';

/**
 * In the order of the months, but for the thirteenth, which counts as September again.
 */
const shortNames = 'jan feb mar apr may jun jul aug sep oct nov dec sept'.split(' ');

/** "May" is also a verb, and "آب" a father. */
const ordinaryMonths = ['may', 'اب'];

let months: [RegExp, number][] | null = null;

/** Month names in all languages, each replaced by a mark such as "m6". */
function monthPatterns(): [RegExp, number][] {
  months ??= Array.from({ length: 12 }, (_, index) => {
    const date = new Date(Date.UTC(2024, index, 15));
    // Japanese, Korean and Chinese months are numbers before 月 or 월, which `markMonths` marks
    // without these patterns.
    const names = [...languageCodes, 'ar-SY', 'ar-MA', 'ar-TN', 'ar-DZ'].flatMap((code) =>
      ['ja', 'ko', 'zh'].includes(code)
        ? []
        : [date.toLocaleDateString(code, { month: 'long', timeZone: 'UTC' })],
    );
    // "Mar" is also the Spanish sea, so that short names count only beside a day.
    const short = [
      ...shortNames.filter((_, at) => (at === 12 ? 8 : at) === index),
      ...['de', 'es', 'fr'].map((code) =>
        date.toLocaleDateString(code, { month: 'short', timeZone: 'UTC' }).replace('.', ''),
      ),
    ];
    const isWord = (name: string) => ordinaryMonths.includes(plainText(name));
    const safe = names.filter((name) => !isWord(name));
    const beside = anyOf([...short, ...names.filter(isWord)]);
    // Full names need no day. The others need a digit and one space before them, or a space and a
    // digit behind: "12 mar" and "mar 12" count, "mar" alone doesn't.
    const source = `${anyOf(safe)}|(?<=\\d(?:st|nd|rd|th|\\.)? )${beside}|${beside}(?= \\d)`;
    return [new RegExp(source, 'gu'), index + 1] as [RegExp, number];
  });
  return months;
}

const eastern = '一二三四五六七八九十';
/** Up to 31. */
export const hanNumber = (han: string) => {
  // "二十三" splits into "二" and "三", which gives 2 * 10 + 3; with nothing before "十" it is a single
  // ten.
  const [tens, ones = ''] = han.includes('十') ? han.split('十') : ['', han];
  const ten = han.includes('十') ? (tens ? eastern.indexOf(tens) + 1 : 1) : 0;
  // The space is found nowhere, so that "十" gives 10 + (-1) + 1 = 10. An empty string would be
  // found at 0 and make it 11.
  return ten * 10 + eastern.indexOf(ones || ' ') + 1;
};
const hanMonth = new RegExp(`(?<![${eastern}])(十[一二]?|[一二三四五六七八九])月`, 'g');
/**
 * "三日間" is a length and stays as it is.
 */
const hanDay = new RegExp(
  `(?<=^|[月至到从, -])([${eastern}]{1,3})(?=[日号號](?!間|游))|([${eastern}]{1,3})(?=日(?:に|まで|から|の便))`,
  'g',
);
const koreanMonths = ['일', '이', '삼', '사', '오', '유', '칠', '팔', '구', '시', '십일', '십이'];
/**
 * Before "요일" the "월" belongs to Monday, "월요일".
 */
const koreanMonth = new RegExp(`(?<!\\p{L})(${koreanMonths.join('|')})월(?!요일)`, 'gu');

/** "十月三日", "시월" */
const withDigits = (text: string) =>
  text
    .replace(hanMonth, (_, month: string) => `${hanNumber(month)}月`)
    .replace(hanDay, (day) => String(hanNumber(day)))
    .replace(koreanMonth, (_, month: string) => `${koreanMonths.indexOf(month) + 1}월`);

/** "Die ersten zwei Juliwochen", "ein Maiwochenende" */
const germanCompound =
  /(januar|februar|marz|april|mai|juni|juli|august|september|oktober|november|dezember)(?=woche)/g;

/** "من 10 لـ 14" */
const arabicTo = /(?<=\d) *(?:ل|لحد|لغايه|لين) ?(?=\d|ال\p{L}+ \d)/gu;

export function markMonths(text: string): string {
  // Numerals must be figures by now, since only figures are marked here: "十月三日" becomes "10月3日"
  // and then " m10 3日".
  let marked = withDigits(withMayFigures(text.replace(germanCompound, '$1 '))).replace(
    /(?<!\d)(1[0-2]|[1-9])\s*[月월]/g,
    ' m$1 ',
  );
  marked = marked.replace(/\b(in|of|this|next|early|mid|late|for|during) may\b|\bmay$/g, (match) =>
    match.replace('may', ' m5 '),
  );
  for (const [pattern, month] of monthPatterns()) marked = marked.replace(pattern, ` m${month} `);
  // Spaces are merged but not trimmed: "june" ends as " m6 ", and `isMonthName` needs both of its
  // spaces.
  return withDayFigures(marked)
    .replace(/(?<=m\d+ )の ?(?=\d)/g, '')
    .replace(arabicTo, ' الي ')
    .replace(/\s+/g, ' ');
}

/** Some month is also the name of a town. */
export const isMonthName = (word: string) => /^ m\d+ $/.test(markMonths(word));

/**
 * A longer row such as "1/2/3" is no date, nor is one with a year that doesn't begin with 20.
 */
const slashed = /(?<![\d/])(\d\d?)\/(\d\d?)(?:\/(20\d\d))?(?![\d/])/g;

/** Who writes these names the month first. */
const easternSigns = /[\p{Script=Han}\p{Script=Hangul}\u3040-\u30ff]/u;

/** "18/06" and "6/18" are clear; of "6/12" only the traveller knows whether it is in June. */
export function markSlashes(text: string, query = text, isDayBefore = false): string {
  const found = [...text.matchAll(slashed)];
  const isEastern = easternSigns.test(query);
  const [firsts, seconds] = [1, 2].map((part) => found.map((date) => Number(date[part])));
  // "3/8 - 8/8" is within a month.
  const isSame = found.length > 1 && new Set(seconds).size === 1 && new Set(firsts).size > 1;
  // One clear date decides for all: in "18/6 - 2/7" the 18 makes the 2 a day too.
  const isDayFirst = firsts.some((first) => first > 12) || ((isSame || isDayBefore) && !isEastern);
  if (!isDayFirst && !isEastern && !seconds.some((second) => second > 12)) return text;
  return text.replace(slashed, (said, first: string, second: string, year = '') => {
    const [day, month] = isDayFirst ? [first, second] : [second, first];
    // "27/28 March"
    if (Number(month) > 12) return said;
    // The month goes first in eastern texts and the day elsewhere: "6/18" gives "m6 18" or "18
    // m6".
    return isEastern
      ? `${year && `${year}年`} m${Number(month)} ${Number(day)}`
      : `${Number(day)} m${Number(month)} ${year} `;
  });
}
