import { soundsLike } from '../learned/soundsLike';
import { aimOf } from './aimOf';
import { isOwnStay } from './isOwnStay';
import { isPlaceAlone, soundsOfWish } from './soundsOfWish';
import { weights } from './wished.json';

/** A trip that nobody wanted is worse than a wish that has to be said again, but far rarer. */
const LEAST = -0.25;

/**
 * Whether somebody who names a place wants to go there. "The wedding in Vienna is on 12 June" only tells
 * of it, though it has a place and a date too.
 */
export function isWished(
  request: string,
  region: string,
  isRegion?: (name: string) => boolean,
): boolean {
  const sounds = soundsOfWish(request, region, isRegion);
  if (!sounds || isPlaceAlone(request, region) || isOwnStay(request)) return true;
  const { aim, certainty } = aimOf(request);
  const second = aim === 'trip' ? Math.max(0, certainty) / 2 : 0;
  return soundsLike(sounds, weights) + second > LEAST;
}
