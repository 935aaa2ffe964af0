/*
 * Registers what pins do when entries wait, trips leave the phone, a trip is downloaded or one is
 * cleared; the modules that do the work are imported only when a hook runs.
 */
import { sendWhenPossible } from '@/core/outbox/sendWhenPossible';
import { session } from '@/core/session/session';
import { offerTripParts } from '@/saving/download/tripParts';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';

import { PIN_QUEUES } from './store/storedQueue';

const dayPins = () => import('./store/dayPins');

/** Before the session is restored. Pins that wait are sent without a map being open. */
export function startPins(): void {
  sendWhenPossible(
    Object.values(PIN_QUEUES),
    async () => (await import('./store/pinSync')).pinSender,
  );
  session.onLeaving('trips', { clear: async () => (await dayPins()).forgetAllDays() });
  offerTripParts({
    pins: { downloadForDays: async (dayIds) => (await dayPins()).downloadPinsForDays(dayIds) },
  });
  clearWithTrip('pins', async ({ type }) => {
    // Reloads each day with cached or waiting pins, dropping those the backend reports gone.
    if (type === 'user_trip') await (await dayPins()).forgetMissingDays();
  });
}
