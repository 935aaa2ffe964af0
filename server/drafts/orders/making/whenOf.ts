import type { Step } from '../net/listen';
import type { Days, Part, Sun, What, When } from '../order';
import type { NamedPlace } from '../placeNames';
import { stopsOn } from '../seenPlan';
import { ends, says, type Token, ownOf } from '../token';
import { whatsOf, type Told } from './whatsOf';
import { hourAt, mealAt, NOON, type Hour, type Use } from './when';
import { hourOf, mealIn, partOf, parts, shiftOf } from './wishMarks';
import type { Wish } from './wishesOf';

/** Behind these, a part of the day belongs to something else: "the Louvre at ten and Orsay in the afternoon". */
const others = ['place', 'kind', 'kinds', 'pick', 'meal', 'tables', 'because'];

/** The part of the day in which an hour was said: "at eight on Friday evening". */
export function partSaid(steps: Step[] = [], { message }: Told): Part | undefined {
  const at = steps.find((step) => typeof step === 'number');
  if (at === undefined) return undefined;
  // "저녁 8시" is said for dinner, and for any evening.
  if (message[at - 1]?.value === 'dinner') return 'evening';
  const isOther = ({ is }: Token) => others.includes(is);
  const from = message.findLastIndex((token, place) => place < at && isOther(token)) + 1;
  // "At nine on Monday, we land the night before"
  const end = message.findIndex(
    (token, place) => place > at && (isOther(token) || ends.includes(token.is)),
  );
  const own = message.slice(from, end < 0 ? undefined : end);
  const part = own.find(({ is }) => is === 'part')?.value as Part | undefined;
  // "First thing on Monday, say eight"
  const isEarly = own.some(({ is, value }) => is === 'edge' && value === 'first');
  return part ?? (isEarly ? 'forenoon' : undefined);
}

/** "In the morning", and then "nine is too late, more like half seven": of the same thing, it still is. */
function partBefore({ has: { what = [] } }: Wish, { message }: Told): Part | undefined {
  const since = message.findLastIndex(({ is }) => is === '|');
  const isSame = what.some((step) => typeof step === 'number' && step < since);
  const said = message.slice(0, Math.max(0, since)).map(({ is }) => is);
  return isSame ? parts.find((part) => said.includes(`=${part}`)) : undefined;
}

/** "Ramiro at eight" is dinner, and so is what stands in the evening. */
function usageOf(wish: Wish, what: What[], hour: Hour, told: Told): Use {
  const { message, plan } = told;
  const part =
    partOf(wish) ??
    (mealIn(what) ? undefined : (partSaid(wish.has.at, told) ?? partBefore(wish, told)));
  if (part) return part === 'forenoon' ? 'begin' : 'end';
  const isTable = (wish.has.what ?? []).some((step) => {
    const value = typeof step === 'number' ? message[step]?.value : undefined;
    return !!(value as NamedPlace | undefined)?.kinds?.includes('table');
  });
  const keys = what.flatMap((one) =>
    typeof one === 'object' && 'place' in one ? [one.place.key] : [],
  );
  const own = ownOf(message);
  const stands = plan.days.flatMap(({ stops }) =>
    stops.flatMap(({ key, at }) => (keys.includes(key) ? (at ?? 0) : [])),
  );
  // "The shrine earlier, at half past seven", which stands at nine
  if (says(own, 'earlier') && stands.some((at) => at > hour.at && at < hour.at + NOON))
    return 'begin';
  // "The tower later, at nine", which stands at five
  const isLater = says(own, 'later');
  const isLate = stands.some((at) => at >= EVENING || (isLater && at > hour.at));
  const isNightly = what.some(
    (one) =>
      typeof one === 'object' &&
      (('kind' in one && /^(?:theatre|bar)$/.test(one.kind)) ||
        // A dinner cruise
        ('place' in one && /\bdinner\b/i.test(one.place.name))),
  );
  if (isNightly) return 'end';
  return mealIn(what) ?? (isTable ? mealAt(hour) : isLate ? 'end' : 'visit');
}
/** Since when nobody sees what they could see by day as well. */
const EVENING = 19 * 60;

/** "The fountain at midnight" is at the end of its day. */
const inNight = (at: number) => (at < DAWN ? at + 2 * NOON : at);
const DAWN = 180;

/** "Before that" may be about an hour, and not about what stands at one. */
const hourBeside = (wish: Wish, side: 'before' | 'after', told: Told): Hour | undefined =>
  wish.has[side]?.some((step) => typeof step === 'number' && told.message[step]?.is === 'hour')
    ? hourOf(wish, side, told)
    : undefined;

/** "When the sun comes up" says itself which of the two it is, whatever was heard. */
function sunSaid({ is, has }: Wish, { message }: Told): Sun | undefined {
  const [said, ...more] = ownOf(message).filter((token) => token.is === 'sun');
  // "Swap the square for a viewpoint at sunset"
  const isOnlySaid = !!has.instead && ownOf(message).at(-1) === said && !is.length;
  if (!is.includes('sunset') && !is.includes('sunrise') && !isOnlySaid) return undefined;
  const heard = is.includes('sunset') ? 'set' : 'rise';
  return said && !more.length ? (said.value as Sun) : heard;
}

/** "Earlier than nine", "after two": no hour by itself. */
function sideOf({ has }: Wish, { message }: Told): string | undefined {
  const at = has.at?.find((step) => typeof step === 'number') ?? 0;
  return message.slice(0, at).findLast(({ is }) => is !== '-')?.is;
}

/** When something shall be, as it was said. */
export function whenOf(wish: Wish, what: What[], days: Days, told: Told): When | undefined {
  const { is, has } = wish;
  // "So can we have dinner before that?", of a show at half past seven
  const [by, since] = (['before', 'after'] as const).map((side) => hourBeside(wish, side, told));
  const hour = hourOf(wish, 'at', told) ?? by ?? since;
  // "The Colosseum after the museum" is about the one of its day.
  const keys = what.flatMap((one) =>
    typeof one === 'object' && 'place' in one ? [one.place.key] : [],
  );
  const own = stopsOn(told.plan, null).flatMap(({ stop, day }) =>
    keys.includes(stop.key) ? day : [],
  );
  const on = days ?? (own.length ? own : null);
  const [before] = by ? [] : whatsOf(has.before, told, { on });
  const [after] = since ? [] : whatsOf(has.after, told, { on });
  const beside = before ?? after;
  const part = partOf(wish);
  const sun = sunSaid(wish, told);
  const side = sideOf(wish, told);
  const when: When = {
    ...(hour && { at: inNight(hourAt(hour, usageOf(wish, what, hour, told))) }),
    ...(hour && says(told.message, 'ticket') && { isBooked: true as const }),
    ...(hour && (by || side === 'before' || is.includes('latest')) && { limit: 'latest' as const }),
    ...(hour &&
      (since || side === 'after' || is.includes('earliest')) && { limit: 'earliest' as const }),
    ...((is.includes('later') || is.includes('earlier')) && { by: shiftOf(wish, told) }),
    ...(part && !hour && !mealIn(what) && { part }),
    ...(sun && { sun }),
    ...(beside && { beside: { side: before ? 'before' : 'after', what: beside } as const }),
    ...(is.includes('first') && { edge: 'first' as const }),
    ...(is.includes('last') && { edge: 'last' as const }),
  };
  return Object.keys(when).length ? when : undefined;
}
