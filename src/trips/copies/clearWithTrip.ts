export interface DeletedTrip {
  /** Nobody, when the trip was saved without an account. */
  userId?: number | null;
  tripId: number;
  tripType: string;
}

type Step = (trip: DeletedTrip) => unknown;
export const clearingSteps = new Map<string, Step>();

/** At start: has what a room keeps for a trip go with it. `what` names that in the log. */
export function clearWithTrip(what: string, step: Step): void {
  clearingSteps.set(what, step);
}
