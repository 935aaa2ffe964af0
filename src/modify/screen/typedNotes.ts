import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';

interface TypedNotes {
  trip: string;
  /** By the number of the day. */
  days: Readonly<Record<number, string>>;
}
export const NOTHING_TYPED: TypedNotes = { trip: '', days: {} };

/** What stands in the fields for wishes, by trip, when the traveller leaves the screen. */
export const typedNotes = createStateStore<Record<number, TypedNotes>>({}, { name: 'typedNotes' });
session.onLeaving('trips', { forget: () => typedNotes.replaceState({}) });
