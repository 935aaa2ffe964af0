import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { useColors } from '@/core/ui/useColors';
import { PrivateNote } from '@/papers/documents/PrivateNote';
import { TripDocumentViewer } from '@/papers/documents/TripDocumentViewer';
import type { TripDocument } from '@/records/tripDocument';

import { ExpenseAdd } from './ExpenseAdd';
import { ExpenseList } from './ExpenseList';
import type { Written } from './expenseForm';
import { ExpenseProblem } from './ExpenseProblem';
import { expenseTexts } from './expenseTexts';
import { realCostTexts } from './realCostTexts';
import { useTripExpenses } from './useTripExpenses';

type LedgerProps = { userId: number; tripId: number; begun?: Partial<Written> };
type Props = LedgerProps & { visible: boolean; onClose: () => void };

/** What a trip has really cost: written by hand, or read from receipts. */
export function TripExpensesSheet({ visible, onClose, ...trip }: Props) {
  const t = useTexts(realCostTexts);
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('trip_expenses.title')}
      variant="fullscreen"
      // What adds an expense stays in sight below a long list.
      scroll={false}
      padded={false}
    >
      <Ledger key={trip.tripId} {...trip} />
    </BottomSheet>
  );
}

function Ledger({ userId, tripId, begun }: LedgerProps) {
  const t = useTexts(expenseTexts);
  const { colors } = useColors();
  const ledger = useTripExpenses(userId, tripId, begun);
  const [receipt, setReceipt] = useState<TripDocument | null>(null);
  const isEmpty = ![ledger.expenses, ledger.waiting, ledger.summary].some(({ length }) => length);
  const isCovered = !!ledger.form && !isEmpty;
  return (
    <>
      <PrivateNote text={t('trip_expenses.private_note')} />
      <ScrollView
        style={styles.scroll}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
      >
        {ledger.loading && isEmpty ? (
          <SkeletonList rows={3} picture={false} />
        ) : (
          <ExpenseList ledger={ledger} onViewReceipt={setReceipt} />
        )}
      </ScrollView>
      <ScrollView
        style={[styles.foot, isCovered && [styles.form, { borderColor: colors.separator }]]}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
      >
        <ExpenseProblem ledger={ledger} />
        <ExpenseAdd of={{ userId, tripId }} ledger={ledger} />
      </ScrollView>
      <TripDocumentViewer
        document={receipt}
        userId={userId}
        tripId={tripId}
        onClose={() => setReceipt(null)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  // The list gives way before the form does.
  scroll: { flexGrow: 1, flexShrink: 1000 },
  foot: { flexGrow: 0, flexShrink: 1 },
  // It covers most of the list, which is seen to go on behind it.
  form: { borderTopWidth: StyleSheet.hairlineWidth },
  content: { gap: space.m, paddingHorizontal: space.xl, paddingVertical: space.s },
});
