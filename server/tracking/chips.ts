import type { Call } from '../core/backend';
import { signedIn, wordsFor } from '../core/caller';
import { titleOf } from './titleOf';
import { trackingRecord } from './trackingRecord';
import { watchesOf } from './watches';

/** What the card of a trip shows of its watches. */
export function chipsOf(call: Call, tripId: number) {
  return (
    watchesOf(call.get('backend'))
      .ofOwner(signedIn(call).id)
      .filter((watch) => watch.tripId === tripId)
      // As they were set up: the way there before the stays.
      .reverse()
      .map((watch) => {
        const tracking = trackingRecord(call, watch);
        const { id, kind, current_price, currency, travelers, drop_pct, outdated } = tracking;
        return {
          ...{ id, kind, current_price, currency, drop_pct, outdated },
          label: titleOf(watch.watched, wordsFor(call)),
          travelers: travelers ?? null,
          display_currency: tracking.display_currency ?? null,
          conversion_rate: tracking.conversion_rate ?? null,
          ...(tracking.kind === 'hotel' && { rooms: tracking.rooms, nights: tracking.nights }),
        };
      })
  );
}
