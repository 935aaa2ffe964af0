import { lately } from '../lately';
import { soundsLike } from '../learned/soundsLike';
import { soundsOf } from '../learned/soundsOf';
import aims from './aims.json';

/**
 * What travellers may aim at: a new trip, a change of one that is planned, their tickets and bookings,
 * what their own plan says, nothing at all because they only tell something, or anything else.
 */
export type Aim = keyof typeof aims;

const SOUNDS = Object.entries(aims) as [Aim, string][];

/** What a request sounds most like, as learned from `examples`. Above 0, it is more likely than not. */
export const aimOf = lately((request: string): { aim: Aim; certainty: number } => {
  const sounds = soundsOf(request);
  return SOUNDS.map(([aim, weights]) => ({
    aim,
    certainty: soundsLike(sounds, weights),
  })).reduce((best, one) => (one.certainty > best.certainty ? one : best));
});
