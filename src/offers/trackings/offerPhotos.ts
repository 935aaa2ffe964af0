import type { HotelOffer, HotelRoom } from '@/records/hotelOffer';
import type { HotelOfferSummary, PriceTracking } from '@/records/priceTracking';

import { readAmount } from '../readAmount';

const MAX_OFFER_PHOTOS = 8;

const firstOf = (photos: (string | null | undefined)[]): string[] =>
  [...new Set(photos.flatMap((photo) => photo || []))].slice(0, MAX_OFFER_PHOTOS);

export function offerPhotos({ photos, thumbnail }: HotelOfferSummary): string[] {
  const found = firstOf(photos ?? []);
  return found.length ? found : firstOf([thumbnail]);
}

/** Flights and cruises have none. */
export const trackingPhotos = (tracking: PriceTracking): string[] =>
  tracking.kind === 'hotel' ? offerPhotos(tracking.last_offer_summary ?? {}) : [];

/** The room first. */
export const hotelOfferPhotos = (hotel: HotelOffer, room?: HotelRoom | null): string[] =>
  firstOf([...(room?.photos ?? []), hotel.thumbnail, ...hotel.photos]);

/** The room that was found at the latest check, as its card shows it. */
export function roomFromSummary(summary: HotelOfferSummary): HotelRoom | null {
  const { room: name, board, currency, refundable, max_occupancy } = summary;
  const price = readAmount(summary.price) ?? undefined;
  const facts = { board, price, currency, refundable, max_occupancy };
  return name ? { name, ...facts, photos: offerPhotos(summary) } : null;
}
