import { lately } from '../lately';
import { MIDDLE, STEPS_PER_UNIT, stretchesOf } from './stretches';
import { weights } from './urgency.json';

/**
 * How urgent a request sounds, as learned from `examples`: above 0 more like the calls for help among
 * them, below 0 more like what travellers say on an ordinary day.
 */
export const urgencyOf = lately((request: string): number => {
  const stretches = stretchesOf(request);
  const sum = stretches.reduce((all, at) => all + weights.charCodeAt(at) - MIDDLE, 0);
  return sum / STEPS_PER_UNIT / Math.sqrt(stretches.length || 1);
});
