/*
 * Loads the flight and hotel bookings of an account side by side and merges them into one list of
 * rows. Each half falls back to what was last stored when it can't be loaded, so one failure
 * doesn't empty the other. A cancellation marks its row as busy, calls the backend and puts the
 * answered booking in place of the old one.
 */
import { useState } from 'react';

import { useFresh } from '@/core/client/useFresh';
import { useAuth } from '@/core/session/useAuth';
import type { FlightBooking, HotelBooking } from '@/records/booking';

import {
  type BookingList,
  cancelBooking,
  fetchFlightBookings,
  fetchHotelBookings,
} from './bookingCalls';
import { type BookingRow, mergeBookings, rowKey } from './bookingRows';
import { useKeptList } from './useKeptList';

/**
 * Ids are unique within one kind only, so this must be given to the list of the booking's own
 * kind.
 */
const withChanged =
  <B extends Pick<FlightBooking, 'id'>>(changed: B) =>
  ({ bookings }: BookingList<B>): BookingList<B> => ({
    bookings: bookings.map((one) => (one.id === changed.id ? changed : one)),
  });

/** All that the traveller has paid for in the app. What can't be loaded anew stays as it was. */
export function useBookings() {
  const { user } = useAuth();
  // An anonymous user counts as a guest: null makes both lists come back empty without a request.
  const account = user && !user.anonymous ? user.id : null;
  const flights = useFresh(fetchFlightBookings, account);
  const hotels = useFresh(fetchHotelBookings, account);
  const bookings = mergeBookings(
    useKeptList(`flight_${account}`, flights.data),
    useKeptList(`hotel_${account}`, hotels.data),
  );
  /** The rows that are being cancelled. */
  const [busy, setBusy] = useState<ReadonlySet<string>>(new Set());

  const refresh = () => Promise.all([flights.refresh(), hotels.refresh()]);

  const mark = (row: BookingRow, isBusy: boolean) =>
    setBusy((now) => {
      // React compares state by reference, so the set is copied, not changed. Starting from the
      // latest one keeps the marks of other rows being cancelled at the same time.
      const next = new Set(now);
      if (isBusy) next.add(rowKey(row));
      else next.delete(rowKey(row));
      return next;
    });

  return {
    bookings,
    isLoading: !(flights.data || flights.problem) || !(hotels.data || hotels.problem),
    problem: flights.problem ?? hotels.problem,
    retry(): void {
      flights.retry();
      hotels.retry();
    },
    refresh,
    isBusy: (row: BookingRow) => busy.has(rowKey(row)),
    async cancel(row: BookingRow): Promise<void> {
      mark(row, true);
      try {
        const booking = await cancelBooking(row);
        // Without an answered booking, or before both lists are loaded, there is nothing to swap
        // in, so both are asked for again.
        if (!booking || !flights.data || !hotels.data) return void (await refresh());
        if (row.kind === 'flight') flights.change(withChanged(booking as FlightBooking));
        else hotels.change(withChanged(booking as HotelBooking));
      } finally {
        // Also runs on failure, so the row can be tried again, while the error goes on to the
        // caller.
        mark(row, false);
      }
    },
  };
}
