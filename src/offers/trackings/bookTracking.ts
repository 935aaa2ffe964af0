import type { Party } from '@/records/flightOffer';
import type { CruiseTracking, HotelTracking } from '@/records/priceTracking';

import { sailingBookingUrl } from '../cruises/sailingBookingUrl';

/** A tracking knows how many come along, and not who sleeps where: each joins the emptiest room. */
export function roomsOfTracking({ rooms, adults, children_ages }: HotelTracking): Party[] {
  const count = rooms || 1;
  const all = Math.max(count, adults || 1);
  const parties = Array.from({ length: count }, (_, i) => ({
    adults: Math.floor(all / count) + Number(i < all % count),
    children: [] as number[],
  }));
  const sleepers = ({ adults, children }: Party) => adults + children.length;
  for (const age of children_ages ?? [])
    parties.reduce((a, b) => (sleepers(b) < sleepers(a) ? b : a)).children.push(age);
  return parties;
}

/** Cruises are booked with their line. Null for an address that leads anywhere else. */
export const trackingBookingUrl = (tracking: CruiseTracking): string | null =>
  sailingBookingUrl({
    ...tracking,
    booking_url: tracking.booking_url || tracking.last_offer_summary?.booking_url,
  });
