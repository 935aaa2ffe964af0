/*
 * Works out the time of an order from a wish: an hour, a shift, a part of the day, or a thing that
 * it stands beside. whenOf first asks usageOf what the hour is for, because a bare "eight" can't
 * be read without that, and then hands the use to hourOf. Hours are minutes from midnight, and a
 * numeric step is an index into the words of the message.
 */
import type { Step } from './net/listen';
import type { NamedPlace } from './words/placeNames';
import type { What, When } from '../order';
import { NOON, type Hour } from './tokens/hour';
import { ownWords, standsAt, valueOf, type Said } from './said';
import { thingsIn } from './things';
import type { Wish } from './wishes';

/** Since when "eight" is in the morning; before that it is in the evening. */
const since = { lunch: 660, dinner: 1020, morning: 330, evening: NOON, visit: 480 };
type Use = keyof typeof since;

/**
 * Takes the first step that points at an hour. An inexact hour below the threshold moves to the
 * afternoon or evening: "eight" is 480, so a visit keeps 480 while dinner gets 1200. The threshold
 * is capped at noon, or an inexact 780 for dinner would become 1500.
 */
export function hourOf(steps: Step[] | undefined, use: Use, { words }: Said): number | undefined {
  const hour = steps?.find((step) => typeof step === 'number' && words[step]?.is === 'hour');
  if (hour === undefined) return undefined;
  const { at, isExact } = words[hour as number].value as Hour;
  return isExact || at >= Math.min(NOON, since[use]) ? at : at + NOON;
}

export const lengthOf = (steps: Step[] | undefined, said: Said): number | undefined => {
  const length = valueOf<number | Hour>(steps, said);
  return typeof length === 'object' ? length.at : length;
};

export const partOf = ({ is }: Wish) =>
  is.includes('forenoon')
    ? ('morning' as const)
    : (['afternoon', 'evening'] as const).find((part) => is.includes(part));

/** Minutes later than planned, or earlier. */
export const shiftOf = ({ deed, is }: Wish, minutes = 60): number =>
  [deed, ...is].some((one) => /earlier$/.test(one)) ? -minutes : minutes;

const LATE = 1140;

/** Whether "eight" is in the morning or in the evening: what stands late stays late. */
export function usageOf(
  wish: Wish,
  what: What | undefined,
  days: number[] | null,
  said: Said,
): Use {
  const parts = ownWords(said).flatMap(({ is, value }) => (is === 'part' ? [value as string] : []));
  const heard = new Set(parts).size === 1 ? parts[0] : undefined;
  // The wish's own part goes first; one heard in the other words counts only if they name a single
  // part.
  const part = partOf(wish) ?? heard;
  if (what && 'meal' in what) return what.meal;
  if (part) return part === 'morning' || part === 'forenoon' ? 'morning' : 'evening';
  // "Ramiro at eight"
  const places = (wish.has.what ?? []).map(
    (step) => said.words[step as number]?.value as NamedPlace | undefined,
  );
  if (places.some((place) => place?.kinds?.includes('table'))) return 'dinner';
  if (what && 'kind' in what && /^(?:theatre|bar)$/.test(what.kind)) return 'evening';
  const isLate = !!what && standsAt(what, days, said).some(({ at }) => (at ?? 0) >= LATE);
  return isLate ? 'evening' : 'visit';
}

/** When something shall be, as it was said. */
export function whenOf(wish: Wish, what: What | undefined, days: number[] | null, said: Said) {
  const { is, has } = wish;
  const use = usageOf(wish, what, days, said);
  // An hour behind "before" or "after" is a limit and no neighbour: "before eight" sets at with
  // the limit "latest", and beside stays empty.
  const hourBeside = (['before', 'after'] as const).find((side) => hourOf(has[side], use, said));
  const at = hourOf(has.at ?? (hourBeside && has[hourBeside]), use, said);
  const side = has.before && !hourBeside ? 'before' : 'after';
  // Without days, the neighbour is looked for on the days where the thing itself stands, and with
  // no day given if it stands nowhere.
  const on = days ?? (what ? standsAt(what, null, said).map(({ day }) => day) : []);
  const beside = hourBeside
    ? undefined
    : thingsIn(has.before ?? has.after ?? has.near, said, { on: on.length ? on : null })[0];
  const isLatest = hourBeside === 'before' || is.includes('latest');
  const isEarliest = hourBeside === 'after' || is.includes('earliest');
  const sun = is.includes('sunset') ? 'set' : is.includes('sunrise') ? 'rise' : undefined;
  const edge = (['first', 'last'] as const).find((one) => is.includes(one));
  // "The fountain early in the morning"
  const isEarly = edge === 'first' && use === 'morning';
  const part = at === undefined ? (partOf(wish) ?? (isEarly ? 'morning' : undefined)) : undefined;
  const isShift = is.includes('later') || is.includes('earlier');
  // Hours before 3:00 count as the end of the same day: 60 becomes 1500. A shift is kept only
  // where no hour is said, and is 60 minutes without a length.
  const when: When = {
    ...(at !== undefined && { at: at < 180 ? at + 1440 : at }),
    ...(at !== undefined &&
      (isLatest || isEarliest) && { limit: isLatest ? 'latest' : 'earliest' }),
    ...(isShift && at === undefined && { by: shiftOf(wish, lengthOf(has.for, said)) }),
    ...(part && !(what && 'meal' in what) && { part }),
    ...(sun && { sun }),
    ...(beside && { beside: { side, what: beside } }),
    ...(edge && { edge }),
  };
  return Object.keys(when).length ? when : undefined;
}
