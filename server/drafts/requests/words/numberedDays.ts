import { addDays, weekdayOf } from '../../../planner/guide/calendar';
import { markMonths, markSlashes } from '../../../planner/reading/markMonths';
import { dateOfMark, markDays } from '../../../planner/reading/spokenDays';
import type { TripWords } from '../../../planner/words/tripWords';
import type { StoredDay } from '../../../trips/trips';
import { asks, patternsOf } from './changeWords';
import type { Task } from '../plan';

/** "3 May" */
export const dateInWords = (date: string, { language }: TripWords) =>
  new Date(date).toLocaleDateString(language === 'en' ? 'en-GB' : language, {
    timeZone: 'UTC',
    day: 'numeric',
    month: 'long',
  });

const ending = '(?:st|nd|rd|th|er|\\.|日|일|号|號)?';
const named = new RegExp(
  [
    String.raw`(?<![\p{L}\d])(?<day>\d\d?)${ending} ?(?:de |of )?m(?<month>\d+)(?!\d)`,
    String.raw`(?<![\p{L}\d])m(?<monthBefore>\d+) (?<dayAfter>\d\d?)${ending}(?!\d)`,
    String.raw`(?<![\p{L}\d])(?<mark>[wt]\d+)(?!\d)`,
    // "To the 9th", "9日に", but not "el día 7 por el 8"
    String.raw`(?<!\p{L}|(?:dia|jour|tag|day) \d+ \p{L}+ )(?:the|au|le|al|el|den|am) (?<onlyDay>\d\d?)${ending}(?= ?(?:$|[,;!?]))`,
    String.raw`(?<![第\d] ?)(?<onlyNumber>\d\d?)(?:日(?![目間])|[号號]|일(?!차))`,
  ].join('|'),
  'gu',
);
const partsOfDay = [
  ['forenoon', 'morning'],
  ['afternoon', 'afternoon'],
  ['evening', 'evening'],
] as const;

type Found = Record<string, string | undefined>;

/** Whether the words that were found may mean this day. */
function isMeant(date: string, found: Found, today: string): boolean {
  const { mark, month, monthBefore, day, dayAfter, onlyDay, onlyNumber } = found;
  if (!mark) {
    const isMonth = Number(date.slice(5, 7)) === Number(month ?? monthBefore ?? date.slice(5, 7));
    return isMonth && Number(date.slice(8)) === Number(day ?? dayAfter ?? onlyDay ?? onlyNumber);
  }
  // "Monday" is that of the trip, whenever it is, and "next Monday" is seen from today.
  const isWeekday = mark.startsWith('w') && Number(mark.slice(1)) < 8;
  return dateOfMark(mark, isWeekday ? addDays(date, -1) : today) === date;
}

const to = '(?:-|to|till|until|through|bis|a|al|au|hasta|from|و|الي|حتي)';
const and = '(?:,|&|and|und|et|y|و)';
const article = '(?:(?:the|den|dem|zum|le|el|am|on) )?';
/** "3 and 4 m5", and not "dinner at 8, 4 m5" */
const sharedMonth = new RegExp(
  `(?<!(?:at|um|a|a las|الساعه|m\\d+|day|tag|jour|dia|يوم|[\\d:]) ?)(?<![\\p{L}\\d:.])(\\d\\d?)(?:st|nd|rd|th|er|\\.)?(?= ?(?:${to}|${and}) ?${article}\\d\\d?(?:st|nd|rd|th|er|\\.)? ?(?:de |of )?m(\\d+))`,
  'gu',
);
/** "m5 3 and 4" */
const monthBefore = new RegExp(
  `(m\\d+) (\\d\\d?(?:st|nd|rd|th)?)( ?(?:${to}|and|und|و) ?${article})(?=\\d\\d?(?:st|nd|rd|th)? ?(?:$|[,;.!?]))`,
  'gu',
);

/** Each date with its own month. */
function withMonths(marked: string): string {
  const text = marked.replace(monthBefore, '$1 $2$3$1 ');
  const more = text.replace(sharedMonth, (_, day: string, month: string) => `${day} m${month}`);
  return more === text ? text : withMonths(more);
}

const isFree = ({ record }: StoredDay) =>
  !!record.date && ['sat', 'sun'].includes(weekdayOf(record.date));

/** "At the weekend" as the days of the trip that it is. */
function withWeekend(plain: string, { plan, today }: Task): string {
  const pattern = new RegExp(patternsOf('weekend'), 'gu');
  return plain.replace(pattern, (said) => {
    const free = plan.days.flatMap((day, at) => (isFree(day) ? [at + 1] : []));
    const ahead = free.filter((day) => plan.days[day - 1]!.record.date! >= today);
    // In a longer trip, it is the next one.
    const [first, ...more] = ahead.length ? ahead : free;
    const meant = more[0] === first! + 1 ? [first, more[0]] : [first];
    return first ? ` ${meant.map((day) => `day ${day}`).join(' and ')} ` : said;
  });
}

/** A request in which days of the trip have their numbers: "on Monday" is "on day 3". */
export function numberedDays(task: Task): { plain: string } | { refused: string } {
  const { plan, today, words } = task;
  const plain = withWeekend(task.plain, task);
  const dates = plan.days.flatMap(({ record }) => record.date ?? []);
  const [first, last] = [dates[0], dates.at(-1)];
  let refused: string | null = null;
  let isNumbered = plain !== task.plain;
  const numberOf = (text: string, found: Found): string => {
    const fitting = dates.filter((date) => isMeant(date, found, today));
    // On the way, what is over isn't meant.
    const ahead = fitting.filter((date) => date >= today);
    const [one, other] = (ahead.length > 0 ? ahead : fitting).map(
      (date) => dates.indexOf(date) + 1,
    );
    if (!one && (found.onlyDay ?? found.onlyNumber)) return text;
    if (!first || !last) refused = words.say('no_dates_yet', {});
    else if (!one) {
      const [from, to] = [dateInWords(first, words), dateInWords(last, words)];
      refused = words.say('no_such_date', { from, to });
    } else if (other) refused = words.say('which_of_days', { one, other });
    isNumbered = true;
    return ` day ${one} `;
  };
  const numbered = withMonths(markDays(markMonths(markSlashes(plain)))).replace(named, (...found) =>
    numberOf(String(found[0]), found.at(-1) as Found),
  );
  if (refused !== null) return { refused };
  const at = dates.indexOf(today);
  const day = !isNumbered && at >= 0 && asks(plain, 'thisPart') ? `day ${at + 1}` : '';
  if (!isNumbered && !day) return { plain };
  // "Tonight" is a day, and the evening of it.
  const parts = partsOfDay.filter(([part]) => asks(plain, part) && !asks(numbered, part));
  const all = [isNumbered ? numbered : plain, day, ...parts.map(([, word]) => word)];
  return { plain: all.join(' ').replace(/\s+/g, ' ').trim() };
}
