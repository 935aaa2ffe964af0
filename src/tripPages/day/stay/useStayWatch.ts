import { useEffect } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';
import { priceWatches } from '@/offers/watches/priceWatches';
import { stayOf } from '@/trips/facts/dayStay';
import { stayDates } from '@/trips/facts/stayDates';

import type { DayPage } from '../day.types';

/** The watch that follows what the hotel of a day costs, for the nights that are spent there. */
export function useStayWatch({ day, trip, canEdit }: Pick<DayPage, 'day' | 'trip' | 'canEdit'>) {
  const { user } = useAuth();
  const hotel = canEdit && stayOf(day)?.kind === 'hotel' ? stayOf(day)?.name : null;
  const dates = hotel ? stayDates(day, trip) : null;
  useEffect(() => {
    if (user && hotel) void priceWatches.loadFirst();
  }, [user, hotel]);
  return useStore(priceWatches.store, ({ trackings }) =>
    trackings.find(
      (watch) =>
        watch.kind === 'hotel' &&
        watch.hotel_name === hotel &&
        watch.checkin === dates?.checkIn &&
        watch.checkout === dates.checkOut,
    ),
  );
}
