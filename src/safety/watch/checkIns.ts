import { createSender } from '@/core/outbox/sender';

import { sosOutbox } from './sosOutbox';
import { type Fix, newWatchEvent, type Traveller } from './watchEvent';
import { forgetNews, newsOf, tell } from './watchNews';
import { watchOutbox } from './watchOutbox';

/** So long a traveller looks at the button: after that the check-in shows as waiting. */
const PATIENCE_MS = 8000;
/** Of a phone that is offline for weeks, the newest. */
const MOST = 200;

export const checkInOutbox = watchOutbox({
  name: 'WatchOverMeCheckIns',
  kind: 'check_in',
  lane: ({ tripId }) => tripId,
  /** Nobody hears of a call for help after its end. */
  mustWait: async ({ ends }) =>
    (await sosOutbox.read()).some(({ client_key }) => ends?.includes(client_key)),
  onEnd(event, state, watchers) {
    tell(event, state, watchers);
    const ended = event.ends?.includes(newsOf('sos', event.tripId)?.key ?? '');
    if (state === 'sent' && ended) forgetNews('sos', event.tripId);
  },
});

export const checkInSender = createSender([checkInOutbox]);

/** Answers false when the backend won't have it. */
export async function checkIn(
  traveller: Traveller,
  fix: Fix,
  /** Calls for help that it ends. */
  ends: string[] = [],
): Promise<boolean> {
  const event = { ...newWatchEvent('check_in', traveller, fix), ends };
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
  return kind !== 'refused';
}
