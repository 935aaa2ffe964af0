import { carriedValue, carry } from '@/core/ui/carry';
import { roomConfigs, roomsOf } from '@/offers/hotels/stayParty';
import type { TrackedRoom } from '@/offers/trackings/trackingPin';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';
import { positionOf } from '@/trips/facts/position';

import { textsOf, wholeNumberIn } from './addressTexts';
import { type ForTripAddress, readForTrip } from './forTrip';

type Criterion = keyof HotelSearchParams;

/** What the address of the results holds: the criteria, so that a reload finds the same hotels. */
export type HotelResultsAddress = ForTripAddress &
  Partial<Record<Criterion | 'formId' | 'offers' | 'place' | 'view', string>>;

/** Where the hotels of a search are shown. Without `offers` they are looked for there. */
export const hotelResultsRoute = (
  search: HotelSearchParams,
  { formId, offers }: { formId?: string; offers?: HotelOffer[] } = {},
) => ({
  pathname: '/search/hotel-results' as const,
  params: textsOf({ ...search, formId, offers: offers && carry(offers) }),
});

/** An address may come from anywhere, so nothing in it is taken for granted. */
const searchIn = (address: Partial<Record<Criterion, string>>): HotelSearchParams => ({
  check_in_date: address.check_in_date ?? '',
  check_out_date: address.check_out_date ?? '',
  // The list and the page of a hotel have to ask for the same people.
  room_configs: roomConfigs(roomsOf({ room_configs: address.room_configs ?? '' })),
  ratings: address.ratings ?? '',
  city: address.city ?? '',
  ...positionOf(address),
});

export const readHotelResults = (address: HotelResultsAddress) => ({
  search: searchIn(address),
  formId: address.formId,
  offers: carriedValue<HotelOffer[]>(address.offers),
  /** The number of the hotel that was the first in sight. */
  place: wholeNumberIn(address.place),
  isMap: address.view === 'map',
  forTrip: readForTrip(address),
});

/** The form with the criteria of a search. */
export const hotelFormRoute = (search: HotelSearchParams) => ({
  pathname: '/search' as const,
  params: textsOf({
    tab: 'hotels',
    destination: search.city,
    latitude: search.latitude,
    longitude: search.longitude,
    checkInDate: search.check_in_date,
    checkOutDate: search.check_out_date,
    roomConfigs: search.room_configs,
    // Without a word the form would choose some.
    ratings: search.ratings || 'any',
  }),
});

/** The page of one hotel. It begins with what the results know. */
export type HotelPageAddress = Partial<
  Record<
    Criterion | 'hotelId' | 'name' | 'offerId' | 'amount' | 'currency' | keyof TrackedRoom,
    string
  >
>;

export const hotelPageRoute = (
  search: HotelSearchParams,
  { hotelId, name, offers: [cheapest] }: Pick<HotelOffer, 'hotelId' | 'name' | 'offers'>,
  tracked?: TrackedRoom,
) => ({
  pathname: '/search/hotel-detail' as const,
  params: textsOf({
    ...search,
    hotelId,
    name,
    offerId: cheapest?.id,
    amount: cheapest?.price.total,
    currency: cheapest?.price.currency,
    ...tracked,
  }),
});

export function readHotelPage(address: HotelPageAddress) {
  const { hotelId = '', name = '', offerId, currency, amount } = address;
  const { room_name, board = '', refundable } = address;
  return {
    hotelId,
    name,
    search: searchIn(address),
    /** The cheapest room, as long as no other is chosen. */
    offer: { offerId, currency, price: Number(amount) > 0 ? Number(amount) : undefined },
    /** The room that the traveller has come for. */
    tracked: room_name
      ? { room_name, board, refundable: refundable ? refundable === 'true' : undefined }
      : undefined,
  };
}
