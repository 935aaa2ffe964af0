import type { FieldPlace } from '@/maps/places/place.types';
import type { CarWish } from '@/offers/partners/searchPages';
import { mapPositionOf } from '@/trips/facts/position';

/** What a partner is asked for who rents cars. */
export interface CarSearch {
  pickup: FieldPlace;
  /** Null where the car comes back to where it was taken. */
  dropoff: FieldPlace | null;
  /** "YYYY-MM-DD" and "13:05" */
  pickupDate: string;
  pickupTime: string;
  dropoffDate: string;
  dropoffTime: string;
}

/** "Paris, France" for a place from the list: there are several. */
const placeOf = (place: FieldPlace) => ({
  location: [place.text.trim(), place.placeId && place.secondaryText].filter(Boolean).join(', '),
  position: mapPositionOf(place),
});

/** Nobody returns a car before having it. */
export const isBackTooEarly = (search: CarSearch): boolean =>
  !!search.dropoffDate &&
  `${search.dropoffDate} ${search.dropoffTime}` <= `${search.pickupDate} ${search.pickupTime}`;

/** Null until a place and both days are known. */
export function carWish(search: CarSearch): CarWish | null {
  const { pickup, dropoff, pickupDate, pickupTime, dropoffDate, dropoffTime } = search;
  const [from, to] = [placeOf(pickup), placeOf(dropoff ?? pickup)];
  if (!from.location || !to.location || !pickupDate || !dropoffDate) return null;
  if (isBackTooEarly(search)) return null;
  return {
    pickup: { ...from, date: pickupDate, time: pickupTime },
    dropoff: { ...to, date: dropoffDate, time: dropoffTime },
  };
}
