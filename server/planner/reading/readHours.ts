import { clocksIn } from '../../../src/wording/clocks';
import { has, wordsOf } from '../words/lexicon';
import { markMonths } from './markMonths';
import { joints } from './readDates';
import { spokenHours } from './spokenHours';
import { wantsTrain } from './wantsTrain';

/** From the landing to the town, and from the town to the gate. */
const afterLanding = 90;
const beforeFlight = 150;
/** And to the platform. */
const beforeTrain = 60;

/** What is left of a trip's first and last day, in minutes after midnight. */
export interface TripHours {
  begins: number | null;
  ends: number | null;
}

/** The hours in town of who lands and flies at these times. */
export const hoursBetween = (arrivesAt: number | null, leavesAt: number | null): TripHours => ({
  begins: arrivesAt === null ? null : arrivesAt + afterLanding,
  ends: leavesAt === null ? null : Math.max(0, leavesAt - beforeFlight),
});

/** A flight of which only the start is known. */
export const usualFlight = 180;
const goesThere = /(?<!\p{L})(?:to|nach|vers)(?!\p{L})|飞往|飞到/u;

/** "Back by noon", "昼までに帰る": the day's sights end then. */
export const byThen =
  /(?<!\p{L})(?:by|before|until|till|bis|vor|spatestens(?: um)?|avant|d'ici|antes del?(?: las)?|hasta|para(?: el| las)?|قبل|بحلول|حتي)(?: (?:the|el|la|las|الساعه))* ?$/u;
const orBefore = /^ ?(?:之?前|以前|まで|까지|전)/u;

const number = '(?<!\\d)(\\d{1,2})(?:[:.h](\\d\\d))? ?(am|pm|uhr|h|点|點|時|시)?';
const span = new RegExp(
  `${number} ?(?:-|(?:${joints})(?!\\p{Script=Latin})) ?${number}(?!\\d)`,
  'u',
);
const hoursLong = new RegExp(`(\\d{1,2})[ -]?${wordsOf('hour')}`, 'u');

const minutesOf = (hours: string, more = '0', half = '') =>
  ((Number(hours) % (/m$/.test(half) ? 12 : 24)) + (half === 'pm' ? 12 : 0)) * 60 + Number(more);

function spanIn(text: string) {
  const found = span.exec(text);
  if (!found) return null;
  const [, from, fromMinutes, fromHalf, to, toMinutes, toHalf] = found;
  const times = [minutesOf(from, fromMinutes, fromHalf), minutesOf(to, toMinutes, toHalf)] as const;
  const isClock = [fromMinutes, fromHalf, toMinutes, toHalf].some(Boolean);
  return times[0] < times[1] ? { times, isClock, text: found[0] } : null;
}

const upTo = "(?:-|to|till|until|bis|a|hasta|jusqu'a|から|到|至|부터|에서|الي|حتي|ل)";
const clock = number.replace('(?<!\\d)', '(?<![\\d.m/]|m\\d{1,2} )');
const range = new RegExp(
  `${clock} ?${upTo} ?(?:las )?${number}(?!\\d|[.\\/]\\d|[日号號일]|(?:st|nd|rd|th|er)(?!\\p{L})| ?(?:de |of )?(?:m\\d|\\p{L}+ 20\\d\\d)|\\.(?= ?[\\p{L}\\d]))`,
  'u',
);

/**
 * The hours of an appointment: "Tuesday 9 to 5", but not "3 to 7 May". Where a text has no other dates, bare
 * numbers may be one: "from 3 to 9".
 */
export function hourRange(text: string, isDated = true) {
  const marked = markMonths(text);
  const found = range.exec(marked);
  if (!found) return null;
  const [said, from, fromMinutes, fromHalf, to, toMinutes, toHalf] = found;
  const isClock = [fromMinutes, fromHalf, toMinutes, toHalf].some(Boolean);
  if (!isDated && !isClock && Number(to) > Number(from)) return null;
  const times = [minutesOf(from, fromMinutes, fromHalf), minutesOf(to, toMinutes, toHalf)] as const;
  return { times, text: said, rest: marked.replace(said, ' ') };
}

const ways = ['arriving', 'goingHome', 'back', 'takeoff', 'setsOff'] as const;
/** A sentence may end with a date or a word, which no hour does: "We're back on Tuesday. We land at 15:40". */
const pauses = /[,;،、。]|(?<!\b[ap]\.?m)\. |(?<=하)고 /u;
/** "Wir fliegen um 12:30 wieder ab" */
const setsOffAfter = new RegExp(`^ ?(?:\\p{L}+ )?${wordsOf('goesHomeAfter')}`, 'u');
/** "We leave for Florence at 14:00" */
const goesOn = new RegExp(
  `${wordsOf('setsOff')} (?:for|to|towards|nach|vers|pour|hacia|para)(?!\\p{L})`,
  'u',
);

interface SaidHours extends TripHours {
  /** When the plane or the train home leaves. */
  leavesAt?: number | null;
  isOneDay: boolean;
  rest: string;
}

/** When a trip begins and ends, in plain text without dates: "land 14:20", "layover 9 to 20". */
export function readHours(said: string): SaidHours {
  const text = spokenHours(said);
  const isLayover = has(text, 'layover');
  const whole = spanIn(text);
  if (whole && (isLayover || whole.isClock)) {
    const [from, to] = whole.times;
    const hours = isLayover ? hoursBetween(from, to) : { begins: from, ends: to };
    return { ...hours, isOneDay: true, rest: text.replace(whole.text, ' ') };
  }
  const long = isLayover ? Number(hoursLong.exec(text)?.[1] ?? 24) : 24;
  const clocks = clocksIn(text);
  if (clocks.length === 0 && long < 24) {
    return { ...hoursBetween(600, 600 + long * 60), isOneDay: true, rest: text };
  }
  let arrivesAt: number | null = null;
  let leavesAt: number | null = null;
  let ends: number | null = null;
  let hasArrived = false;
  const hasFlight = has(text, 'flying');
  let rest = text;
  for (const [at, { index, length, minutes }] of clocks.entries()) {
    const whole = text.slice(clocks[at - 1]?.index ?? 0, index);
    const near = whole.split(pauses).at(-1)!;
    // "Arriving on Tuesday, departure on Thursday at noon"
    const after = text
      .slice(index + length, clocks[at + 1]?.index)
      .split(pauses)[0]
      .slice(0, 34);
    const told = [near, after, whole].find((part) => ways.some((way) => has(part, way))) ?? '';
    const says = (kind: (typeof ways)[number]) => has(told, kind);
    hasArrived ||= has(whole, 'arriving');
    const leaves =
      says('takeoff') || (says('setsOff') && !goesOn.test(told)) || setsOffAfter.test(after);
    const isLatest = byThen.test(whole) || orBefore.test(after);
    if (isLatest && (says('goingHome') || says('back'))) ends = minutes;
    // "Landing 11:40, departure 18:20", "we arrive at 15:40 and leave at 12:30"
    else if (says('goingHome') || (hasArrived && leaves)) leavesAt = minutes;
    // "Our flight lands at 15:40, and the one back is at 12:30"
    else if (says('back') && hasFlight) leavesAt = minutes;
    else if (says('back')) ends = minutes;
    else if (says('arriving') || /^ ?(?:に *)?[到抵着]/.test(after)) arrivesAt ??= minutes;
    else if (has(whole, 'flying') && goesThere.test(whole + after)) {
      arrivesAt ??= minutes + usualFlight;
    }
    rest = rest.slice(0, index) + ' '.repeat(length) + rest.slice(index + length);
  }
  const hours = hoursBetween(arrivesAt, leavesAt);
  if (leavesAt !== null && wantsTrain(text)) hours.ends = leavesAt - beforeTrain;
  return { ...hours, ends: ends ?? hours.ends, leavesAt, isOneDay: isLayover, rest };
}
