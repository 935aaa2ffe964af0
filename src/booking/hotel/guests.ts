import { roomsOf } from '@/offers/hotels/stayParty';
import type { HotelBookingRequest, HotelGuest, SavedPassenger } from '@/records/booking';
import type { User } from '@/records/user';

import { isEmail } from '../travellers/contact';
import { ownContact } from '../travellers/ownContact';
import type { HotelCheckoutAddress } from './hotelCheckoutRoute';

export const MAX_HOTEL_OCCUPANCY = 8;

/** Nobody fills in more. A link may ask for any number. */
const MOST_GUESTS = 72;

export const newGuest = (): HotelGuest => ({ given_name: '', family_name: '', email: '' });

const countOf = ({ guests = '' }: HotelCheckoutAddress): number =>
  Math.min(MOST_GUESTS, Math.max(1, parseInt(guests, 10) || 1));

/** The hotel hears of no more, however many are named. */
export const occupancyOf = (address: HotelCheckoutAddress): number =>
  Math.min(countOf(address), MAX_HOTEL_OCCUPANCY);

/** One for each adult of the search: the traveller is the first of them. */
export const guestsOf = (address: HotelCheckoutAddress, user: User | null): HotelGuest[] => [
  ownContact(user),
  ...Array.from({ length: countOf(address) - 1 }, newGuest),
];

/** An email that is known already stays where the saved entry has none. */
export const guestFrom = (guest: HotelGuest, saved: SavedPassenger): HotelGuest => ({
  given_name: saved.given_name,
  family_name: saved.family_name,
  email: saved.email || guest.email,
});

const ASKED = ['given_name', 'family_name', 'email'] as const;

/** What is wrong with a field, by the text for it. */
export function faultOf(
  guest: HotelGuest,
  field: keyof HotelGuest,
): 'checkout.missing' | 'checkout.invalid_email' | null {
  if (!guest[field].trim()) return 'checkout.missing';
  return field === 'email' && !isEmail(guest.email) ? 'checkout.invalid_email' : null;
}

/** The first thing that is wrong, from the first guest to the last. */
export function problemOf(guests: HotelGuest[]) {
  for (const [position, guest] of guests.entries())
    for (const field of ASKED) {
      const fault = faultOf(guest, field);
      if (fault) return { position, field, fault };
    }
  return null;
}

export const hotelRequest = (
  address: HotelCheckoutAddress,
  guests: HotelGuest[],
): HotelBookingRequest => ({
  offer_id: address.offerId ?? '',
  guests: guests.map((guest) => ({ ...guest, email: guest.email.trim() })),
  occupancy: occupancyOf(address),
  hotel_summary: {
    name: address.hotelName ?? '',
    checkin: address.checkin || undefined,
    checkout: address.checkout || undefined,
    room: address.roomName || undefined,
    board: address.board || undefined,
    party: address.roomConfigs ? roomsOf({ room_configs: address.roomConfigs }) : undefined,
  },
});
