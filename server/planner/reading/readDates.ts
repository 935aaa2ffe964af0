import { addDays, daysFromTo, weekdayOf } from '../guide/calendar';
import { has, spacedWordsOf, wordsOf } from '../words/lexicon';
import { markMonths, markSlashes } from './markMonths';
import { dateOf, dayOfMonth } from './nextDate';
import { dateOfMark, feastMarks, markDays, weekOfFeast } from './spokenDays';
import {
  backNextDay,
  isOnlyEnd,
  isWayBack,
  lastDay,
  notLength,
  notOther,
  ordinal,
  withoutDay,
} from './wayBack';

export interface ReadDates {
  fromDate: string | null;
  /** From the last date, when one was given. */
  days: number | null;
  month: number | null;
  /** The day of the way back, beside the first: "meetings on Thursday and Friday, home on Sunday". */
  back: string | null;
  /** The text without its dates, so that a day of the month is not taken for a length. */
  rest: string;
  /** The only date is that of the way back: "return June 14". */
  isBack: boolean;
}

export const joints =
  "to|until|till|through|and|bis|auf|zum|den|al|a|au|jusqu'au|hasta|el|y|et|und|から|至|到|부터|에서|الي|حتي|و";
/** "20と21", "20日、21日": two days that follow each other. */
const listed = 'と|和|跟|와|과|이랑|랑|하고|[、,] ?(?=\\d\\d?[日号號일](?!間))';
const between = String.raw`(?:,(?= (?:${joints}) ))?(?:[ /-]|(?:${joints}|${listed}|the|le|dem)(?= |m|\d)){1,6}`;
const year = String.raw`(?:[ ,年]*(20\d\d))?`;
/** "2031年6月3日" */
const yearFirst = String.raw`(?:(20\d\d)[年년] ?)?`;

const forms: { pattern: RegExp; read: (found: string[]) => (string | undefined)[] }[] = [
  // "2027-06-03 to 2027-06-08": first month, day, year, then last month, day, year.
  {
    pattern: new RegExp(
      String.raw`(20\d\d)-(\d\d?)-(\d\d?)(?:${between}(20\d\d)-(\d\d?)-(\d\d?))?`,
      'u',
    ),
    read: ([, y, m, d, y2, m2, d2]) => [m, d, y, m2, d2, y2],
  },
  // "3. bis 8.6."
  {
    pattern: new RegExp(
      String.raw`(?<![\dwt.])(\d\d?)\.${between}(\d\d?)\.(\d\d?)\.(20\d\d)?`,
      'u',
    ),
    read: ([, d, d2, m, y]) => [m, d, y, m, d2, y],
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
      String.raw`${yearFirst}m(\d+) (\d\d?)${ordinal}${between}${yearFirst}(?:m(\d+) )?(\d\d?)${ordinal}${notLength}${notOther}${year}`,
      'u',
    ),
    read: ([, y, m, d, y2, m2, d2, last]) => [m, d, y ?? last, m2 ?? m, d2, y2 ?? last],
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
    pattern: new RegExp(String.raw`${yearFirst}m(\d+) (\d\d?)${ordinal}${notLength}${year}`, 'u'),
    read: ([, y, m, d, last]) => [m, d, y ?? last],
  },
];

const article = '(?:(?:the|den|dem|der|le|el|dia|يوم) )*';
const isNumbered = /m\d|\d\.\d\d?\.|20\d\d-/;
const weekdayBefore = new RegExp(
  String.raw`w\d+ ?,? ?${article}(?=m\d+ \d|\d\d?(?!\d)${ordinal}${notLength})`,
  'gu',
);
const weekdayAfter = new RegExp(String.raw`(?<=\d${ordinal}) ?[,の]? ?\(? ?w\d+(?: ?\))?`, 'gu');

/** "Friday 8 to Sunday 10 January": the weekdays say nothing new. */
const withoutWeekdays = (marked: string) =>
  isNumbered.test(marked) ? marked.replace(weekdayBefore, '').replace(weekdayAfter, ' ') : marked;

