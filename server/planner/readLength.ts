import { has, numberOf, numberSource, spanPattern, spanWords, wordsOf } from './lexicon';

const counted = (unit: 'day' | 'night' | 'week' | 'month') =>
  new RegExp(`(${numberSource})[ -]?(?:\\p{L}+ )?(?:${wordsOf(unit)})`, 'u');

const units = [
  { pattern: counted('month'), days: (count: number) => Math.round(count * 30) },
  { pattern: counted('week'), days: (count: number) => count * 7 },
  { pattern: counted('day'), days: (count: number) => count },
  { pattern: counted('night'), days: (count: number) => count + 1 },
];

/** "Day 1 ... Day 2 ...": a written plan, as people paste them. */
const headings = /(?:day|tag|jour|dia|giorno|第) ?(\d{1,2})(?!\d)|(\d{1,2})日目/gu;

/** How many days a request asks for, in text without dates. */
export function readLength(text: string): number | null {
  const headed = [...text.matchAll(headings)].map((found) => Number(found[1] ?? found[2]));
  if (headed.includes(1) && headed.includes(2)) return Math.max(...headed);
  // "2泊3日" and "3박 4일" name nights and days; the days count.
  const both = /\d+\s*[泊박晚夜]\s*(\d+)\s*[日일天]/u.exec(text);
  if (both) return Number(both[1]);
  if (has(text, 'longWeekend')) return 3;
  for (const { pattern, days } of units) {
    const found = pattern.exec(text);
    const count = found ? numberOf(found[1]!) : 0;
    if (count > 0) return days(count);
  }
  const span = spanPattern.exec(text);
  if (span) return spanWords.get(span[0])!;
  if (has(text, 'weekend')) return 2;
  return /(?<!\p{L})(?:week|woche|semaine|semana)(?!\p{L})/u.test(text) ? 7 : null;
}
