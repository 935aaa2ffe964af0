import { useState } from 'react';

import { useLoaded } from '@/core/client/useLoaded';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { PickerModal } from '@/core/ui/PickerModal';
import type { DocumentsOf } from '@/papers/documents/documentsApi';
import { isAnalyzing, mayNamePrice } from '@/papers/documents/documentTypes';
import { tripDocuments } from '@/papers/documents/tripDocuments';

import { expenseTexts } from './expenseTexts';
import type { UsedLedger } from './useTripExpenses';

type Props = { of: DocumentsOf; ledger: UsedLedger };

/** Counts a paper that stands among the trip's documents already. Shows where there is one. */
export function DocumentReceipt({ of: { userId, tripId }, ledger }: Props) {
  const t = useTexts(expenseTexts);
  const [isOpen, setOpen] = useState(false);
  const counted = new Set(ledger.expenses.flatMap((one) => one.trip_document?.id ?? []));
  const list = () => tripDocuments.list({ userId, tripId });
  // Each receipt that is handed in joins the documents.
  const { data: documents = [] } = useLoaded(ledger.loading ? null : list, [
    userId,
    tripId,
    counted.size,
  ]);
  const left = documents.filter(
    (one) => mayNamePrice(one) && !isAnalyzing(one) && !counted.has(one.id),
  );
  if (!left.length) return null;
  return (
    <>
      <IconButton
        kind="tinted"
        icon="documents"
        label={t('trip_expenses.add_document')}
        disabled={ledger.busy}
        onPress={() => setOpen(true)}
      />
      <PickerModal
        visible={isOpen}
        title={t('trip_expenses.add_document')}
        options={left.map(({ name }, i) => ({ value: String(i), label: name }))}
        onSelect={(i) => void ledger.addDocument(left[Number(i)].id)}
        onClose={() => setOpen(false)}
      />
    </>
  );
}
