import {
  countedSource,
  has,
  numberOf,
  numberSource,
  spanPattern,
  spanWords,
  wordsOf,
} from '../words/lexicon';

type Unit = 'hour' | 'day' | 'night' | 'week' | 'month';
const counted = (unit: Unit) => new RegExp(countedSource(unit), 'gu');

const units = [
  { pattern: counted('month'), days: (count: number) => Math.round(count * 30) },
  { pattern: counted('week'), days: (count: number) => count * 7 },
  { pattern: counted('day'), days: (count: number) => count },
  { pattern: counted('night'), days: (count: number) => count + 1 },
  { pattern: counted('hour'), days: (count: number) => Math.ceil(count / 24) },
];

/** "Day 1 ... Day 2 ...": a written plan, as people paste them. */
const headings = /(?:day|tag|jour|dia|giorno|第) ?(\d{1,2})(?!\d)|(\d{1,2})日目/gu;

const spans = new RegExp(spanPattern.source, 'gu');
const weekends = new RegExp(wordsOf('weekend'), 'gu');

/** How many days a request asks for, in text without dates. */
export function readLength(said: string): number | null {
  // "un week-end" is no week.
  const text = said.replace(weekends, ' ');
  const headed = [...text.matchAll(headings)].map((found) => Number(found[1] ?? found[2]));
  if (headed.includes(1) && headed.includes(2)) return Math.max(...headed);
  // "2泊3日" and "3박 4일" name nights and days; the days count.
  const both = /\d+\s*[泊박晚夜]\s*(\d+)\s*[日일天]/u.exec(text);
  if (both) return Number(both[1]);
  if (has(said, 'longWeekend')) return 3;
  for (const { pattern, days } of units) {
    const [found] = text.matchAll(pattern);
    const count = found ? numberOf(found[1]!) : 0;
    if (count > 0) return days(count);
  }
  const span = spanPattern.exec(text);
  if (span) return spanWords.get(span[0])!;
  if (has(said, 'weekend')) return 2;
  return /(?<!\p{L})(?:week|woche|semaine|semana)(?!\p{L})/u.test(text) ? 7 : null;
}

/** "3 days Rome, 2 days Florence": the days of each place, when each has its own. */
export function readStays(said: string, places: number): number[] | null {
  if (places < 2) return null;
  // "يومان" is a number and its days in one word.
  const text = said.replace(spans, (span) => ` ${spanWords.get(span)} days `);
  if (has(text, 'each')) {
    const length = readLength(text);
    return length === null ? null : Array.from({ length: places }, () => length);
  }
  for (const { pattern, days } of units) {
    // "3 days in Rome and 2 in Florence"
    const orBare = new RegExp(`${pattern.source}|(${numberSource}) ${wordsOf('in')}`, 'gu');
    const counts = [...text.matchAll(orBare)].map((found) => numberOf((found[1] ?? found[2])!));
    if (counts.length !== places || counts.includes(0)) continue;
    // The day after a night belongs to the next place, but for the last one.
    const unit = days(2) - days(1);
    return counts.map((count, at) => (at < places - 1 ? count * unit : days(count)));
  }
  return null;
}
