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

/** Puts a wish into the field, after what the traveller was writing there. */
export function typeWish(tripId: number, wish: string | undefined): void {
  const typed = typedNotes.state[tripId] ?? NOTHING_TYPED;
  if (!wish || typed.trip.includes(wish)) return;
  const trip = [typed.trip.trim(), wish].filter(Boolean).join('\n');
  typedNotes.setState({ [tripId]: { ...typed, trip } });
}
