import { apiFetch } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { offlineDataOwner } from '@/core/session/offlineDataOwner';
import { session } from '@/core/session/session';
import { tripCache } from '@/trips/copies/tripCache';

import {
  getJournalEntries,
  loadDownloadJournal,
  pruneJournalToTrips,
  removeJournalEntry,
} from '../download/downloadJournal';
import { removeDeletedTripData } from '../removeDeletedTripData';

const MOST_QUESTIONS = 5;

interface FetchedList {
  userId: number;
  tripIds: readonly number[];
  /** There are no other trips than these. */
  isWhole: boolean;
  askedAt: number;
}

/** Trips that the backend still has, though they don't stand on its first page. */
const confirmed = new Set<string>();

async function savedTripsOf(userId: number): Promise<number[]> {
  if ((await offlineDataOwner.get())?.id !== userId) return [];
  const saved = await tripCache.getAllCachedTripIds();
  return saved.filter(({ type }) => type === 'user_trip').map(({ id }) => id);
}

/** Of other travellers' trips the backend says the same as of deleted ones. */
async function isOwn(id: number, userId: number): Promise<boolean> {
  const trip = await tripCache.getTripData({ id, type: 'user_trip' });
  return Number(trip?.user_id ?? userId) === userId;
}

/** Null when the backend didn't say. */
async function isThere(id: number, userId: number): Promise<boolean | null> {
  const isHere = () => session.store.getState().user?.id === userId;
  if (!isHere()) return null;
  const path = apiPath`/users/${userId}/user_trip_preferences/${id}`;
  const { ok, status } = await apiFetch(path, { method: 'HEAD' });
  if (ok) return true;
  return status === 404 && isHere() ? false : null;
}

/** Trips that were deleted on another phone go from this one too, each after the backend was asked. */
export async function dropDeletedTrips({
  userId,
  tripIds,
  isWhole,
  askedAt,
}: FetchedList): Promise<void> {
  const listed = new Set(tripIds);
  const isMissing = (id: number) => !listed.has(id) && !confirmed.has(`${userId}:${id}`);
  await loadDownloadJournal();
  if (isWhole) pruneJournalToTrips(listed, askedAt);
  const saved = (await savedTripsOf(userId).catch(() => [])).filter(isMissing);
  const unfinished = getJournalEntries().filter(
    ({ tripId, tripType, startedAt }) =>
      tripType === 'user_trip' && startedAt < askedAt && isMissing(tripId),
  );

  async function ask(id: number): Promise<void> {
    const isSaved = saved.includes(id);
    const answer = isSaved && !(await isOwn(id, userId)) ? true : await isThere(id, userId);
    if (answer) confirmed.add(`${userId}:${id}`);
    if (answer !== false) return;
    if (isSaved) await removeDeletedTripData({ id, type: 'user_trip', userId });
    else
      unfinished
        .filter(({ tripId }) => tripId === id)
        .forEach(({ key }) => removeJournalEntry(key));
  }

  const ids = new Set([...saved, ...unfinished.map(({ tripId }) => tripId)]);
  await Promise.all([...ids].slice(0, MOST_QUESTIONS).map((id) => ask(id).catch(() => undefined)));
}
