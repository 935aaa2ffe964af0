import { session } from '@/core/session/session';
import { useStore } from '@/core/tools/useStore';
import { lateView } from '@/core/ui/lateView';

import { expensesSheet } from './openExpenses';

const TripExpensesSheet = lateView(() =>
  import('./TripExpensesSheet').then((file) => file.TripExpensesSheet),
);

/** Stands once in the root layout. The sheet loads when it is first asked for. */
export function ExpensesHost() {
  const state = useStore(expensesSheet);
  const present = useStore(session.store, ({ user }) => user?.id);
  if (!state || state.userId !== present) return null;
  const { open, ...trip } = state;
  const close = () => expensesSheet.replaceState({ ...state, open: false });
  return <TripExpensesSheet {...trip} visible={open} onClose={close} />;
}
