import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';
import type { CallsForHelp, UserTrip } from '@/records/trip';
import { allDaysOf } from '@/trips/facts/tripDays';

import { newestSign } from './newestSign';
import { recordNow } from './recordNow';
import { tripNotes } from './tripNotes';
import { allWaiting, readWaitingEvents, waitingEvents } from './waitingEvents';
import type { WatchEvent } from './watchEvent';

/** What the backend has heard of the calls for help of a trip, as far as this phone knows. */
const heard = tripNotes('open_sos:', (calls) =>
  // Older versions of the app noted only that there is a call, or when.
  typeof calls === 'object' ? (calls as CallsForHelp | null) : { sos: true },
);

/** A call stands until somebody tells that it has ended, and then never again: no clock has a say in it. */
const joined = (one: CallsForHelp, other: CallsForHelp): CallsForHelp =>
  Object.fromEntries(
    Object.keys({ ...one, ...other }).map((key) => [
      key,
      one[key] !== false && other[key] !== false,
    ]),
  );

const toldBy = ({ kind, client_key, ends = [] }: WatchEvent): CallsForHelp =>
  kind === 'sos' ? { [client_key]: true } : Object.fromEntries(ends.map((key) => [key, false]));

/** Older backends tell only of the newest sign. */
function toldWith(trip: UserTrip): CallsForHelp {
  if (trip.calls_for_help) return trip.calls_for_help;
  const sign = newestSign(allDaysOf(trip));
  return sign?.isSos ? { [`sos ${sign.at}`]: true } : {};
}

/** The calls for help that stand, as far as the phone knows. What still waits there counts as heard. */
export function standing(
  trip: UserTrip,
  known = heard.of(trip.id),
  waiting = allWaiting(),
): string[] {
  const own = waiting.filter(({ tripId }) => tripId === trip.id).map(toldBy);
  const calls = [toldWith(trip), ...own].reduce(joined, known ?? {});
  return Object.keys(calls).filter((key) => calls[key]);
}

async function hear(tripId: number, news: CallsForHelp = {}): Promise<void> {
  await heard.recall(tripId);
  const before = heard.of(tripId) ?? {};
  const calls = joined(before, news);
  if (Object.keys(calls).some((key) => calls[key] !== before[key])) await heard.note(tripId, calls);
}

export function useIsCallOpen(trip: UserTrip): boolean {
  const { id, calls_for_help: told } = trip;
  const waiting = allWaiting(useStore(waitingEvents));
  useEffect(() => void readWaitingEvents(), []);
  // Lists of trips say nothing of it.
  useEffect(() => void hear(id, told), [id, told]);
  return standing(trip, heard.useOf(id), waiting).length > 0;
}

/** Calls for help by their keys. Whoever says that all is well ends those that they know of. */
export const openCalls = {
  /** Those that the next check-in would end. */
  async of(trip: UserTrip): Promise<string[]> {
    const now = await recordNow(trip);
    await Promise.all([hear(trip.id, now.calls_for_help), readWaitingEvents()]);
    return standing(now);
  },
  /** The backend has it now. */
  note: (event: WatchEvent): Promise<void> => hear(event.tripId, toldBy(event)),
};
