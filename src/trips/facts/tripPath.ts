import type { Trip } from '@/records/trip';

/** The screen of a trip. */
export const tripPath = (
  trip: Pick<Trip, 'id' | 'type'>,
): `/trip/${number}` | `/user-trip/${number}` =>
  trip.type === 'user_trip' ? `/user-trip/${trip.id}` : `/trip/${trip.id}`;
