import { lately } from '../lately';
import { soundsLike } from '../learned/soundsLike';
import aims from './aims.json';
import { soundsOfAim } from './placeAndTime';

/**
 * What travellers may aim at: a new trip, a change of one that is planned, their tickets and bookings,
 * what their own plan says, nothing at all because they only tell something, or anything else.
 */
export type Aim = keyof typeof aims;

export interface Heard {
  aim: Aim;
  /** Above 0, it is more likely than not. */
  certainty: number;
}

const SOUNDS = Object.entries(aims) as [Aim, string][];

/** So far ahead of all others, an aim is as likely as not, however little it sounds like any example. */
const AHEAD = 1;

/** What a request sounds most like, as learned from `examples`. */
export const aimOf = lately((request: string): Heard => {
  const sounds = soundsOfAim(request);
  const [best, next] = SOUNDS.map(([aim, weights]) => ({
    aim,
    certainty: soundsLike(sounds, weights),
  })).sort((one, other) => other.certainty - one.certainty);
  const ahead = best.certainty - next.certainty - AHEAD;
  return { aim: best.aim, certainty: Math.max(best.certainty, ahead) };
});
