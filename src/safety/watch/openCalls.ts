import { useEffect } from 'react';

import type { CallsForHelp, UserTrip } from '@/records/trip';
import { allDaysOf } from '@/trips/facts/tripDays';

import { newestSign } from './newestSign';
import { recordNow } from './recordNow';
import { tripNotes } from './tripNotes';

/** What this phone has heard of the calls for help of a trip. */
const heard = tripNotes('open_sos:', (calls) =>
  // Older versions of the app noted only that there is a call, or when.
  typeof calls === 'object' ? (calls as CallsForHelp | null) : { sos: true },
);

const each = (keys: string[], stands: (key: string) => boolean): CallsForHelp =>
  Object.fromEntries(keys.map((key) => [key, stands(key)]));

/** A call stands until somebody tells that it has ended, and then never again: no clock has a say in it. */
const joined = (one: CallsForHelp, other: CallsForHelp): CallsForHelp =>
  each(Object.keys({ ...one, ...other }), (key) => one[key] !== false && other[key] !== false);

/** Older backends tell only of the newest sign. */
function toldBy(trip: UserTrip): CallsForHelp {
  if (trip.calls_for_help) return trip.calls_for_help;
  const sign = newestSign(allDaysOf(trip));
  return sign?.isSos ? { [`sos ${sign.at}`]: true } : {};
}

function standing(trip: UserTrip, calls = heard.of(trip.id)): string[] {
  const known = joined(calls ?? {}, toldBy(trip));
  return Object.keys(known).filter((key) => known[key]);
}

async function hear(tripId: number, news: CallsForHelp = {}): Promise<void> {
  await heard.recall(tripId);
  const before = heard.of(tripId) ?? {};
  const calls = joined(before, news);
  if (Object.keys(calls).some((key) => calls[key] !== before[key])) await heard.note(tripId, calls);
}

/** Whether a call for help stands, as far as the phone knows. */
export function useIsCallOpen(trip: UserTrip): boolean {
  const { id, calls_for_help: told } = trip;
  // Lists of trips say nothing of it.
  useEffect(() => void hear(id, told), [id, told]);
  return standing(trip, heard.useOf(id)).length > 0;
}

/** Calls for help by their keys. Whoever says that all is well ends those that they know of. */
export const openCalls = {
  isOpen: (trip: UserTrip): boolean => standing(trip).length > 0,
  /** Those that the next check-in would end. */
  async of(trip: UserTrip): Promise<string[]> {
    const now = await recordNow(trip);
    await hear(trip.id, now.calls_for_help);
    return standing(now);
  },
  begin: (tripId: number, key: string): Promise<void> => hear(tripId, { [key]: true }),
  end: (tripId: number, keys: string[]): Promise<void> =>
    hear(
      tripId,
      each(keys, () => false),
    ),
  /** The backend won't have what was to end them. */
  async reopen(tripId: number, keys: string[]): Promise<void> {
    await heard.recall(tripId);
    await heard.note(tripId, { ...heard.of(tripId), ...each(keys, () => true) });
  },
};
