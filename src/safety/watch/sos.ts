import { presentUser } from '@/core/outbox/presentUser';
import { createSender } from '@/core/outbox/sender';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { waitAlsoAway } from '@/platform/clock/patientTimer';
import { network } from '@/platform/network/network';

import { checkInSender } from './checkIns';
import { sosOutbox } from './sosOutbox';
import { postEvent } from './watchApi';
import { type Fix, newWatchEvent, type Traveller, type WatchEvent } from './watchEvent';
import { forgetNews, newsOf, tell } from './watchNews';
import { LONGEST_WAIT_MS } from './watchOutbox';

const UNDO_MS = 5000;

/** What a run has left behind is not on its way: there is no network, or its account is away. */
async function afterRun(): Promise<void> {
  for (const event of await sosOutbox.read()) {
    const news = newsOf('sos', event.tripId);
    if (news?.key === event.client_key && news.state === 'sending') tell(event, 'waiting');
  }
  // Those that end a call wait for it.
  void checkInSender.flush();
}

export const sosSender = createSender([sosOutbox], afterRun);

const send = (options: { force?: boolean; last?: boolean } = {}): Promise<unknown> =>
  sosSender
    .flush(options)
    .catch((error) => console.warn('[WatchOverMeSos] Sending failed:', error));

/** It shows as taking back no longer helps. */
function closeUndo(event: WatchEvent): void {
  const news = newsOf('sos', event.tripId);
  if (news?.key !== event.client_key || news.state !== 'raised') return;
  const isLeaving = network.state().online && presentUser() === event.userId;
  tell(event, isLeaving ? 'sending' : 'waiting');
}

/** Stores the call before anything else. It leaves in a moment, also when the app is killed by then. */
export async function raiseSos(traveller: Traveller, fix: Fix): Promise<void> {
  const event = newWatchEvent('sos', traveller, fix);
  event.nextAttemptAt = event.createdAt + UNDO_MS;
  await sosOutbox.put(event);
  tell(event, 'raised');
  clock.after(UNDO_MS, () => closeUndo(event));
  void (appState.isActive() ? send() : sendAlsoAway());
}

/** As long as it hasn't left, it goes with the better place. */
export const moveSos = (tripId: number, { latitude, longitude, accuracy }: Fix): Promise<unknown> =>
  sosOutbox.edit(newsOf('sos', tripId)?.key ?? '', (event) =>
    event.attempts ? event : { ...event, latitude, longitude, accuracy },
  );

/** Answers false when it has left already. */
export async function undoSos(tripId: number): Promise<boolean> {
  const news = newsOf('sos', tripId);
  const gone = await sosOutbox.takeBack(
    ({ client_key, attempts }) => client_key === news?.key && !attempts,
  );
  if (gone.length) forgetNews('sos', tripId);
  return gone.length > 0;
}

/** Somebody may have begun to watch since it arrived. The backend takes no event twice. */
export async function askWhoWatches(event: WatchEvent): Promise<void> {
  if (presentUser() !== event.userId) return;
  const watchers = await postEvent(event).catch(() => null);
  if (watchers) tell(event, 'sent', watchers);
}

/** Nobody looks at "Undo" any more, so nothing is waited for. */
export async function sendSosNow(): Promise<void> {
  for (const event of await sosOutbox.read()) closeUndo(event);
  await send({ last: true });
}

/** After a new start, the panel of a trip finds what still waits. */
export async function findWaitingSos(tripId: number): Promise<void> {
  for (const event of await sosOutbox.read())
    if (event.tripId === tripId && !newsOf('sos', tripId)) tell(event, 'waiting');
}

let isFollowed = false;

/** The sender's timers stand still while another app is in front, such as the one to call for help with. */
async function sendAlsoAway(): Promise<void> {
  await sendSosNow();
  if (isFollowed) return;
  isFollowed = true;
  while (!appState.isActive() && (await sosOutbox.nextAttemptAt()) !== null) {
    await waitAlsoAway(LONGEST_WAIT_MS);
    await send({ last: true });
  }
  isFollowed = false;
}

// From the first call on, and not only for what could be stored.
appState.onChange((active) => void (active ? send() : sendAlsoAway()));
network.onChange(({ online }, before) => {
  if (online && !before.online) void send({ force: true });
});
