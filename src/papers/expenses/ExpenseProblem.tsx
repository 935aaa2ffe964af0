import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';

import { canLoadAgain, expenseError } from './expenseErrors';
import { expenseTexts } from './expenseTexts';
import type { UsedLedger } from './useTripExpenses';

export function ExpenseProblem({ ledger: { error, loading, load } }: { ledger: UsedLedger }) {
  const t = useTexts(expenseTexts);
  if (!error) return null;
  const known = expenseError(error);
  return (
    <ErrorNotice
      text={known ? t(`trip_expenses.${known}`) : error}
      onRetry={canLoadAgain(error) ? () => void load() : undefined}
      busy={loading}
    />
  );
}
