import type { HotelRoom, HotelSearchParams } from '@/records/hotelOffer';

export interface HotelCheckoutAddress {
  offerId?: string;
  /** For the whole stay and everybody. */
  amount?: string;
  currency?: string;
  hotelName?: string;
  /** "YYYY-MM-DD" */
  checkin?: string;
  checkout?: string;
  /** The adults of the search. */
  guests?: string;
  /** Who sleeps in which room, as the search had it. */
  roomConfigs?: string;
  /** "Double room · Breakfast · Refundable" */
  room?: string;
  /** "Double room" */
  roomName?: string;
  /** "Breakfast" */
  board?: string;
  /** "true", "false", or empty where nobody has said. */
  refundable?: string;
  /** Paid to the hotel, in the same currency. */
  taxesAtProperty?: string;
}

export const refundableOf = ({ refundable }: HotelCheckoutAddress): boolean | null =>
  refundable ? refundable === 'true' : null;

/** What is booked, and the words for it. */
type Chosen = Partial<HotelRoom> & { hotelName: string; about: string; adults: number };

/** Where a room of a search is booked and paid. */
export const hotelCheckoutRoute = (search: HotelSearchParams, chosen: Chosen) => ({
  pathname: '/checkout/hotel' as const,
  params: {
    offerId: chosen.offerId ?? '',
    amount: String(chosen.price ?? 0),
    currency: chosen.currency ?? '',
    hotelName: chosen.hotelName,
    checkin: search.check_in_date,
    checkout: search.check_out_date,
    guests: String(chosen.adults),
    roomConfigs: search.room_configs,
    room: chosen.about,
    roomName: chosen.name ?? '',
    board: chosen.board ?? '',
    refundable: String(chosen.refundable ?? ''),
    taxesAtProperty: String(chosen.taxes_at_property ?? 0),
  } satisfies Required<HotelCheckoutAddress>,
});
