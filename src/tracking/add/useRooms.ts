import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import type { HotelOffer, HotelRoom, HotelSearchParams } from '@/records/hotelOffer';
import { fetchHotel } from '@/search/criteria/searchHotels';

interface Found {
  /** What they were looked for with. */
  search: HotelSearchParams;
  rooms?: HotelRoom[];
  error?: unknown;
}

/** The rooms of a hotel that have a price. Those of another search are none of this one. */
export function useRooms({ hotelId, offers: [cheapest] }: HotelOffer, search: HotelSearchParams) {
  const [attempt, setAttempt] = useState(0);
  const [found, setFound] = useState<Found | null>(null);
  const load = useEffectEvent(() => fetchHotel(hotelId, search, cheapest?.price.currency));
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        const answer = (result: Omit<Found, 'search'>) =>
          isCurrent() && setFound({ search, ...result });
        load().then(
          (hotel) => answer({ rooms: (hotel?.rooms ?? []).filter(({ price }) => price) }),
          (error: unknown) => answer({ error }),
        );
      }),
    [hotelId, search, attempt],
  );
  const { rooms, error } = found?.search === search ? found : {};
  return {
    rooms,
    error,
    retry() {
      setFound(null);
      setAttempt(attempt + 1);
    },
  };
}
