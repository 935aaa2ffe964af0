import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { ErrorNotice } from '@/core/ui/ErrorNotice';

import { canLoadAgain, expenseError } from './expenseErrors';
import { expenseTexts } from './expenseTexts';
import type { UsedLedger } from './useTripExpenses';

export function ExpenseProblem({ ledger }: { ledger: UsedLedger }) {
  const t = useTexts(expenseTexts);
  const { error, loading, load, expenses, isReadOnly } = ledger;
  if (!error) return null;
  const known = expenseError(error);
  // They load anew by themselves when the network is back.
  if (known === 'load_failed_offline' && (expenses.length || isReadOnly)) {
    const text = t(`trip_expenses.${expenses.length ? 'shown_offline' : known}`);
    return <Banner kind="warning" icon="cloud-off" text={text} />;
  }
  return (
    <ErrorNotice
      text={known ? t(`trip_expenses.${known}`) : error}
      onRetry={canLoadAgain(error) ? () => void load() : undefined}
      busy={loading}
    />
  );
}
