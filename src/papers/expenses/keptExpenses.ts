import { presentUser } from '@/core/outbox/presentUser';
import { session } from '@/core/session/session';
import { stillWanted } from '@/core/tools/leaving';
import type { KnownTrip } from '@/records/tripAddress';
import type { TripExpenses } from '@/records/tripExpense';

import { expenseApi } from './expenseApi';
import { expenseOutbox } from './expenseOutbox';
import { seenExpenses as stored } from './seenExpenses';

/** What each trip had cost when the backend was last asked, to be read without a network. */
export const keptExpenses = {
  of: (tripId: number): Promise<TripExpenses | null> => stored.get(String(tripId)),
  /** Trips whose costs can be read without a network, also where none has arrived yet. */
  async trips(): Promise<number[]> {
    const [names, waiting] = await Promise.all([stored.names(), expenseOutbox.read()]);
    const seen = await Promise.all(names.map((name) => stored.get(name)));
    const read = names.filter((_, i) => seen[i]?.expenses.length).map(Number);
    const mine = waiting.filter(({ userId }) => userId === presentUser());
    return [...new Set([...read, ...mine.map(({ tripId }) => tripId)])];
  },

  forget: (tripId: number): Promise<void> => stored.remove(String(tripId)),

  /** `isWanted` was asked for before the backend was: nothing stays of an account that has left. */
  async keep(tripId: number, answer: TripExpenses, isWanted: () => boolean): Promise<void> {
    if (isWanted()) await stored.set(String(tripId), answer);
  },

  /** For a trip that is saved for the way. Nobody sees what others have paid. */
  async bring({ id, userId }: KnownTrip): Promise<void> {
    if (!userId || userId !== session.store.getState().user?.id) return;
    const isWanted = stillWanted();
    await keptExpenses.keep(id, await expenseApi(userId, id).list(), isWanted);
  },
};
