import { addDays, easterOf, weekdayOf } from '../guide/calendar';
import {
  aheadWords,
  feastWords,
  has,
  languageCodes,
  numberOf,
  numberSource,
  ordinalWords,
  wordsOf,
} from '../words/lexicon';
import { anyOf, plainText } from '../words/plainText';

/** Days that are named as seen from today, each as a mark: "t1" is tomorrow, "w5" Friday, "w12" the one in next week. */
const isWeekday = (mark: string) => mark.startsWith('w');
const numberIn = (mark: string) => Number(mark.slice(1));

/** Monday is 1. */
const numberOfWeekday = (date: string) =>
  ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'].indexOf(weekdayOf(date)) + 1;

const namesOf = (number: number, weekday: 'long' | 'short') => {
  const date = new Date(Date.UTC(2024, 0, number));
  return languageCodes.map((code) => date.toLocaleDateString(code, { weekday, timeZone: 'UTC' }));
};

/** "周五", but not the 周 of "三周". */
const chinese = ['一', '二', '三', '四', '五', '六', '[日天]'].map(
  (name) => `(?<![\\d一二两兩三四五六七八九十几])(?:周|週|礼拜|禮拜|星期)${name}`,
);
const moreNames: Record<number, string[]> = {
  1: ['Tues'],
  2: ['Weds'],
  3: ['Thurs', 'Thur'],
  5: ['Sonnabend'],
};
const weekdays = Array.from({ length: 7 }, (_, index) => {
  const names = namesOf(index + 1, 'long').filter((name) => !name.startsWith('星期'));
  const short = names.flatMap((name) => /^.曜/.exec(name)?.[0] ?? []);
  const more = moreNames[index] ?? [];
  const source = `${anyOf([...names, ...short, ...more])}|${chinese[index]}`;
  return new RegExp(`${source}|(?<=\\()${'月火水木金土日'[index]}(?=\\))`, 'gu');
});

/** Short names mean many things, so that they count only in "Fri-Sun" and "Do bis So". */
const shortNames = new Map(
  Array.from({ length: 7 }, (_, index) => index + 1).flatMap((number) =>
    namesOf(number, 'short')
      .filter((name) => /^\p{Script=Latin}/u.test(name))
      .map((name) => [plainText(name.replace('.', '')), number] as const),
  ),
);
for (const [index, names] of Object.entries(moreNames))
  for (const name of names) shortNames.set(plainText(name), Number(index) + 1);
const anyShort = `(${anyOf([...shortNames.keys()])})\\.?`;
const shortSpan = new RegExp(`${anyShort}(?: ?- ?| (?:to|till|until|bis|au) )${anyShort}`, 'gu');
/** "Fr 22 Uhr"; "so 9 Uhr" may mean "about". */
const shortAtClock = new RegExp(
  `(?!so(?!\\p{L}))${anyShort},? (?=(?:at |um )?\\d{1,2}(?:[:.]\\d\\d|(?: ?(?:uhr|h|am|pm)(?!\\p{L}))))`,
  'gu',
);
/** In "Fri 8 January" they say nothing new. */
const shortBeside = new RegExp(`${anyShort},? (?=\\d{1,2}(?!\\d))`, 'gu');

/** "Sonntagabend" */
const partOfDay =
  /(?<=tag|mittwoch|sonnabend)(?:fruh|morgen|vormittag|mittag|nachmittag|abend|nacht)s?(?!\p{L})/gu;
const mornings = new RegExp(wordsOf('mornings'), 'gu');
/** "اليوم 2" and "اليوم الأول" are days of a plan, and "ذلك اليوم" is that day. */
const dayOfPlan = `(?<=اليوم) ?(?:\\d|${anyOf([...ordinalWords.keys(), 'الأخير'])})`;
const ahead = new RegExp(
  `(?<!(?:ذلك|هذا|نفس) )${anyOf([...aheadWords.keys()])}(?!${dayOfPlan})`,
  'gu',
);
const unit = `(?:(${wordsOf('day')})|${wordsOf('week')})`;
/** "Three days after" ends there; in "Rome 3 days after Florence" it is no date. */
const hence = `(?:${wordsOf('hence')}|${wordsOf('afterwards')}(?= ?(?:$|[,.;!])))`;
const later = new RegExp(
  `${wordsOf('ahead')} (${numberSource}) ?${unit}|(${numberSource}) ?${unit} ?${hence}`,
  'gu',
);
/** Marks days that are counted from the start of a trip, where it has one: "back three days later". */
const sinceStart = 1000;
/** And these from Easter Sunday on. */
const sinceEaster = 2000;
/** The most days that a feast comes before Easter. */
const lent = 50;
const feasts = new RegExp(anyOf([...feastWords.keys()]), 'gu');
/** And these are feasts with a date of their own. */
const sinceFeasts = 3000;
const thursday = 4;
const datedFeasts: { words: RegExp; dateIn: (year: number) => string }[] = [
  {
    words: new RegExp(wordsOf('thanksgiving'), 'gu'),
    // The fourth Thursday of November.
    dateIn: (year) => dateOfMark(`w${thursday}`, `${year}-11-21`),
  },
  {
    words: new RegExp(
      `(?<!(?:chinese|lunar|in the|before|until|and|avant le|et le|vor|bis|und|antes de|hasta|قبل|حتي) |旧)${wordsOf('newYear')}`,
      'gu',
    ),
    dateIn: (year) => `${year}-12-31`,
  },
  { words: new RegExp(wordsOf('mayDay'), 'gu'), dateIn: (year) => `${year}-05-01` },
  { words: new RegExp(wordsOf('nationalDay'), 'gu'), dateIn: (year) => `${year}-10-01` },
];
/** "Tomorrow" and "Tuesday of next week" are the same day wherever a trip begins. */
export const fromToday = /(?<!\p{L})(?:t\d{1,3}|w\d{2}|w[89])(?!\d)/u;
/** The marks of all feasts. */
export const feastMarks = /(?<![\p{L}\d])t[23]\d{3}(?!\d)/gu;
/** So long before a feast people leave for it. */
const leaveBefore = 3;
const next = new RegExp(`${wordsOf('next')} ?w([1-7])(?!\\d)`, 'gu');

