import { createSender } from '@/core/outbox/sender';

import { openCalls } from './openCalls';
import { type Fix, newWatchEvent, type Traveller, type WatchEvent } from './watchEvent';
import { hasCalledSince, tell } from './watchNews';
import { watchOutbox } from './watchOutbox';

/** So long a traveller looks at the button: after that the check-in shows as waiting. */
const PATIENCE_MS = 8000;
/** Of a phone that is offline for weeks, the newest. */
const MOST = 200;

export const checkInOutbox = watchOutbox({
  name: 'WatchOverMeCheckIns',
  key: '@watch_over_me_event_queue',
  lane: ({ tripId }) => tripId,
});

export const checkInSender = createSender([checkInOutbox]);

/** Answers false when the backend won't have it, or something worse has happened since. */
export async function checkIn(
  traveller: Traveller,
  fix: Fix,
  { isUnaware = false } = {},
): Promise<boolean> {
  const event = { ...newWatchEvent('check_in', traveller, fix), isUnaware };
  tell(event, 'sending');
  await checkInOutbox.change((events) => [
    events.length < MOST ? events : events.slice(1 - MOST),
    undefined,
  ]);
  const { kind } = await checkInOutbox.deliver(event, PATIENCE_MS);
  if (kind === 'waiting' || kind === 'sending') {
    tell(event, 'waiting');
    void checkInSender.flush();
  }
  if (kind === 'refused' || hasCalledSince(event.tripId, event.createdAt)) return false;
  await openCalls.end(traveller.tripId, { isHeard: kind === 'sent' });
  return true;
}

/** No clock tells it as surely as the phone that knows both. */
export const markBeforeSos = ({ tripId, client_key: beforeSos }: WatchEvent): Promise<void> =>
  checkInOutbox.change((events) => [
    events.map((event) => (event.tripId === tripId ? { ...event, beforeSos } : event)),
    undefined,
  ]);
