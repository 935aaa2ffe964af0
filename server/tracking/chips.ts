import type { Call } from '../core/backend';
import { signedIn, wordsFor } from '../core/caller';
import { titleOf } from './titleOf';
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
        const { id, kind, current_price, currency, travelers, drop_pct, outdated } = tracking;
        return {
          ...{ id, kind, current_price, currency, drop_pct, outdated },
          label: titleOf(stored.tracked, wordsFor(call)),
          travelers: travelers ?? null,
          display_currency: tracking.display_currency ?? null,
          conversion_rate: tracking.conversion_rate ?? null,
          ...(tracking.kind === 'hotel' && { rooms: tracking.rooms, nights: tracking.nights }),
        };
      })
  );
}
