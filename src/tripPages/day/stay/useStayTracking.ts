import { useEffect } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import { stayOf } from '@/trips/facts/dayStay';
import { stayDates } from '@/trips/facts/stayDates';

import type { DayPage } from '../day.types';

/** The tracking that follows what the hotel of a day costs, for the nights that are spent there. */
export function useStayTracking({ day, trip, canEdit }: Pick<DayPage, 'day' | 'trip' | 'canEdit'>) {
  const { user } = useAuth();
  const hotel = canEdit && stayOf(day)?.kind === 'hotel' ? stayOf(day)?.name : null;
  const dates = hotel ? stayDates(day, trip) : null;
  useEffect(() => {
    if (user && hotel) void priceTrackings.loadFirst();
  }, [user, hotel]);
  return useStore(priceTrackings.store, ({ trackings }) =>
    trackings.find(
      (tracking) =>
        tracking.kind === 'hotel' &&
        tracking.hotel_name === hotel &&
        tracking.checkin === dates?.checkIn &&
        tracking.checkout === dates.checkOut,
    ),
  );
}
