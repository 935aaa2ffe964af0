import { clocksIn } from '../../../src/wording/clocks';
import { has, wordsOf } from '../words/lexicon';
import { joints } from './readDates';

/** From the landing to the town, and from the town to the gate. */
const afterLanding = 90;
const beforeFlight = 150;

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

const number = '(?<!\\d)(\\d{1,2})(?:[:.h](\\d\\d))? ?(am|pm|uhr|h|点|點|時|시)?';
const span = new RegExp(
  `${number} ?(?:-|(?:${joints})(?!\\p{Script=Latin})) ?${number}(?!\\d)`,
  'u',
);
const hoursLong = new RegExp(`(\\d{1,2})[ -]?${wordsOf('hour')}`, 'u');

export function spanIn(text: string) {
  const found = span.exec(text);
  if (!found) return null;
  const [, from, fromMinutes, fromHalf, to, toMinutes, toHalf] = found;
  const minutes = (hours: string, more = '0', half = '') =>
    ((Number(hours) % (/m$/.test(half) ? 12 : 24)) + (half === 'pm' ? 12 : 0)) * 60 + Number(more);
  const times = [minutes(from!, fromMinutes, fromHalf), minutes(to!, toMinutes, toHalf)] as const;
  const isClock = [fromMinutes, fromHalf, toMinutes, toHalf].some(Boolean);
  return times[0] < times[1] ? { times, isClock, text: found[0] } : null;
}

/** When a trip begins and ends, in plain text without dates: "land 14:20", "layover 9 to 20". */
export function readHours(text: string): TripHours & { rest: string; isOneDay: boolean } {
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
  let rest = text;
  for (const [at, { index, length, minutes }] of clocks.entries()) {
    const before = text.slice(clocks[at - 1]?.index ?? 0, index);
    const after = text.slice(index + length, clocks[at + 1]?.index).slice(0, 12);
    const says = (kind: 'arriving' | 'goingHome') => has(before, kind) || has(after, kind);
    if (says('goingHome')) leavesAt = minutes;
    else if (says('arriving')) arrivesAt ??= minutes;
    else if (has(before, 'flying') && goesThere.test(before + after)) {
      arrivesAt ??= minutes + usualFlight;
    }
    rest = rest.slice(0, index) + ' '.repeat(length) + rest.slice(index + length);
  }
  return { ...hoursBetween(arrivesAt, leavesAt), isOneDay: isLayover, rest };
}