/** "من الجمعة للأحد" */
const arabicUntil = /(?<!\p{L})لل(?=(?:احد|اثنين|ثلاثاء|اربعاء|خميس|جمعه|سبت)(?!\p{L}))/gu;

/** Marks the days in plain text. */
export function markDays(text: string): string {
  const feasted = datedFeasts.reduce(
    (left, { words }, at) => left.replace(words, ` t${sinceFeasts + at} `),
    text,
  );
  let marked = feasted
    .replace(arabicUntil, 'الي ال')
    .replace(feasts, (feast) => ` t${sinceEaster + lent + feastWords.get(feast)!} `)
    .replace(partOfDay, ' ')
    .replace(mornings, ' ')
    .replace(later, (_, before?: string, day?: string, after?: string, lastDay?: string) => {
      const count = numberOf((before ?? after)!);
      return ` t${sinceStart + count * (day || lastDay ? 1 : 7)} `;
    })
    .replace(ahead, (word) => ` t${aheadWords.get(word)} `)
    .replace(
      shortSpan,
      (_, from: string, to: string) => ` w${shortNames.get(from)} - w${shortNames.get(to)} `,
    );
  marked = marked.replace(shortAtClock, (_, day: string) => ` w${shortNames.get(day)} `);
  if (/m\d|\d\.\d/.test(marked)) marked = marked.replace(shortBeside, '');
  for (const [index, pattern] of weekdays.entries()) {
    marked = marked.replace(pattern, ` w${index + 1} `);
  }
  marked = marked.replace(/\s+/g, ' ').replace(/ (?=,)/g, '');
  const weeks = has(text, 'weekAfterNext') ? 2 : has(marked, 'nextWeek') ? 1 : 0;
  return marked.replace(
    weeks ? / w([1-7])(?!\d)/g : next,
    (_, day: string) => ` w${Number(day) + 7 * (weeks || 1)}`,
  );
}

/** The next time that a feast comes. */
function feastAfter(since: string, fromEaster: number): string {
  const year = Number(since.slice(0, 4));
  const date = addDays(easterOf(year), fromEaster);
  return date >= since ? date : addDays(easterOf(year + 1), fromEaster);
}

/**
 * From which day on the weekdays beside a feast are counted: "Friday to Monday" at Easter is not the next
 * Friday. Null without a feast, or where a day is named as seen from today.
 */
export function weekOfFeast(marked: string, today: string): string | null {
  const [feast] = marked.match(feastMarks) ?? [];
  if (!feast || /(?<![\p{L}\d])t\d{1,3}(?!\d)/u.test(marked)) return null;
  const before = addDays(dateOfMark(feast, today), -leaveBefore - 1);
  return before > today ? before : today;
}

/** The date of a mark, or the first one after the day on which a trip begins. */
export function dateOfMark(mark: string, today: string, begins?: string): string {
  const number = numberIn(mark);
  if (!isWeekday(mark) && number >= sinceFeasts) {
    const { dateIn } = datedFeasts[number - sinceFeasts];
    const since = begins ?? today;
    const year = Number(since.slice(0, 4));
    return dateIn(year) >= since ? dateIn(year) : dateIn(year + 1);
  }
  if (!isWeekday(mark) && number >= sinceEaster)
    return feastAfter(begins ?? today, number - sinceEaster - lent);
  if (!isWeekday(mark))
    return number < sinceStart
      ? addDays(today, number)
      : addDays(begins ?? today, number - sinceStart);
  if (number > 7 && !begins) return addDays(today, number - numberOfWeekday(today));
  const from = begins ?? today;
  return addDays(from, ((number - numberOfWeekday(from) + 6) % 7) + 1);
}