/** "Friday 8 to Sunday 10", "from the 8th to the 10th": the month is the next that has such a day. */
const monthless = [
  String.raw`w(?<weekday>\d+)(?!\d) ?,? ?${article}(?<first>\d\d?)${ordinal}${notLength}${notOther}(?:${between}(?:w\d+ ?,? ?${article})?(?<last>\d\d?)${ordinal}${notLength})?`,
  String.raw`(?<!\p{L})(?:du|del|vom|from the) (?<first>\d\d?)${ordinal} (?:au|al|bis(?: zum)?|to the) (?<last>\d\d?)${ordinal}${notLength}`,
  String.raw`(?<!\p{L})(?:le|el|am|on the) (?<first>\d\d?)${ordinal} (?:et|y|und|and) (?:le |el |am |the )?(?<last>\d\d?)${ordinal}${notLength}${notOther}`,
  // "2nd till 5th", "on the 14th and 15th", "am 8. und 9."
  String.raw`(?<!\d)(?<first>\d\d?)(?:st|nd|rd|th) ?(?:-|to|till|until|and) ?(?:the )?(?<last>\d\d?)(?:st|nd|rd|th)(?!\p{L})${notLength}`,
  String.raw`(?<!\p{L})am (?<first>\d\d?)\. und (?<last>\d\d?)\.(?!\d)`,
  String.raw`(?<!\p{L})من (?<first>\d\d?) (?:الي|حتي|ل) ?(?<last>\d\d?)${notLength}${notOther}`,
  String.raw`(?<first>\d\d?)[日号號일] ?(?:から|到|至|부터|-) ?(?<last>\d\d?)[日号號일]${notLength}`,
  // "9月1-6号…，6-10号", but "5~7일" alone is a length.
  String.raw`(?<first>\d\d?) ?(?:-|到|至|から) ?(?<last>\d\d?)(?:[号號]|(?<=m\d.*)[日일])${notLength}`,
  // "The last weekend of January, 29-31"
  String.raw`(?<=m\d+(?!\d)[^\d.;]{0,30}[,(،、] ?(?:(?:from|the|vom|du|del|من) ?)*)(?<first>\d\d?)${ordinal}${between}(?<last>\d\d?)(?!\d)${ordinal}${notLength}${notOther}`,
  // "12日と13日", but not "ローマ3日とパリ4日"
  String.raw`(?<first>\d\d?)(?:[日号號](?:と|和)|일[과와] )(?<last>\d\d?)(?:[日号號]|일(?=[은는에]))${notLength}`,
  // "on the 10th", "le 10", "10日に"
  String.raw`(?<!\p{L})(?:on the|from the|is the|am|ab dem|le|el|desde el) (?<first>\d\d?)${ordinal}(?= *(?:$|[,;]| (?:to|in|for|with|and|nach|mit|fur|und|a|en|pour|avec|et|para|con|y|an|${spacedWordsOf('back')})(?:[ ,]|$)))`,
  String.raw`(?<!\p{L})(?:on|is) the (?<first>\d\d?)(?:st|nd|rd|th)(?= (?:i|we|there|at|a|my|our|he|she|it)(?!\p{L}))`,
  String.raw`(?<!\p{L})(?:there|stay|staying|away|visiting) from (?<first>\d\d?) (?:to|till|until) (?<last>\d\d?)${notLength}${notOther}`,
  // "We arrive 17 and leave 21"
  String.raw`${spacedWordsOf('arriving')} (?<first>\d\d?)(?!\d)${notLength}${notOther}`,
  // "يوم 12"
  String.raw`(?<!\p{L})و?(?:يوم|بتاريخ) (?<first>\d\d?)${notLength}`,
  String.raw`(?<!\d)(?<first>\d\d?)(?:[日일] ?(?=に|から|到 ?(?:[,;]|$)|着|出発|出发|去|에(?: |$)|부터|${wordsOf('checkIn')}|${wordsOf('arriving')})|[号號])`,
].map((source) => new RegExp(source, 'u'));

const upTo = String.raw`(?:(?: ?(?:,|-|&|و|と|、|와|과|和|${joints})(?= )){1,3} ?| (?=w))`;
const plus = String.raw`(?: ?(?:,|&|و|と|、|와|과|和|and|und|et|y)(?= )){1,2} ?| (?=w)`;
/** "Thursday to Sunday, Friday for work": a span ends the list. */
const spoken = new RegExp(String.raw`([wt]\d+)(?:(?:${plus})([wt]\d+))*(?:${upTo}([wt]\d+))?`, 'u');
const spokenStart = new RegExp(String.raw`([wt]\d+)${upTo}$`, 'u');

interface Found {
  fromDate: string;
  last: string | null;
  text: string;
}

/** "5月3日14時" */
const clockAfterDay = /(?<=\d[日号號일])(?=\d{1,2} ?[:點点時时시])/gu;

const marksIn = (text: string) =>
  withoutWeekdays(markDays(markMonths(markSlashes(text.replace(clockAfterDay, ', ')))));

/** The first date in a text, or the last, with the text in which it is marked. */
export function dateIn(text: string, today: string, isLast = false) {
  const marked = marksIn(text);
  const anyIn = (part: string) => numberedDates(part, today, today) ?? spokenDates(part, today);
  let found = anyIn(marked);
  for (let nearer = found; nearer;) {
    found = nearer;
    const start = isLast ? marked.lastIndexOf(found.text) : marked.indexOf(found.text);
    nearer = anyIn(isLast ? marked.slice(start + found.text.length) : marked.slice(0, start));
  }
  return found && { ...found, marked };
}

