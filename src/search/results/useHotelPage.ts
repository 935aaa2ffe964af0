import { useState } from 'react';

import { useLoaded } from '@/core/client/useLoaded';
import { useLocale } from '@/core/texts/useTexts';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { HotelRoom } from '@/records/hotelOffer';

import type { readHotelPage } from '../criteria/hotelResultsRoute';
import { fetchHotel } from '../criteria/searchHotels';

/** What the backend knows of a hotel, and the room that is chosen. The opener's facts do until then. */
export function useHotelPage(opened: ReturnType<typeof readHotelPage>) {
  const { hotelId, search, offer } = opened;
  const { online } = useNetworkState();
  const locale = useLocale();
  const [chosen, choose] = useState<string>();
  const load = online ? () => fetchHotel(hotelId, search, offer.currency) : null;
  const { data: hotel, error, retry } = useLoaded(load, [hotelId, locale]);

  const free = hotel?.rooms.filter(({ offerId }) => offerId) ?? [];
  const room = free.find(({ offerId }) => offerId === chosen) ?? free[0];
  return {
    hotel,
    online,
    error,
    retry,
    room,
    choose,
    /** What can be booked. The opener's offer is one only where nobody can tell what else there is. */
    offer: (room ?? (error ? offer : { ...offer, offerId: undefined })) as Partial<HotelRoom>,
  };
}
