import type { FilmMoment } from './film.types';

/** Long enough to read the name of a place. */
const HOLD_MS = 2000;

/** The longest leg of a film takes this long, and short ones less, so that twelve days take a minute. */
const LEG_MS = { least: 1000, most: 4000 };

/**
 * When the traveller is where: at each stop for a while, and between them by the length of the way.
 * A leg of no length takes no time, so that days at one place are named one after another.
 */
export function filmMoments(lengths: readonly number[]): FilmMoment[] {
  const longest = Math.max(...lengths);
  const moments: FilmMoment[] = [];
  let now = 0;
  const add = (ms: number, what: { stop: number } | { leg: number }) => {
    moments.push({ from: now, to: now + ms, ...what });
    now += ms;
  };
  add(HOLD_MS, { stop: 0 });
  lengths.forEach((length, leg) => {
    // By its root: beside a flight across an ocean a drive would be over before it is seen.
    const share = Math.sqrt(length / longest);
    if (length) add(Math.round(LEG_MS.least + (LEG_MS.most - LEG_MS.least) * share), { leg });
    add(HOLD_MS, { stop: leg + 1 });
  });
  return moments;
}
