import { apiFetchJSON } from '@/core/client/apiFetch';
import { repeatable } from '@/core/client/repeatable';
import { series } from '@/core/tools/series';
import { storedFamily, storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import type { DepartureUsage, DepartureUsageEvent } from '@/records/departure';

const USAGE = '/api/mobile/departure_usage.json';
const PATIENCE_MS = 8000;
const BATCH = 100;
const MOST_KEPT = 500;
export const OPENED_THROTTLE_MS = 4 * 60 * 60 * 1000;

const agencyTrips = storedFamily<1>({
  key: '@agency_departure_trip:',
  read: (mark) => (mark === 1 ? mark : null),
});
const lastOpened = storedFamily({
  key: '@agency_departure_opened:',
  read: (time) => (typeof time === 'number' ? time : null),
});
const waiting = storedValue<DepartureUsageEvent[]>({
  key: '@agency_departure_usage_queue',
  read: (events) => (Array.isArray(events) ? (events as DepartureUsageEvent[]) : null),
});

const inTurn = series();
let flushing: Promise<void> | null = null;

const eventsWaiting = async () => (await waiting.get().catch(() => null)) ?? [];
const keep = (events: DepartureUsageEvent[]) =>
  events.length ? waiting.set(events.slice(-MOST_KEPT)) : waiting.remove();

const newKey = (kind: DepartureUsage, tripId: number, at: number) =>
  `${kind}_${tripId}_${at}_${Math.random().toString(36).slice(2, 10)}`;

/** Sends the oldest events. Answers whether there are more to send. */
async function sendBatch(): Promise<boolean> {
  const events = (await eventsWaiting()).slice(0, BATCH);
  if (!events.length) return false;
  const { acknowledged } = await apiFetchJSON<{ acknowledged?: string[] | null }>(USAGE, {
    ...repeatable('POST', { events }),
    timeoutMs: PATIENCE_MS,
  });
  const done = new Set(acknowledged);
  return inTurn(async () => {
    const before = await eventsWaiting();
    const left = before.filter(({ client_key }) => !done.has(client_key));
    if (left.length === before.length) return false;
    await keep(left);
    return left.length > 0;
  });
}

async function sendAll(): Promise<void> {
  try {
    while (network.state().online && (await sendBatch()));
  } catch {
    // They go with the next event.
  }
}

const flush = (): Promise<void> => (flushing ??= sendAll().finally(() => (flushing = null)));

/** Notes what was done with an agency's trip, and sends all that is noted. */
export async function recordUsage(tripId: number, kind: DepartureUsage): Promise<void> {
  const isNoted = await inTurn(async () => {
    const now = clock.now();
    if (kind === 'opened') {
      const last = await lastOpened.get(`${tripId}`);
      if (last && now - last < OPENED_THROTTLE_MS) return false;
      await lastOpened.set(`${tripId}`, now);
    }
    const event: DepartureUsageEvent = {
      user_trip_preference_id: tripId,
      kind,
      client_key: newKey(kind, tripId, now),
      occurred_at: new Date(now).toISOString(),
    };
    await keep([...(await eventsWaiting()), event]);
    return true;
  });
  if (isNoted) await flush();
}

/** From now on this phone knows the trip as an agency's. */
export const markAgencyTrip = (tripId: number): Promise<void> => agencyTrips.set(`${tripId}`, 1);

export async function recordAgencyTripOpened(tripId: number): Promise<void> {
  await markAgencyTrip(tripId);
  await recordUsage(tripId, 'opened');
}

export async function recordAgencyTripDownloaded(tripId: number): Promise<void> {
  if (await agencyTrips.get(`${tripId}`)) await recordUsage(tripId, 'offline_downloaded');
}
