import type { Call } from '../core/backend';
import { signedIn } from '../core/caller';
import { trackingRecord } from './trackingRecord';
import { trackingsOf } from './trackings';

/** What the card of a trip shows of its trackings. */
export function chipsOf(call: Call, tripId: number) {
  return (
    trackingsOf(call.get('backend'))
      .ofOwner(signedIn(call).id)
      .filter((stored) => stored.tripId === tripId)
      // As they were set up: the way there before the stays.
      .reverse()
      .map((stored) => {
        const tracking = trackingRecord(call, stored);
        const { id, kind, current_price, currency, travelers, drop_pct, outdated, buy_now } =
          tracking;
        return {
          id,
          kind,
          current_price,
          currency,
          drop_pct,
          outdated,
          buy_now,
          travelers: travelers ?? null,
          display_currency: tracking.display_currency ?? null,
          conversion_rate: tracking.conversion_rate ?? null,
          // The app names it, here as in its other lists.
          ...(tracking.kind === 'flight' && {
            origin: tracking.origin,
            destination: tracking.destination,
          }),
          ...(tracking.kind === 'hotel' && {
            hotel_name: tracking.hotel_name,
            rooms: tracking.rooms,
            nights: tracking.nights,
          }),
          ...(tracking.kind === 'cruise' && { ship_name: tracking.ship_name }),
        };
      })
  );
}
