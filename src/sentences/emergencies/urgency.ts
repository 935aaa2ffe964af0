import { lately } from '../lately';
import { soundsLike } from '../learned/soundsLike';
import { soundsOf } from '../learned/soundsOf';
import { weights } from './urgency.json';

/**
 * How urgent a request sounds, as learned from `examples`: above 0 more like the calls for help among
 * them, below 0 more like what travellers say on an ordinary day.
 */
export const urgencyOf = lately((request: string): number =>
  soundsLike(soundsOf(request), weights),
);
