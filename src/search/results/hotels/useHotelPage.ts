import { useState } from 'react';

import { useFresh } from '@/core/client/useFresh';
import { useLocale } from '@/core/texts/useTexts';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { findTrackedRoom, roomPin } from '@/offers/trackings/trackingPin';
import type { HotelRoom } from '@/records/hotelOffer';

import type { readHotelPage } from '../../criteria/hotelResultsRoute';
import { fetchHotel } from '../../criteria/searchHotels';

/** At another price, the same room is another offer. */
const findAgain = (rooms: HotelRoom[], chosen: HotelRoom): HotelRoom | undefined =>
  rooms.find(({ offerId }) => offerId === chosen.offerId) ??
  findTrackedRoom(rooms, { ...roomPin(chosen), refundable: chosen.refundable }, chosen.price);

/** What the backend knows of a hotel, and the room that is chosen. The opener's facts do until then. */
export function useHotelPage(opened: ReturnType<typeof readHotelPage>) {
  const { hotelId, search, offer, tracked } = opened;
  const { online } = useNetworkState();
  const locale = useLocale();
  const [chosen, choose] = useState<HotelRoom>();
  const load = () => fetchHotel(hotelId, search, offer.currency);
  const { data: hotel, error, retry } = useFresh(load, [hotelId, locale]);

  const rooms = hotel?.rooms ?? [];
  const free = rooms.filter(({ offerId }) => offerId);
  const wanted = tracked ? findTrackedRoom(free, tracked, offer.price) : free[0];
  const room = chosen ? findAgain(free, chosen) : wanted;
  const isGone = !!hotel && !!tracked && !wanted;

  /** The opener's offer is one only where nobody can tell what else there is. */
  function offerNow(): Partial<HotelRoom> {
    if (room || isGone || chosen) return room ?? {};
    return error && online ? offer : { ...offer, offerId: undefined };
  }

  return {
    hotel,
    online,
    error,
    retry,
    /** The one that the traveller has come for is the first. */
    rooms: wanted ? [wanted, ...rooms.filter((one) => one !== wanted)] : rooms,
    room,
    choose,
    /** The tracked room can't be had any more, and no other is taken in its place. */
    isGone,
    /** What can be booked. */
    offer: offerNow(),
  };
}
