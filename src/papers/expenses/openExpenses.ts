import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';

export const expensesSheet = createStateStore<{
  userId: number;
  tripId: number;
  open: boolean;
} | null>(null, { name: 'expensesSheet' });

session.onLeaving('account', { forget: () => expensesSheet.replaceState(null) });

/** For a trip of one's own, over whatever is shown. */
export function openExpenses({ id }: { id: number }): void {
  const { user } = session.store.getState();
  if (user) expensesSheet.replaceState({ userId: user.id, tripId: id, open: true });
}
