import { wholeNumberIn } from './addressTexts';

/** What is searched for a trip can join it. Without a day, the traveller chooses one. */
export interface ForTrip {
  tripId: number;
  dayId?: number;
}

export type ForTripAddress = Partial<Record<keyof ForTrip, string>>;

export function readForTrip({ tripId, dayId }: ForTripAddress): ForTrip | undefined {
  const id = wholeNumberIn(tripId);
  return id ? { tripId: id, dayId: wholeNumberIn(dayId) || undefined } : undefined;
}
