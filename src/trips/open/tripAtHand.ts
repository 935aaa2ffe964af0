import type { Trip, TripKind } from '@/records/trip';

const KEPT = 5;
const atHand = new Map<string, Trip>();

const keyOf = (type: string, id: number) => `${type}:${id}`;

/**
 * Trips that were planned or opened a moment ago. Their screens show them at once and then look for
 * news: call it with a whole record before opening the screen.
 */
export function keepAtHand(trip: Trip): void {
  const key = keyOf(trip.type || 'trip', trip.id);
  atHand.delete(key);
  atHand.set(key, trip);
  if (atHand.size > KEPT) atHand.delete(atHand.keys().next().value!);
}

/** The trip was deleted. */
export const forgetAtHand = (type: TripKind, id: number): void =>
  void atHand.delete(keyOf(type, id));

/** A trip that a traveller keeps is at hand for nobody else. */
export function tripAtHand(type: TripKind, id: number | null, userId?: number | null): Trip | null {
  const trip = id === null ? undefined : atHand.get(keyOf(type, id));
  if (!trip || (type === 'user_trip' && trip.user_id !== userId)) return null;
  return trip;
}
