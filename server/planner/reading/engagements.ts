import { clocksIn } from '../../../src/wording/clocks';
import { countedSource, has, listsOf, numberOf, wordsOf } from '../words/lexicon';
import { plainText } from '../words/plainText';
import { clausesIn } from './clausesIn';
import { markMonths } from './markMonths';
import { otherOccasion } from './otherOccasion';
import { dateIn, readDates } from './readDates';
import { byThen, hourRange } from './readHours';
import { readLength } from './readLength';
import { spokenHours } from './spokenHours';
import { fromToday } from './spokenDays';
import { isWayBack } from './wayBack';
import type { Busy, Engagement } from './wish.types';

const [morning, noon, afternoon, evening] = [540, 750, 840, 1080];
/** An appointment of which only the beginning is known, in minutes. */
const usualLength = 60;
/** So many letters before the work may say how long it is. */
const nearby = 24;
const atTheEnd = /last|letzten|dernier|ultim|最後|最后|마지막|اخر/;
const atTheStart = /first|ersten|premier|primer|最初|初日|第一|첫|اول/;
/** "Two days of meetings from Monday" */
const daysOfWork = new RegExp(`${countedSource('day')}(?: (?:of|de|d'))? ?$`, 'u');

const no = new RegExp(`${wordsOf('noWork')}|${wordsOf('noOccasion')}`, 'gu');
const businessTrip = new RegExp(wordsOf('businessTrip'), 'gu');

/** Also inside a word, as in "Dienstagvormittag". */
const anywhere = (name: 'forenoon' | 'afternoon') =>
  new RegExp(Object.values(listsOf(name)).flat().map(plainText).join('|'), 'u');
const [forenoons, afternoons] = [anywhere('forenoon'), anywhere('afternoon')];

const kinds: [Engagement['kind'], RegExp][] = [
  ['ceremony', new RegExp(wordsOf('ceremony'), 'u')],
  ['show', new RegExp(wordsOf('show'), 'u')],
  // Work only where a day is named: "I work until Wednesday", but not "I work as a teacher".
  ['work', new RegExp(`(?:${wordsOf('work')}|${wordsOf('toWork')})`, 'u')],
  ['party', new RegExp(wordsOf('party'), 'u')],
];

/** "To Rome on 17 June for a wedding": that is when one goes there. */
export const isGoing = new RegExp(
  `(?<!\\p{L})(?:for|fur|zu[rm]?|pour|para|to|nach|vers|go|goes)(?!\\p{L})|[去飞到]|へ|行|가서|갑니다`,
  'u',
);

function hoursOf(clause: string, times: number[]): Busy {
  const [from, to] = times;
  if (from !== undefined) {
    // "From 2 to 5" is after lunch, and "9 to 5" ends there.
    const later = from < 420 && (to ?? from) < 720 ? 720 : 0;
    const begins = from + later;
    const ends = to && to < from ? to + 720 : to && to + later;
    return { from: begins, to: ends || begins + usualLength, isSaid: true };
  }
  if (afternoons.test(clause)) return { from: afternoon, to: evening };
  return { from: morning, to: forenoons.test(clause) ? noon : evening };
}

