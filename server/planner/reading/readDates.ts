import { addDays, daysFromTo, weekdayOf } from '../guide/calendar';
import { has } from '../words/lexicon';
import { markMonths, markSlashes } from './markMonths';
import { dateOfMark, markDays } from './spokenDays';

export interface ReadDates {
  fromDate: string | null;
  /** From the last date, when one was given. */
  days: number | null;
  month: number | null;
  /** The text without its dates, so that a day of the month is not taken for a length. */
  rest: string;
  /** The same with what may be other dates. */
  more: string;
  /** The date is that of the way back: "return June 14". */
  isBack: boolean;
}

const pad = (value: number | string) => String(value).padStart(2, '0');

function isDate(year: number, month: number, day: number): boolean {
  const date = new Date(Date.UTC(year, month - 1, day));
  return date.getUTCMonth() === month - 1 && date.getUTCDate() === day;
}

/** The next time that this day comes, unless the year is given. */
function dateOf(today: string, month: number, day: number, year?: string): string | null {
  const thisYear = Number(year ?? today.slice(0, 4));
  if (!isDate(thisYear, month, day)) return null;
  const date = `${thisYear}-${pad(month)}-${pad(day)}`;
  return year || date >= today ? date : `${thisYear + 1}${date.slice(4)}`;
}

export const joints =
  "to|until|till|through|and|bis|zum|den|al|a|au|jusqu'au|hasta|el|y|et|und|から|至|到|부터|الي|حتي";
const between = String.raw`(?:,(?= (?:${joints}) ))?(?:[ /-]|(?:${joints})(?= |m|\d)){1,6}`;
const ordinal = String.raw`(?:st|nd|rd|th|er|\.|日|号|號|일)?`;
const year = String.raw`(?:[ ,年]*(20\d\d))?`;
const notLength = String.raw`(?![\d]|日間|日游|일간| ?[-]?(?:days?|tage?n?|jours?|dias?|nights?|weeks?|天|泊|박|weeks|wochen?|semanas?|semaines?|ايام|يوم))`;

const forms: { pattern: RegExp; read: (found: string[]) => (string | undefined)[] }[] = [
  // "2027-06-03 to 2027-06-08": first month, day, year, then last month, day, year.
  {
    pattern: new RegExp(
      String.raw`(20\d\d)-(\d\d?)-(\d\d?)(?:${between}(20\d\d)-(\d\d?)-(\d\d?))?`,
      'u',
    ),
    read: ([, y, m, d, y2, m2, d2]) => [m, d, y, m2, d2, y2],
  },
  // "3.6. - 8.6."
  {
    pattern: new RegExp(
      String.raw`(?<![\dwt])(\d\d?)\.(\d\d?)\.(20\d\d)?(?:${between}(\d\d?)\.(\d\d?)\.(20\d\d)?)?`,
      'u',
    ),
    read: ([, d, m, y, d2, m2, y2]) => [m, d, y ?? y2, m2, d2, y2 ?? y],
  },
  // "from 3 to 8 June", "28 June to 4 July"
  {
    pattern: new RegExp(
      String.raw`(?<![\dwt])(\d\d?)${ordinal}(?: ?(?:de|of)? ?m(\d+))?${between}(\d\d?)${ordinal} ?(?:de |of )?m(\d+)(?: de)?${year}`,
      'u',
    ),
    read: ([, d, m, d2, m2, y]) => [m ?? m2, d, y, m2, d2, y],
  },
  // "June 3 to 8", "6月28日から7月4日"
  {
    pattern: new RegExp(
      String.raw`m(\d+) (\d\d?)${ordinal}${between}(?:m(\d+) )?(\d\d?)${ordinal}${notLength}${year}`,
      'u',
    ),
    read: ([, m, d, m2, d2, y]) => [m, d, y, m2 ?? m, d2, y],
  },
  // "3 June", "3. Juni"
  {
    pattern: new RegExp(
      String.raw`(?<![\dwt])(\d\d?)${ordinal} ?(?:de |of )?m(\d+)(?: de)?${year}`,
      'u',
    ),
    read: ([, d, m, y]) => [m, d, y],
  },
  // "June 3", "6月3日"
  {
    pattern: new RegExp(String.raw`m(\d+) (\d\d?)${ordinal}${notLength}${year}`, 'u'),
    read: ([, m, d, y]) => [m, d, y],
  },
];

