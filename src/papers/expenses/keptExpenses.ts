import { presentUser } from '@/core/outbox/presentUser';
import { session } from '@/core/session/session';
import { stillWanted } from '@/core/tools/leaving';
import { storedFamily } from '@/core/tools/stored';
import type { KnownTrip } from '@/records/tripAddress';
import type { TripExpense, TripExpenses } from '@/records/tripExpense';

import { expenseApi } from './expenseApi';
import { NO_EXPENSES, withExpense } from './expenseAmounts';
import { storedWaiting } from './waitingExpenses';

const stored = storedFamily<TripExpenses>({
  key: 'trip_expenses_seen_v1_',
  read: (value) => {
    const { expenses, summary } = (value ?? {}) as Partial<TripExpenses>;
    return Array.isArray(expenses) && Array.isArray(summary) ? (value as TripExpenses) : null;
  },
});

/** What each trip had cost when the backend was last asked, to be read without a network. */
export const keptExpenses = {
  of: (tripId: number): Promise<TripExpenses | null> => stored.get(String(tripId)),
  /** Trips whose costs can be read without a network, also where none has arrived yet. */
  async trips(): Promise<number[]> {
    const [names, waiting] = await Promise.all([stored.names(), storedWaiting.get()]);
    const seen = await Promise.all(names.map((name) => stored.get(name)));
    const read = names.filter((_, i) => seen[i]?.expenses.length).map(Number);
    const mine = (waiting ?? []).filter(({ userId }) => userId === presentUser());
    return [...new Set([...read, ...mine.map(({ tripId }) => tripId)])];
  },

  forget: (tripId: number): Promise<void> => stored.remove(String(tripId)),

  /** `isWanted` was asked for before the backend was: nothing stays of an account that has left. */
  async keep(tripId: number, answer: TripExpenses, isWanted: () => boolean): Promise<void> {
    if (isWanted()) await stored.set(String(tripId), answer);
  },

  /** One that the backend has made, or changed, since it was asked. */
  async add(tripId: number, expense: TripExpense): Promise<void> {
    const kept = (await keptExpenses.of(tripId)) ?? NO_EXPENSES;
    await stored.set(String(tripId), { ...kept, ...withExpense(kept, expense) });
  },

  /** For a trip that is saved for the way. Nobody sees what others have paid. */
  async bring({ id, userId }: KnownTrip): Promise<void> {
    if (!userId || userId !== session.store.getState().user?.id) return;
    const isWanted = stillWanted();
    await keptExpenses.keep(id, await expenseApi(userId, id).list(), isWanted);
  },
};