/** "From Friday to 4 May" begins on the Friday before, unless it is the next one that comes. */
function startBefore(mark: string, last: string, today: string): string {
  const next = dateOfMark(mark, today);
  return mark.startsWith('w') && daysFromTo(next, last) > longestAway
    ? dateOfMark(mark, addDays(last, -8))
    : next;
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
    const last = d2 ? dateOf(fromDate, Number(m2), Number(d2), y2) : null;
    // "4月3日、5日間", "4월 2일, 5일 제주도"
    if (last && /[日号號일][、,]/.test(text) && last !== addDays(fromDate, 1)) continue;
    // "June 3 and 2 museums" isn't a year.
    if (last && m === m2 && !y2 && Number(d2) < Number(d)) continue;
    if (d2) return { fromDate, last, text };
    const start = spokenStart.exec(marked.slice(0, found.index));
    const first = start && startBefore(start[1], fromDate, today);
    if (first && first < fromDate)
      return { fromDate: first, last: fromDate, text: start[0] + text };
    return { fromDate, last: null, text };
  }
  // "Porto in March, from the 5th to the 9th"
  const month = monthMark.exec(marked)?.[1];
  const inMonth = month ? dateOf(since, Number(month), 1) : null;
  const earliest =
    inMonth && inMonth > since && month !== String(Number(since.slice(5, 7))) ? inMonth : since;
  for (const pattern of monthless) {
    const found = pattern.exec(marked);
    const { first, last, weekday } = found?.groups ?? {};
    // "Friday 9 to 5" are hours.
    if (last && Number(last) < Number(first) && Number(first) <= 12) continue;
    const fromDate = first ? dayOfMonth(earliest, Number(first), weekday) : null;
    if (!fromDate) continue;
    return { fromDate, last: last ? dayOfMonth(fromDate, Number(last)) : null, text: found![0] };
  }
  return null;
}

/** "Tomorrow", "next Friday", "from Friday to Sunday" */
function spokenDates(marked: string, today: string): Found | null {
  const found = spoken.exec(marked);
  if (!found) return null;
  const [text, first, listed, until] = found;
  const last = until ?? listed;
  const fromDate = dateOfMark(first, today);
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

/** Nobody asks for a longer trip in the same breath as its way back. */
const longestAway = 30;

const spokenMarks = /(?<![\p{L}\d])[wt]\d+(?!\d)/gu;
const monthMark = /(?<![\p{L}\d])m(\d+)(?!\d)/u;

/** "Back on 8 June, leaving on the 3rd", or only "back on 8 June" */
function datesBefore(back: string, text: string, today: string): ReadDates {
  const earliest = addDays(back, -longestAway);
  const first = readDates(text, today, earliest > today ? earliest : today);
  if (first.fromDate && first.fromDate <= back)
    return { ...first, days: daysFromTo(first.fromDate, back) + 1, isBack: false };
  const rest = text.replace(spokenMarks, ' ');
  return { fromDate: back, days: null, back: null, month: null, rest, isBack: true };
}

/** `text` is plain. Dates without a year are the next ones from `since` on. */
export function readDates(text: string, today: string, since = today): ReadDates {
  const marked = marksIn(text);
  const feast = weekOfFeast(marked, today);
  if (!feast) return datesIn(text, marked, today, since);
  // "Easter in Prague, Friday to Monday" is as long as the weekdays say.
  const others = datesIn(
    text,
    marked.replace(feastMarks, ' '),
    feast,
    feast > since ? feast : since,
  );
  return others.fromDate && !others.isBack ? others : datesIn(text, marked, feast, since);
}

function datesIn(text: string, marked: string, today: string, since: string): ReadDates {
  const month = monthMark.exec(marked);
  const numbered = numberedDates(marked, today, since);
  const found = numbered ?? spokenDates(marked, today);
  const more = found ? marked.replace(found.text, ' ') : marked;
  const isDated = !!found && (!!numbered || !month);
  if (isDated && !found.last) {
    const [before = '', after = ''] = marked.split(found.text);
    if (isWayBack(before, after) || isOnlyEnd(before, after))
      return datesBefore(found.fromDate, more, today);
  }
  const end = found
    ? (lastDay(more, today, found.last ?? found.fromDate, !!found.last) ??
      (found.last ? null : backNextDay(more, found.fromDate)))
    : null;
  const last = end?.isUntil ? end.date : (found?.last ?? null);
  const length = found && last ? daysFromTo(found.fromDate, last) + 1 : 0;
  const days = length > 0 ? length : null;
  const rest = (end ? withoutDay(more, end.text) : more).replace(spokenMarks, ' ');
  if (isDated) {
    const back = end && end.date !== last ? end.date : null;
    return { fromDate: found.fromDate, days, back, month: null, rest, isBack: false };
  }
  const none = {
    fromDate: null,
    days,
    back: null,
    month: null,
    rest: rest.replace(/(?<![\p{L}\d])m\d+(?:,? 20\d\d)?/gu, ' '),
    isBack: false,
  };
  if (month) return { ...none, month: Number(month[1]) };
  const season = (Object.keys(seasonMonths) as (keyof typeof seasonMonths)[]).find((name) =>
    has(text, name),
  );
  return { ...none, ...(season ? { month: seasonMonths[season] } : relativeDates(text, today)) };
}
