import { addDays } from '../../../planner/guide/calendar';
import { markMonths, markSlashes } from '../../../planner/reading/markMonths';
import { readDates } from '../../../planner/reading/readDates';
import { markDays } from '../../../planner/reading/spokenDays';
import { has, numberOf, numberSource, wordsOf } from '../../../planner/words/lexicon';
import { anyOf, plainText } from '../../../planner/words/plainText';
import { asks } from '../words/changeWords';
import type { Change, Task } from '../plan';
import moveWords from './tripMoves.json';
import { beginOn } from '../../doing/beginOn';

const wordsFor = (kind: keyof typeof moveWords) => anyOf(Object.values(moveWords[kind]).flat());
const patterns = new Map(
  (['trip', 'begin', 'go', 'move', 'late'] as const).map((kind) => [
    kind,
    new RegExp(wordsFor(kind), 'u'),
  ]),
);
const says = (text: string, kind: 'trip' | 'begin' | 'go' | 'move' | 'late') =>
  patterns.get(kind)!.test(text);
const amount = new RegExp(`(${numberSource})`, 'u');

/** Days that Korean and Arabic count in one word. */
const counted: Record<string, string> = {
  하루: '1일',
  이틀: '2일',
  사흘: '3일',
  나흘: '4일',
  يومين: '2 يوم',
  اسبوعين: '2 اسبوع',
};
const countedWords = new RegExp(Object.keys(counted).join('|'), 'gu');

/** "a week later", "zwei Tage früher": how many days, or null. */
function shiftIn(text: string): number | null {
  const plain = text.replace(countedWords, (word) => counted[word]!);
  const isEarlier = asks(plain, 'earlier');
  // "Décale tout d'une semaine" says no more: it is later.
  const isLater = asks(plain, 'later') || (says(plain, 'move') && says(plain, 'trip'));
  if (!isEarlier && !isLater) return null;
  const unit = has(plain, 'week') ? 7 : has(plain, 'day') ? 1 : 0;
  const count = numberOf(amount.exec(plain)?.[1] ?? '') || (unit === 7 ? 1 : 0);
  return unit && count ? unit * count * (isEarlier ? -1 : 1) : null;
}

const ordinary = new RegExp(
  (Object.keys(moveWords) as (keyof typeof moveWords)[]).map(wordsFor).join('|'),
  'gu',
);

/** "2 days" */
const span = new RegExp(`${numberSource} ?(?:${wordsOf('day')}|${wordsOf('week')})`, 'gu');

/** Whether a text is about the dates of the trip alone: "the flight home is on 9 May" has a flight. */
const isAllOfTrip = (rest: string) =>
  !/[\p{L}\d]/u.test(rest.replace(span, ' ').replace(ordinary, ' '));

/** As far as "Friday" or "the 10th" may be from the day on which the trip begins now. */
const [NEAR_WEEKDAY, NEAR_DAY] = [2, 14];

/** "To the 12th" */
const toThe =
  /(?<!\p{L})(?:to the|until the|auf den|zum|au|al) (\d\d?)(?:st|nd|rd|th|\.)?(?= ?(?:$|[,;!?]))/gu;

/** The dates of a text, as somebody means them who has the first day of the trip before their eyes. */
function datesNear(text: string, today: string, first: string | null | undefined) {
  const plain = text.replace(toThe, 'on the $1 ');
  const marked = markDays(markMonths(markSlashes(plain)));
  const since = (days: number) => {
    const near = first && addDays(first, -days);
    return near && near > today ? near : today;
  };
  if (/(?<!\p{L})m\d/u.test(marked) || /\d\.\d|\d-\d/.test(marked)) return readDates(plain, today);
  if (!/(?<!\p{L})w[1-7](?!\d)/u.test(marked)) return readDates(plain, today, since(NEAR_DAY));
  const dates = readDates(plain, since(NEAR_WEEKDAY + 1));
  // In the middle between two weeks, it may be that of either.
  const isNear = !!first && !!dates.fromDate && dates.fromDate <= addDays(first, NEAR_WEEKDAY);
  return isNear ? dates : { ...dates, fromDate: null };
}

/** When the trip shall begin, where a request is about that and about nothing else. */
function firstDayIn({ text, plain, plan, today }: Task) {
  const first = plan.fromDate ?? plan.days[0]?.record.date;
  const shift = shiftIn(plain);
  // "We leave a day earlier" may be the way back.
  const isEnd = says(plain, 'go') && !says(plain, 'trip') && !says(plain, 'begin');
  if (shift !== null && isAllOfTrip(plain) && !(isEnd && Math.abs(shift) < 7))
    return first ? { fromDate: addDays(first, shift), days: null } : null;
  const { fromDate, days, rest } = datesNear(plain, today, first);
  if (!fromDate || !isAllOfTrip(rest)) return null;
  // "We leave on 9 May" may be the way back, and "10 May" alone anything.
  const isInTrip = plan.days.some(({ record }) => record.date === fromDate);
  // "Tomorrow we set off" is told, and not asked for.
  if (/(?<!\p{L})t\d/u.test(markDays(plain)) && !says(rest, 'trip')) return null;
  // "Start later on Tuesday and Thursday"
  if ((days ?? 1) > 1 && isInTrip && !says(rest, 'trip')) return null;
  const isAsked =
    // "Start later on Wednesday" is about the morning.
    (says(rest, 'begin') && (says(rest, 'trip') || !says(rest, 'late'))) ||
    (says(rest, 'move') && (says(rest, 'trip') || !isInTrip)) ||
    (says(rest, 'go') && !isInTrip) ||
    (days ?? 1) > 1;
  const isQuestion = /^(?:when|wann|quand|cuando|متي)(?!\p{L})/u.test(plainText(text));
  return isAsked && !isQuestion ? { fromDate, days } : null;
}

/** The trip on other dates, on which its places have other hours. */
export const moveDates: Change = (task) => {
  const asked = task.at === null ? firstDayIn(task) : null;
  if (!asked) return null;
  const { fromDate, days } = asked;
  const count = task.plan.days.length;
  if (days !== null && days > 1 && days !== count) {
    return { refused: task.words.say('length_stays', { count }) };
  }
  return beginOn(task, fromDate);
};