const article = '(?:(?:the|den|dem|der|le|el|dia|يوم) )*';
const isNumbered = /m\d|\d\.\d\d?\.|20\d\d-/;
const weekdayBefore = new RegExp(
  String.raw`w\d+ ?,? ?${article}(?=m\d+ \d|\d\d?(?!\d)${ordinal}${notLength})`,
  'gu',
);
const weekdayAfter = new RegExp(String.raw`(?<=\d${ordinal}) ?,? ?\(? ?w\d+(?: ?\))?`, 'gu');

/** "Friday 8 to Sunday 10 January": the weekdays say nothing new. */
const withoutWeekdays = (marked: string) =>
  isNumbered.test(marked) ? marked.replace(weekdayBefore, '').replace(weekdayAfter, ' ') : marked;

/** "Friday 8 to Sunday 10", "from the 8th to the 10th": the month is the next that has such a day. */
const monthless = [
  String.raw`w(?<weekday>\d+)(?!\d) ?,? ?${article}(?<first>\d\d?)${ordinal}${notLength}(?:${between}(?:w\d+ ?,? ?${article})?(?<last>\d\d?)${ordinal}${notLength})?`,
  String.raw`(?<!\p{L})(?:du|del|vom|from the) (?<first>\d\d?)${ordinal} (?:au|al|bis(?: zum)?|to the) (?<last>\d\d?)${ordinal}${notLength}`,
  String.raw`(?<first>\d\d?)[日号號일] ?(?:から|到|至|부터|-) ?(?<last>\d\d?)[日号號일]${notLength}`,
  // "on the 10th", "le 10", "10日に"
  String.raw`(?<!\p{L})(?:on the|from the|am|ab dem|le|el|desde el) (?<first>\d\d?)${ordinal}(?= *(?:$|[,;]| (?:to|in|for|with|nach|mit|fur|a|en|pour|avec|para|con)(?: |$)))`,
  String.raw`(?<!\d)(?<first>\d\d?)(?:[日일] ?(?=に|から|出発|出发|去|에(?: |$)|부터)|[号號])`,
].map((source) => new RegExp(source, 'u'));

/** The next day with this number, on a weekday that is perhaps named too. */
function dayOfMonth(since: string, number: number, weekday?: string): string | null {
  const isIt = (date: string) =>
    Number(date.slice(8)) === number &&
    (!weekday || dateOfMark(`w${weekday}`, addDays(date, -1)) === date);
  for (let ahead = 0; ahead < 366; ahead += 1) {
    if (isIt(addDays(since, ahead))) return addDays(since, ahead);
  }
  return null;
}

const upTo = String.raw`(?: ?(?:,|-|&|و|${joints})(?= )){1,3} ?`;
const spoken = new RegExp(String.raw`([wt]\d+)(?:${upTo}([wt]\d+))*`, 'u');
const spokenEnd = new RegExp(String.raw`^${upTo}([wt]\d+)`, 'u');
const spokenStart = new RegExp(String.raw`([wt]\d+)${upTo}$`, 'u');

interface Found {
  fromDate: string;
  last: string | null;
  text: string;
}

/** A date with a number in it, and the last day that may stand beside it. */
function numberedDates(marked: string, today: string, since: string): Found | null {
  for (const { pattern, read } of forms) {
    const found = pattern.exec(marked);
    if (!found) continue;
    const [text] = found;
    const [m, d, y, m2, d2, y2] = read(found);
    const fromDate = dateOf(since, Number(m), Number(d), y);
    if (!fromDate) continue;
    if (d2) return { fromDate, last: dateOf(fromDate, Number(m2), Number(d2), y2), text };
    const end = spokenEnd.exec(marked.slice(found.index + text.length));
    if (end) return { fromDate, last: dateOfMark(end[1]!, today, fromDate), text: text + end[0] };
    const start = spokenStart.exec(marked.slice(0, found.index));
    const first = start && dateOfMark(start[1]!, today);
    if (first && first < fromDate)
      return { fromDate: first, last: fromDate, text: start[0] + text };
    return { fromDate, last: null, text };
  }
  for (const pattern of monthless) {
    const found = pattern.exec(marked);
    const { first, last, weekday } = found?.groups ?? {};
    const fromDate = first ? dayOfMonth(since, Number(first), weekday) : null;
    if (!fromDate) continue;
    return { fromDate, last: last ? dayOfMonth(fromDate, Number(last)) : null, text: found![0] };
  }
  return null;
}

