import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import type { DocumentsOf } from '@/papers/documents/documentsApi';
import { chooseFileToSend } from '@/papers/documents/fileToSend';

import { DocumentReceipt } from './DocumentReceipt';
import { expenseTexts } from './expenseTexts';
import { TripExpenseForm } from './TripExpenseForm';
import type { UsedLedger } from './useTripExpenses';

/** The ways to add an expense, or the form of the one that is being written. */
export function ExpenseAdd({ of, ledger }: { of: DocumentsOf; ledger: UsedLedger }) {
  const t = useTexts(expenseTexts);
  const { form, busy } = ledger;
  if (form)
    return (
      <TripExpenseForm
        key={form.values.key}
        form={form.values}
        onChange={form.change}
        onCancel={form.cancel}
        onSave={() => void form.save()}
        busy={busy}
      />
    );
  const write = (
    <Button
      wide
      small
      icon="add"
      title={t('trip_expenses.add_manual')}
      disabled={busy}
      onPress={ledger.write}
    />
  );
  // Receipts are read by the backend.
  if (ledger.isReadOnly) return write;
  const add = (from: 'file' | 'photo') =>
    void ledger.addReceipt(() => chooseFileToSend(from, 'receipt'));
  return (
    <>
      <View style={styles.receipt}>
        <View style={styles.wide}>
          <Button
            wide
            small
            kind="secondary"
            icon="receipt"
            title={t('trip_expenses.add_receipt')}
            disabled={busy}
            onPress={() => add('file')}
          />
        </View>
        <IconButton
          kind="tinted"
          icon="image"
          label={t('trip_expenses.add_photo')}
          disabled={busy}
          onPress={() => add('photo')}
        />
        <DocumentReceipt of={of} ledger={ledger} />
      </View>
      {write}
    </>
  );
}

const styles = StyleSheet.create({
  receipt: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  wide: { flex: 1 },
});
