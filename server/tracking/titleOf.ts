import { english } from '../planner/words/tripWords';
import { namedIn } from './route';
import type { Watched } from './watched';

/** The id of a sailing is its line, its ship and its day: "ncl:norwegian-bliss-2027-07-04". */
const shipIn = (sailing: string) =>
  sailing
    .slice(sailing.indexOf(':') + 1, -11)
    .replace(/-/g, ' ')
    .replace(/\b[a-z]/g, (letter) => letter.toUpperCase());

export function titleOf(watched: Watched, words = english): string {
  if (watched.kind === 'flight') {
    const { origin, destination } = namedIn(words, watched);
    return `${origin} – ${destination}`;
  }
  return watched.kind === 'hotel' ? watched.hotel_name : shipIn(watched.sailing_id);
}