/** "Tomorrow", "next Friday", "from Friday to Sunday" */
function spokenDates(marked: string, today: string): Found | null {
  const found = spoken.exec(marked);
  if (!found) return null;
  const [text, first, last] = found;
  const fromDate = dateOfMark(first!, today);
  return { fromDate, last: last ? dateOfMark(last, today, fromDate) : null, text };
}

function relativeDates(text: string, today: string): Partial<ReadDates> {
  const weekday = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'].indexOf(weekdayOf(today));
  if (has(text, 'nextWeekend')) return { fromDate: addDays(today, 12 - weekday), days: 2 };
  if (has(text, 'thisWeekend')) {
    return { fromDate: addDays(today, Math.max(0, 5 - weekday)), days: weekday === 6 ? 1 : 2 };
  }
  if (has(text, 'weekAfterNext')) return { fromDate: addDays(today, 14 - weekday) };
  if (has(text, 'nextWeek')) return { fromDate: addDays(today, 7 - weekday) };
  if (has(text, 'nextMonth')) return { month: (Number(today.slice(5, 7)) % 12) + 1 };
  return {};
}

const seasonMonths = { spring: 4, summer: 7, autumn: 10, winter: 12 } as const;

const backBefore =
  /(?<!\p{L})(?:(?:back|return\w*|home|vuelta|regres\w*|volv\w*|zuruck|ruck(?:flug|reise|fahrt|kehr)|heim(?:flug|reise|fahrt)|retour|reven\w*|rentr\w*)(?! (?:to|nach|a|in|en) )|[回返帰]り?|\p{L}*عود\p{L}*|\p{L}*رجوع)[^.;]{0,12}$/u;
const backAfter = /^ ?(?:に|까지|에)? ?(?:돌아|귀국|복귀|帰|戻|返|回)/;

const isWayBack = (marked: string, { text, last }: Found) => {
  const [before = '', after = ''] = marked.split(text);
  return !last && (backBefore.test(before) || backAfter.test(after));
};

const spokenMarks = /(?<![\p{L}\d])[wt]\d+(?!\d)/gu;
const monthMark = /(?<![\p{L}\d])m(\d+)(?!\d)/u;

/** `text` is plain. Dates without a year are the next ones from `since` on. */
export function readDates(text: string, today: string, since = today): ReadDates {
  const marked = withoutWeekdays(markDays(markMonths(markSlashes(text))));
  const month = monthMark.exec(marked);
  const numbered = numberedDates(marked, today, since);
  const found = numbered ?? spokenDates(marked, today);
  const length = found?.last ? daysFromTo(found.fromDate, found.last) + 1 : 0;
  const days = length > 0 ? length : null;
  const more = found ? marked.replace(found.text, ' ') : marked;
  const rest = more.replace(spokenMarks, ' ');
  if (found && (numbered || !month)) {
    const isBack = isWayBack(marked, found);
    // "Back on 8 June, leaving on the 3rd"
    const first = isBack ? readDates(more, today) : null;
    if (first?.fromDate && first.fromDate <= found.fromDate)
      return { ...first, days: daysFromTo(first.fromDate, found.fromDate) + 1 };
    return { fromDate: found.fromDate, days, month: null, rest, more, isBack };
  }
  const none = {
    fromDate: null,
    days,
    month: null,
    rest: rest.replace(/(?<![\p{L}\d])m\d+(?:,? 20\d\d)?/gu, ' '),
    more,
    isBack: false,
  };
  if (month) return { ...none, month: Number(month[1]) };
  const season = (Object.keys(seasonMonths) as (keyof typeof seasonMonths)[]).find((name) =>
    has(text, name),
  );
  return { ...none, ...(season ? { month: seasonMonths[season] } : relativeDates(text, today)) };
}
