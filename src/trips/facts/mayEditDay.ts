import type { DayItinerary, Trip, TripKind } from '@/records/trip';

/** The owner may change a day, and whoever the backend lets do so. */
export function mayEditDay(
  day: DayItinerary,
  trip: Trip | null,
  type: TripKind,
  userId: number | undefined,
): boolean {
  const isOwner = !!userId && trip?.user_id === userId;
  return (isOwner && type !== 'trip') || (type === 'user_trip' && day.editable === true);
}
