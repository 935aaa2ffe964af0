import { languageCodes, numberOf, numberSource, ordinalWords } from '../../words/lexicon';
import { anyOf, plainText } from '../../words/plainText';
import { markMonths } from '../markMonths';
import { readDates } from '../readDates';
import { afterPlain } from './rawText';

/** The beginning of a day in a written plan: "Day 2: Belém", "Mon 3 May", "第一天", "Samstag". */
export interface DayHeading {
  /** Which day of the trip it is, from 1. */
  number: number | null;
  date: string | null;
  /** From 0, Sunday. */
  weekday: number | null;
  /** "Day 1-3" and "3 to 5 May" tell of several. */
  days: number;
  title: string;
}

const ordinals = anyOf([...ordinalWords.keys()]);
const day = '(?:day|tag|jour|dia|اليوم|يوم)';
const joint = '(?: ?(?:-|&|\\+|/) ?|,? (?:and|to|bis|und|a|au|et|y) )';

const numbered = [
  `${day} ?(${numberSource}|${ordinals})(?:${joint}(?:${day} ?)?(\\d{1,2}))?`,
  `(?:the |le |el |der )?(${ordinals}) ${day}`,
  `(\\d{1,2})(?:\\.|e|er|eme|st|nd|rd|th) ${day}`,
  `第 ?(${numberSource}) ?[天日]`,
  `(\\d{1,2}) ?(?:일차|日目)`,
  `d ?(\\d{1,2})(?:-d?(\\d{1,2}))?`,
].map((source) => new RegExp(`^(?:${source})(?![\\d\\p{Script=Latin}])`, 'u'));

/** The names of a day of the week. In Chinese, Japanese and Korean the short ones are also other words. */
const weekdays = Array.from({ length: 7 }, (_, index) => {
  const date = new Date(Date.UTC(2024, 8, 1 + index));
  const nameIn = (code: string, weekday: 'long' | 'short') =>
    date.toLocaleDateString(code, { weekday, timeZone: 'UTC' });
  return languageCodes.flatMap((code) => [
    nameIn(code, 'long'),
    ...(['ja', 'ko'].includes(code) ? [] : [nameIn(code, 'short').replace('.', '')]),
  ]);
});
/** "(土)", also after a date in the same brackets: "(3/27 土)" */
const shortWeekday = '(?:\\(|(?<=\\d[ ,・]?))\\p{L}曜?\\)';
const anyWeekday = new RegExp(`${anyOf(weekdays.flat())}\\.?|${shortWeekday}`, 'gu');

const [dayBefore, datedAfter] = [
  /(?<![\d/.:-])\d{1,2}(?:st|nd|rd|th|er|\.)?[ /-]$/,
  /^\W*\d{1,2}(?:er|\.)? ?(?:de )?(?:m\d|[/.]\d)/,
];
/** "Mar" is also a month: in "14 Mar" and "Mar 14", and not in "mar 16 de marzo". */
function isMonth(said: string, at: number, text: string): boolean {
  if (!/m\d/.test(markMonths(`1 ${said}`))) return false;
  const after = text.slice(at + said.length);
  return (
    dayBefore.test(text.slice(0, at)) ||
    (/^\W*\d/.test(after) && !datedAfter.test(markMonths(after)))
  );
}
export const withoutWeekdays = (plain: string): string =>
  plain.replace(anyWeekday, (said, at: number, text: string) =>
    isMonth(said, at, text) ? said : ' ',
  );

const onlyWeekday = weekdays.map((names) => new RegExp(`^${anyOf(names)}\\.?(?= ?[:-]| ?$)`, 'u'));

/** "(Monday):" between the number of a day and what it is about. */
const leadingWeekday = new RegExp(
  `^\\(?(?:${anyWeekday.source})\\)? ?(?=[:,)–-]|(?<=\\) )|$)`,
  'iu',
);

/** What stands between a day and what it is about, and between that and the next day. */
const withoutLead = (text: string) => text.replace(/^[\s:,.|()[\]–—-]+|[\s,;、。]+$/g, '');

/** In Chinese, Japanese and Korean, "5/3" is 3 May, and the year comes first. */
const easternDate = /(?<![\d/])(?:(\d{4})[/年] ?)?(\d{1,2})[/月] ?(\d{1,2})(?![\d/])日?/g;
const plainDate = (_: string, year: string | undefined, month: string, date: string) =>
  year ? [year, month.padStart(2, '0'), date.padStart(2, '0')].join('-') : `${month}月${date}日`;

/** The longest beginning of a text that is nothing but a date, or two. */
function leadingDates(text: string, today: string, isEastern: boolean) {
  const words = [...text.matchAll(/(?:[^\s:)]|:(?=\d))+[\s:)]*/g)].slice(0, 9);
  for (const last of words.toReversed()) {
    const length = last.index + last[0].length;
    const said = withoutWeekdays(plainText(text.slice(0, length)));
    const head = isEastern ? said.replace(easternDate, plainDate) : said;
    if (!/\d/.test(head)) return null;
    const { fromDate, days, rest } = readDates(head.replace(/\s+/g, ' ').trim(), today);
    if (fromDate && !/[\p{L}\d]/u.test(rest)) {
      return { date: fromDate, days: days ?? 1, title: withoutLead(text.slice(length)) };
    }
  }
  return null;
}

export function dayHeading(written: string, today: string): DayHeading | null {
  // Wide brackets stand without blanks.
  const line = written.replace(/ ?（/g, ' (').replace(/） ?/g, ') ').trim();
  const plain = plainText(line);
  const isEastern = /[\p{Script=Han}\p{Script=Hangul}]/u.test(line);
  for (const pattern of numbered) {
    const found = pattern.exec(plain);
    if (!found) continue;
    const word = found[1];
    const number = ordinalWords.get(word) ?? numberOf(word);
    const said = afterPlain(line, found[0])
      .replace(/^[は는]/, '')
      .trim();
    const title = withoutLead(said.replace(leadingWeekday, ''));
    const dated = leadingDates(title, today, isEastern);
    const days = Math.max(1, Number(found[2] ?? number) - number + 1);
    return { number, weekday: null, days, date: dated?.date ?? null, title: dated?.title ?? title };
  }
  const dated = leadingDates(line, today, isEastern);
  if (dated) return { ...dated, number: null, weekday: null };
  const weekday = onlyWeekday.findIndex((pattern) => pattern.test(plain));
  if (weekday < 0) return null;
  const name = onlyWeekday[weekday].exec(plain)![0];
  const title = withoutLead(afterPlain(line, name));
  return { number: null, date: null, weekday, days: 1, title };
}
