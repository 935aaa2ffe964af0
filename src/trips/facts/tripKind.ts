import type { Trip, TripKind } from '@/records/trip';

/** The planned trip behind any record: a user trip is a traveller's copy of one. */
export const plannedTripIdOf = (trip: Pick<Trip, 'id' | 'trip_id'>): number =>
  trip.trip_id ?? trip.id;

/**
 * Where the backend keeps the days of a trip. A link may share a planned trip that nobody keeps: the
 * ids of its days mean others among those of travellers' trips.
 */
export const dayKindOf = (
  tripType: TripKind,
  trip?: Pick<Trip, 'public_source'> | null,
): TripKind => (trip?.public_source === 'trip' ? 'trip' : tripType);

/** Whether the trip is the signed-in traveller's own, which opens the owner's part of its screens. */
export const isOwnTrip = (
  trip: Pick<Trip, 'type' | 'user_id'> | null | undefined,
  userId: number | null | undefined,
): boolean => trip?.type === 'user_trip' && !!userId && trip.user_id === userId;

/** A trip that came through the traveller's own list is theirs, whatever the answer says. */
export const asOwnTrip = (trip: Trip, userId: number): Trip => ({
  ...trip,
  type: 'user_trip',
  user_id: userId,
});

function month(value: unknown): number | null {
  const read = typeof value === 'string' && value.trim() ? Number(value) : value;
  return Number.isInteger(read) && (read as number) >= 1 && (read as number) <= 12
    ? (read as number)
    : null;
}

/** The month, from 1 to 12, that an undated plan was made for. */
export const plannedMonthOf = (
  trip: Pick<Trip, 'planned_month' | 'trip'> | null | undefined,
): number | null => month(trip?.planned_month) ?? month(trip?.trip?.planned_month);

export const isUndatedPlan = (trip: Trip | null | undefined): boolean =>
  !!trip && !trip.from_date && plannedMonthOf(trip) !== null;

/** Older records hold the text "null" where nobody is named. */
export const creatorNameOf = (trip: Pick<Trip, 'created_by'>): string | null =>
  trip.created_by && trip.created_by !== 'null' ? trip.created_by : null;
