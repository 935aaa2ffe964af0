import type { FilmState } from './film.types';

/** Told to play, also while it still waits for its map. */
export const isUnderWay = ({ status }: Pick<FilmState, 'status'>): boolean =>
  status === 'playing' || status === 'starting';
