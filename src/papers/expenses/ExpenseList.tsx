import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { EmptyState } from '@/core/ui/EmptyState';
import { RowGroup } from '@/core/ui/RowGroup';
import type { TripDocument } from '@/records/tripDocument';

import { ExpenseRow } from './ExpenseRow';
import { ExpenseSummary } from './ExpenseSummary';
import { sumsWith } from './expenseAmounts';
import { canLoadAgain } from './expenseErrors';
import { shownWaiting } from './expenseForm';
import { expenseTexts } from './expenseTexts';
import type { UsedLedger } from './useTripExpenses';

type Props = { ledger: UsedLedger; onViewReceipt: (receipt: TripDocument) => void };

/** The sums, then what they are made of. */
export function ExpenseList({ ledger, onViewReceipt }: Props) {
  const t = useTexts(expenseTexts, commonTexts);
  const { expenses, waiting, traveler_count, busy, error, form } = ledger;
  const summary = waiting
    .filter(({ isDraft }) => !isDraft)
    .reduce(
      (sums, one) => sumsWith({ summary: sums, traveler_count }, shownWaiting(one.form)),
      ledger.summary,
    );

  const askToDelete = (remove: () => Promise<void>) =>
    dialog.ask({
      title: t('trip_expenses.delete_confirm_title'),
      message: t('trip_expenses.delete_confirm_message'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('common.delete'),
          style: 'destructive',
          onPress: () => void remove(),
        },
      ],
    });

  return (
    <>
      {summary.map((block) => (
        <ExpenseSummary key={block.currency} block={block} travelers={traveler_count} />
      ))}
      {expenses.length + waiting.length > 0 && (
        <RowGroup>
          {waiting.map((one) => (
            <ExpenseRow
              key={one.client_key}
              expense={shownWaiting(one.form)}
              waitsFor={t(`trip_expenses.${one.isDraft ? 'not_saved' : 'not_sent'}`)}
              busy={busy}
              onEdit={() => ledger.editWaiting(one)}
              onDelete={() => askToDelete(() => ledger.throwAway(one))}
            />
          ))}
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
              onDelete={() => askToDelete(() => ledger.remove(expense))}
            />
          ))}
        </RowGroup>
      )}
      {/* The form of the first one leaves no room for it. */}
      {!expenses.length && !waiting.length && !canLoadAgain(error) && !form && (
        <EmptyState
          icon="wallet"
          title={t('trip_expenses.empty')}
          text={t('trip_expenses.empty_hint')}
        />
      )}
    </>
  );
}
