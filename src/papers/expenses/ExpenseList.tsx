import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { EmptyState } from '@/core/ui/EmptyState';
import { RowGroup } from '@/core/ui/RowGroup';
import type { TripDocument } from '@/records/tripDocument';
import type { TripExpense } from '@/records/tripExpense';

import { ExpenseRow } from './ExpenseRow';
import { ExpenseSummary } from './ExpenseSummary';
import { expenseTexts } from './expenseTexts';
import { canLoadAgain } from './expenseErrors';
import type { UsedLedger } from './useTripExpenses';

type Props = { ledger: UsedLedger; onViewReceipt: (receipt: TripDocument) => void };

/** The sums, then what they are made of. */
export function ExpenseList({ ledger, onViewReceipt }: Props) {
  const t = useTexts(expenseTexts, commonTexts);
  const { expenses, summary, traveler_count, busy, error } = ledger;

  const askToDelete = (expense: TripExpense) =>
    dialog.ask({
      title: t('trip_expenses.delete_confirm_title'),
      message: t('trip_expenses.delete_confirm_message'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('common.delete'),
          style: 'destructive',
          onPress: () => void ledger.remove(expense),
        },
      ],
    });

  return (
    <>
      {summary.map((block) => (
        <ExpenseSummary key={block.currency} block={block} travelers={traveler_count} />
      ))}
      {expenses.length > 0 && (
        <RowGroup>
          {expenses.map((expense) => (
            <ExpenseRow
              key={expense.id}
              expense={expense}
              stalled={ledger.stalled}
              busy={busy}
              isReadOnly={ledger.isReadOnly}
              onKeep={() => void ledger.keep(expense)}
              onViewReceipt={onViewReceipt}
              onEdit={() => ledger.edit(expense)}
              onDelete={() => askToDelete(expense)}
            />
          ))}
        </RowGroup>
      )}
      {!expenses.length && !canLoadAgain(error) && (
        <EmptyState
          icon="wallet"
          title={t('trip_expenses.empty')}
          text={t('trip_expenses.empty_hint')}
        />
      )}
    </>
  );
}
