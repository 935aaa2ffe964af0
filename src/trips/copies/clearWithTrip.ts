import type { KnownTrip } from '@/records/tripAddress';

/** The trip has no `userId` when it was saved without an account. */
type Step = (trip: KnownTrip) => unknown;
export const clearingSteps = new Map<string, Step>();

/** At start: has what a room keeps for a trip go with it. `what` names that in the log. */
export function clearWithTrip(what: string, step: Step): void {
  clearingSteps.set(what, step);
}
