import { asRecord } from '@/core/client/apiError';
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { seriesByKey } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';

interface TypedNotes {
  trip: string;
  /** By the number of the day. */
  days: Readonly<Record<number, string>>;
  /** Lines of `trip` that were said in the conversation. They give way to the next wish, unless rewritten. */
  said?: readonly string[];
  /** Those that the assistant has refused do so, too. */
  refused?: readonly string[];
}
export const NOTHING_TYPED: TypedNotes = { trip: '', days: {} };

const linesOf = (value: unknown): string[] => (Array.isArray(value) ? value.map(String) : []);

const stored = storedFamily<TypedNotes>({
  key: 'typed_modifications_',
  read(value) {
    const { trip, days, said, refused } = asRecord(value);
    return {
      trip: String(trip ?? ''),
      days: asRecord(days) as TypedNotes['days'],
      said: linesOf(said),
      refused: linesOf(refused),
    };
  },
});
const inOrder = seriesByKey();

/** What stands in the fields for wishes, by trip, when the traveller leaves the screen or the app. */
export const typedNotes = createStateStore<Record<number, TypedNotes>>({}, { name: 'typedNotes' });
session.onLeaving('trips', { forget: () => typedNotes.replaceState({}) });

const newLines = ({ trip, refused }: TypedNotes): string[] =>
  trip.split('\n').filter((line) => line.trim() && !refused?.includes(line));

/** Whether the field holds a wish that the assistant hasn't had yet. */
export const hasNewWish = (typed: TypedNotes): boolean => newLines(typed).length > 0;

export function keepTyped(tripId: number, typed: TypedNotes): void {
  typedNotes.setState({ [tripId]: typed });
  const name = String(tripId);
  const isEmpty = !typed.trip && !Object.values(typed.days).some(Boolean);
  // Without room on the phone it lasts as long as the app runs.
  void inOrder(name, () => (isEmpty ? stored.remove(name) : stored.set(name, typed))).catch(
    () => undefined,
  );
}

export async function loadTyped(tripId: number): Promise<void> {
  if (typedNotes.state[tripId]) return;
  const typed = await stored.get(String(tripId)).catch(() => null);
  if (!typedNotes.state[tripId]) typedNotes.setState({ [tripId]: typed ?? NOTHING_TYPED });
}

/** Puts a wish into the field, after what the traveller was writing there. */
export async function typeWish(
  tripId: number,
  wish: string,
  { isRefused = false } = {},
): Promise<void> {
  await loadTyped(tripId);
  const typed = typedNotes.state[tripId] ?? NOTHING_TYPED;
  const lines = wish.split('\n');
  // A refusal may come while the next wish waits here.
  const past = isRefused ? lines : [...lines, ...(typed.said ?? [])];
  const own = newLines(typed).filter((line) => !past.includes(line));
  const trip = [...own, ...lines].join('\n');
  keepTyped(tripId, {
    ...typed,
    trip,
    ...(isRefused ? { refused: lines } : { said: lines, refused: [] }),
  });
}
