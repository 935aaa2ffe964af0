import { useEffect } from 'react';

import { useLoaded } from '@/core/client/useLoaded';
import { storedFamily } from '@/core/tools/stored';
import type { FlightBooking, HotelBooking } from '@/records/booking';

import type { BookingList } from './bookingCalls';

type Booking = FlightBooking | HotelBooking;

const stored = storedFamily<Booking[]>({
  key: 'bookings:',
  read: (list) => (Array.isArray(list) ? (list as Booking[]) : null),
});

/**
 * A list as it is known, and until then as it was last seen: at the airport and at the hotel's desk
 * there may be no network.
 */
export function useKeptList<B extends Booking>(name: string, known?: BookingList<B>): B[] {
  const { data: seen } = useLoaded(known ? null : stored.get, name);
  useEffect(() => {
    if (!known) return;
    stored
      .set(name, known.bookings)
      .catch((error: unknown) => console.warn('[bookings] not kept:', error));
  }, [name, known]);
  return (known?.bookings ?? seen ?? []) as B[];
}
