import { useEffect, useEffectEvent, useState } from 'react';

import { useLocale } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { HotelDetails, HotelRoom } from '@/records/hotelOffer';

import type { readHotelPage } from '../criteria/hotelResultsRoute';
import { fetchHotel } from '../criteria/searchHotels';

/** What the backend knows of a hotel, and the room that is chosen. The opener's facts do until then. */
export function useHotelPage(opened: ReturnType<typeof readHotelPage>) {
  const { hotelId, search, offer } = opened;
  const { online } = useNetworkState();
  const locale = useLocale();
  const [attempt, setAttempt] = useState(0);
  const [hotel, setHotel] = useState<HotelDetails | null>();
  const [error, setError] = useState<unknown>(null);
  const [chosen, choose] = useState<string>();

  const load = useEffectEvent(() => fetchHotel(hotelId, search, offer.currency));
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        if (!online) return;
        load().then(
          (found) => {
            if (!isCurrent()) return;
            setHotel(found);
            setError(null);
          },
          (reason: unknown) => isCurrent() && setError(reason),
        );
      }),
    [hotelId, online, locale, attempt],
  );

  const free = hotel?.rooms.filter(({ offerId }) => offerId) ?? [];
  const room = free.find(({ offerId }) => offerId === chosen) ?? free[0];
  return {
    hotel,
    online,
    error,
    retry() {
      setError(null);
      setAttempt(attempt + 1);
    },
    room,
    choose,
    /** What can be booked. The opener's offer is one only where nobody can tell what else there is. */
    offer: (room ?? (error ? offer : { ...offer, offerId: undefined })) as Partial<HotelRoom>,
  };
}
