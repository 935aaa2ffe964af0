import { calculateBearing, positionBetween } from '@/trips/facts/position';

import type { Film, FilmFrame, FilmMoment } from './film.types';

/** The first place in an ascending list that `fits`; its length when none does. */
function firstThat(length: number, fits: (index: number) => boolean): number {
  let [low, high] = [0, length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (fits(middle)) high = middle;
    else low = middle + 1;
  }
  return low;
}

/** A moment that ends as another begins is over. After the end it is the last one. */
export function momentAt({ moments }: Film, time: number): FilmMoment | undefined {
  return moments[firstThat(moments.length - 1, (i) => moments[i].to > time)];
}

function travelledAt({ legs, metres }: Film, moment: FilmMoment | undefined, time: number): number {
  if (!moment) return 0;
  if ('stop' in moment) return moment.stop ? metres[legs[moment.stop - 1].last] : 0;
  const [start, end] = [legs[moment.leg].first, legs[moment.leg].last].map((i) => metres[i]);
  return start + ((end - start) * (time - moment.from)) / (moment.to - moment.from);
}

const NOWHERE: FilmFrame = {
  latitude: 0,
  longitude: 0,
  heading: 0,
  travelled: 0,
  passed: 0,
  progress: 0,
};

/** Where the traveller is after so many milliseconds of the film. */
export function frameAt(film: Film, time: number): FilmFrame {
  const { path, metres, duration } = film;
  if (!path.length) return NOWHERE;
  const travelled = travelledAt(film, momentAt(film, time), time);
  // What lies ahead at the very start; otherwise the way that led here, so that nobody turns at a stop.
  const next = Math.max(
    1,
    firstThat(metres.length, (i) => metres[i] >= travelled),
  );
  const passed = next - 1;
  const [from, to] = [path[passed], path[next]];
  const progress = time / duration;
  if (!to) return { ...from, heading: 0, travelled, passed, progress };
  const share = (travelled - metres[passed]) / (metres[next] - metres[passed]);
  return {
    ...positionBetween(from, to, share),
    heading: calculateBearing(from, to),
    travelled,
    passed,
    progress,
  };
}
