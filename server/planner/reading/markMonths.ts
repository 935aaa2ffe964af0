import { languageCodes } from '../words/lexicon';
import { anyOf, plainText } from '../words/plainText';

const shortNames = 'jan feb mar apr may jun jul aug sep oct nov dec sept'.split(' ');

let months: [RegExp, number][] | null = null;

/** Month names in all languages, each replaced by a mark such as "m6". */
function monthPatterns(): [RegExp, number][] {
  months ??= Array.from({ length: 12 }, (_, index) => {
    const date = new Date(Date.UTC(2024, index, 15));
    const names = [...languageCodes, 'ar-SY', 'ar-MA'].flatMap((code) =>
      ['ja', 'ko', 'zh'].includes(code)
        ? []
        : [date.toLocaleDateString(code, { month: 'long', timeZone: 'UTC' })],
    );
    // "may" is also a verb and "mar" the Spanish sea, so those two count only beside a day.
    const short = shortNames.filter((name, at) => (at === 12 ? 8 : at) === index);
    const safe = names.filter((name) => plainText(name) !== 'may');
    const beside = anyOf([...short, ...(index === 4 ? ['may'] : [])]);
    const source = `${anyOf(safe)}|(?<=\\d(?:st|nd|rd|th)? )${beside}|${beside}(?= \\d)`;
    return [new RegExp(source, 'gu'), index + 1] as [RegExp, number];
  });
  return months;
}

export function markMonths(text: string): string {
  let marked = text.replace(/(?<!\d)(1[0-2]|[1-9])\s*[月월]/g, ' m$1 ');
  marked = marked.replace(/\b(in|of|this|next|early|mid|late|for|during) may\b|\bmay$/g, (match) =>
    match.replace('may', ' m5 '),
  );
  for (const [pattern, month] of monthPatterns()) marked = marked.replace(pattern, ` m${month} `);
  return marked.replace(/\s+/g, ' ');
}

/** Some month is also the name of a town. */
export const isMonthName = (word: string) => /^ m\d+ $/.test(markMonths(word));

const slashed = /(?<![\d/])(\d\d?)\/(\d\d?)(?:\/(20\d\d))?(?![\d/])/g;

/** "18/06" and "6/18" are clear; of "6/12" only the traveller knows whether it is in June. */
export function markSlashes(text: string): string {
  const found = [...text.matchAll(slashed)];
  const isDayFirst = found.some(([, first]) => Number(first) > 12);
  if (!isDayFirst && !found.some(([, , second]) => Number(second) > 12)) return text;
  return text.replace(slashed, (_, first: string, second: string, year = '') => {
    const [day, month] = isDayFirst ? [first, second] : [second, first];
    return `${Number(day)} m${Number(month)} ${year} `;
  });
}
