import type { FilmLeg, FilmState } from './film.types';

/** The leg under way: at a stop the one that leads on from it, at the end the one that led there. */
export const legAt = ({ film: { legs }, stop }: FilmState): FilmLeg | undefined =>
  legs[Math.min(Math.max(stop, 0), legs.length - 1)];