const untilHour =
  /(?<=(?<!\p{L})(?:until|till?|by|bis|jusqu'a|hasta las?|a las|حتي|لحد|ل) )\d{1,2}(?!\d|[.:]|日|号| ?(?:st|nd|rd|th|h|uhr|[ap]m|m\d|(?:de |of )?\p{L}{3,} 20)(?!\p{L}))/gu;

/** The hours in a clause, and what is left of it: a date beside them would take their numbers. */
function withoutHours(said: string, isDated: boolean) {
  // Beside the dates of a trip, "till 5" is an hour.
  const clause = spokenHours(isDated ? said.replace(untilHour, '$&:00') : said);
  const range = hourRange(clause, isDated);
  if (range) return { times: [...range.times], rest: range.rest };
  const clocks = clocksIn(clause);
  const rest = clocks.reduceRight(
    (left, { index, length }) => left.slice(0, index) + ' ' + left.slice(index + length),
    clause,
  );
  const times = clocks.map(({ minutes }) => minutes);
  const isUntil = clocks.length === 1 && byThen.test(clause.slice(0, clocks[0].index));
  return { times: isUntil ? [morning, ...times] : times, rest };
}

/** Its words with the letter behind them, by which some are known for a date. */
const wordsAt = ({ text, marked }: { text: string; marked: string }) => {
  const start = marked.indexOf(text);
  return marked.slice(start, start + text.length + 1);
};

const isHome = ({ text, marked }: { text: string; marked: string }) => {
  const start = marked.indexOf(text);
  return isWayBack(marked.slice(0, start), marked.slice(start + text.length));
};

/**
 * The date that belongs to what stands between two texts: the nearer one. An occasion has one day, and
 * the days around it are those of the trip.
 */
function dateBeside(before: string, after: string, kind: Engagement['kind'], today: string) {
  const [last, next] = [dateIn(before, today, true), dateIn(after, today)];
  const gap = last ? last.marked.slice(last.marked.lastIndexOf(last.text) + last.text.length) : '';
  const isOccasion = kind !== 'work';
  const isBefore = last && !(isOccasion && (last.last || isGoing.test(gap)));
  const isAfter = next && !(isOccasion && next.last) && !isHome(next);
  // "水曜に会議があり、…": there the date comes first.
  const isEastern = /[\p{Script=Han}\p{Script=Hangul}\p{Script=Hiragana}]/u.test(before);
  if (
    isAfter &&
    (!isBefore || !isEastern) &&
    (!isBefore || next.marked.indexOf(next.text) <= gap.length)
  )
    return { said: wordsAt(next), before, after: next.marked.replace(next.text, ' ') };
  if (isBefore) return { said: wordsAt(last), before: last.marked.replace(last.text, ' '), after };
  return null;
}

/** "会議は4日だけ" is on the 4th, where the trip has dates. */
const onlyDay = /^ ?[は은는]? ?(\d\d?)[日일](?=だけ|のみ|만)/u;

/** "19日は妹の結婚式", "19日参加婚礼" */
const bareDay = /^ ?(\d\d?)[日号일](?:は|은)?(?![\d日号间間に에])/u;

/** What a clause with a trip for work says of it; its dates are those of the trip. */
const wholeTrip = (clause: string, at: number, today: string): Engagement => ({
  kind: 'work',
  said: null,
  hours: { from: morning, to: evening },
  count: readLength(readDates(clause, today).rest),
  isLast: false,
  isPart: false,
  isTrip: true,
  at,
  after: '',
});

const soon = new RegExp(`${wordsOf('nextWeek')}|${wordsOf('weekAfterNext')}`, 'gu');

/** Phrases such as "conference room" and "wedding anniversary" mean none; each stands as one sign meanwhile. */
function hidePhrases(text: string) {
  const phrases: string[] = [];
  const hidden = text.replace(no, (phrase) =>
    String.fromCharCode(firstSign + phrases.push(phrase)),
  );
  const show = (clause: string) =>
    clause.replace(/[\uE000-\uF8FF]/g, (sign) => phrases[sign.charCodeAt(0) - firstSign - 1] ?? '');
  return { hidden, show };
}

const firstSign = 0xe000;

/** The engagements in a plain text, and its clauses without their days and hours. */
export function findEngagements(text: string, today: string) {
  const found: Engagement[] = [];
  const { hidden, show } = hidePhrases(text);
  const isDated = /m\d/.test(markMonths(text));
  const clauses = clausesIn(hidden.replace(/(extra|zusatz)-?(?=tag)/g, '$1 '));
  // "A week in the Seychelles, we marry on 6 June" begins after it.
  const isHoneymoon = has(text, 'honeymoon');
  const left = clauses.map((clause, at) => {
    const named = clause.replace(businessTrip, ' , ');
    const [kind, word] =
      kinds.find(([each, pattern]) => pattern.test(named) && !(isHoneymoon && each !== 'work')) ??
      [];
    if (!kind || !word) {
      if (named !== clause) found.push(wholeTrip(clause, at, today));
      return named;
    }
    const isAlone = clauses.every((other, index) => index === at || !dateIn(other, today));
    const isDay = isDated && kind !== 'work';
    const { times, rest } = withoutHours(
      isDay ? named.replace(bareDay, '$1日に') : named,
      !isAlone,
    );
    const { index, 0: name } = word.exec(rest) ?? { index: 0, 0: '' };
    const before = rest.slice(0, index);
    const behind = rest.slice(index + name.length);
    if (kind === 'party' && has(behind, 'freeTime')) return clause;
    const only = isDated ? onlyDay.exec(behind) : null;
    const date = only
      ? { said: `${only[1]}日に`, before, after: behind.replace(only[0], ' ') }
      : dateBeside(before, behind, kind, today);
    const isPart = has(before, 'day') && (atTheEnd.test(before) || atTheStart.test(before));
    const counted = daysOfWork.exec(date?.before ?? before);
    const isKnown =
      date ||
      isPart ||
      counted ||
      kind !== 'work' ||
      times.length > 1 ||
      isWork(clause, clauses[at + 1], today);
    if (!isKnown) return clause;
    const near = readLength(before.slice(-nearby)) ?? (isPart ? 1 : readLength(clause));
    found.push({
      kind,
      said: date?.said ?? null,
      hours: hoursOf(clause, times),
      // "5 days in Vienna with 2 days of meetings"
      count: counted ? numberOf(counted[1]) : date ? null : near,
      isLast: atTheEnd.test(before),
      isPart,
      isTrip: false,
      at,
      after: date?.after ?? behind,
    });
    if (!date) return rest;
    const others = `${date.before} ${name} ${date.after}`;
    return fromToday.test(date.said) ? others.replace(soon, ' ') : others;
  });
  const shown = left.map(show);
  const other = found.length === 0 ? otherOccasion(shown, today) : null;
  return { found: other ? [other] : found, clauses: shown };
}

/** "I work" alone may tell one's trade; "working mornings" and "workshop, 7 to 11 April" are of the trip. */
function isWork(clause: string, next: string | undefined, today: string): boolean {
  if (has(clause, 'work') || has(clause, 'nextWeek')) return true;
  const isHalf = forenoons.test(clause) || afternoons.test(clause);
  if (isHalf && clause.trim().split(' ').length < 5) return true;
  const date = next ? dateIn(next, today) : null;
  return !!date && date.marked.replace(date.text, '').trim().length < 4;
}
