import { turnBetween } from '@/trips/facts/position';

/** Slower than this, the direction of travel is chance, and the compass knows better. */
export const GPS_COURSE_MIN_SPEED_MS = 2;
const HEADING_UPDATE_MIN_DELTA_DEG = 10;

/** A map that follows every degree trembles. */
export const shouldEmitHeading = (last: number | null, next: number): boolean =>
  last === null || Math.abs(turnBetween(last, next)) >= HEADING_UPDATE_MIN_DELTA_DEG;
