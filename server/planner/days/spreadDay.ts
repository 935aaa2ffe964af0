import type { TimedItem } from './schedule.types';

/** A longer time between two things of a day, in minutes, is told as the traveller's own. */
export const longestFree = 90;
/** So long between two visits, in minutes, and the day has a hole. */
export const hole = 180;
const longestPause = 120;
const rounds = 4;
/** So long at most is a way in town. */
const longestWay = 60;
/** No day begins later for that. */
const lateMorning = 600;

type Visit = Pick<TimedItem<unknown>, 'from' | 'to' | 'windows'>;

const gapBefore = (visits: Visit[], at: number) => visits[at].from - visits[at - 1].to;

/** The longest time between two things that a day has planned. */
export const longestGap = (visits: Visit[]): number =>
  Math.max(0, ...visits.slice(1).map((_, at) => gapBefore(visits, at + 1)));

function latest({ from, to, windows }: Visit): number {
  const window = windows.find(([open, close]) => open <= from && to <= close);
  return window ? window[1] - (to - from) : from;
}

/**
 * The same visits in the same order. The first begins later where one would wait after it, and where there is a
 * hole, those before it wait a little longer.
 */
export function spread<V extends Visit>(given: V[]): V[] {
  const visits = [...given];
  const [first, next] = visits;
  const wait = next ? gapBefore(visits, 1) - longestWay : 0;
  if (wait > 0 && first.from < lateMorning) {
    const from = Math.min(lateMorning, first.from + wait, latest(first));
    visits[0] = { ...first, from, to: from + first.to - first.from };
  }
  if (longestGap(visits) < hole) return visits;
  // One long rest is worth more than several waits, as long as it is no hole.
  const rested = later(visits, hole - 5, longestFree);
  return longestGap(rested) < hole ? rested : later(visits, longestPause, Infinity);
}

/** With visits moved from a gap longer than `longest` into the one before them, which may grow to `most`. */
function later<V extends Visit>(given: V[], longest: number, most: number): V[] {
  const visits = [...given];
  for (let round = 0; round < rounds; round += 1) {
    for (let at = visits.length - 2; at > 0; at -= 1) {
      const visit = visits[at];
      const [before, after] = [gapBefore(visits, at), gapBefore(visits, at + 1)];
      if (after <= longest || after <= before) continue;
      const half = Math.floor((after - before) / 10) * 5;
      const wanted =
        most === Infinity ? half : Math.min(Math.ceil((after - longest) / 5) * 5, most - before);
      const from = Math.min(visit.from + Math.max(0, wanted), latest(visit));
      visits[at] = { ...visit, from, to: from + visit.to - visit.from };
    }
  }
  return visits;
}
