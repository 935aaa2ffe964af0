import { english } from '../planner/words/tripWords';
import { namedIn } from './route';
import type { Tracked } from './tracked';

/** The id of a sailing is its line, its ship and its day: "ncl:norwegian-bliss-2027-07-04". */
const shipIn = (sailing: string) =>
  sailing
    .slice(sailing.indexOf(':') + 1, -11)
    .replace(/-/g, ' ')
    .replace(/\b[a-z]/g, (letter) => letter.toUpperCase());

export function titleOf(tracked: Tracked, words = english): string {
  if (tracked.kind === 'flight') {
    const { origin, destination } = namedIn(words, tracked);
    return `${origin} – ${destination}`;
  }
  return tracked.kind === 'hotel' ? tracked.hotel_name : shipIn(tracked.sailing_id);
}
