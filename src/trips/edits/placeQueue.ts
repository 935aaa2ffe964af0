import { followedList } from '@/core/outbox/followedList';
import { presentUser } from '@/core/outbox/presentUser';
import { isStuck } from '@/core/outbox/sendingRules';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import type { DayItinerary } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { applyEntries } from './applyEntries';
import type { PlaceQueueEntry } from './placeEdit.types';
import { PLACE_QUEUE_KEY } from './queueKey';

const stored = storedValue<PlaceQueueEntry[]>({
  key: PLACE_QUEUE_KEY,
  read: (value) =>
    Array.isArray(value)
      ? value.filter((entry) => entry?.client_key && Number.isFinite(entry.request?.dayId))
      : null,
});

interface Queued {
  /** Null until they were read. */
  entries: PlaceQueueEntry[] | null;
  /** Their keys, while the traveller waits for the answer, or when it is there. */
  hidden: string[];
}

/** The changes that wait, as screens follow them. */
export const queuedEdits = createStateStore<Queued>(
  { entries: null, hidden: [] },
  { name: 'queuedEdits' },
);

function publish(entries: PlaceQueueEntry[]): void {
  const { entries: before, hidden } = queuedEdits.state;
  const isIn = (list: PlaceQueueEntry[] | null, key: string) =>
    !!list?.some(({ client_key }) => client_key === key);
  const stillHidden = hidden.filter((key) => isIn(entries, key) || !isIn(before, key));
  queuedEdits.setState({ entries, hidden: stillHidden });
}

export const hideQueued = (key: string): void =>
  queuedEdits.setState({ hidden: [...queuedEdits.state.hidden, key] });
export const showQueued = (key: string): void =>
  queuedEdits.setState({ hidden: queuedEdits.state.hidden.filter((one) => one !== key) });

export const placeQueue = followedList(stored, publish, () => !!queuedEdits.state.entries);

/** The present traveller's changes of a trip that are to be seen in it. */
export function shownEdits({ entries, hidden }: Queued, trip: TripAddress) {
  const userId = presentUser();
  return (entries ?? []).filter(
    ({ client_key, tripId, tripType, ...entry }) =>
      tripId === trip.id &&
      tripType === trip.type &&
      entry.userId === userId &&
      !hidden.includes(client_key),
  );
}

/** Whether the trip has changes that the backend has not taken yet. */
export const hasQueuedEdits = (trip: TripAddress): boolean =>
  shownEdits(queuedEdits.state, trip).length > 0;

/** Whether the backend has failed over a change of the day so often that it may wait for long. */
export const hasStuckEdit = (queued: Queued, trip: TripAddress, dayId: number): boolean =>
  shownEdits(queued, trip).some((entry) => entry.request.dayId === dayId && isStuck(entry));

/** Days that were read somewhere, as the traveller has changed them. */
export async function overlayQueuedPlaces(
  trip: TripAddress,
  days: DayItinerary[],
): Promise<DayItinerary[]> {
  if (!queuedEdits.state.entries) await placeQueue.get().catch(() => null);
  const changed = applyEntries(days, shownEdits(queuedEdits.state, trip));
  return days.map((day) => changed.get(day.id) ?? day);
}
