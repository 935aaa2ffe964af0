import { useEffect, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { IconButton } from '@/core/ui/IconButton';
import { PickerModal } from '@/core/ui/PickerModal';
import type { DocumentsOf } from '@/papers/documents/documentsApi';
import { isAnalyzing, mayNamePrice } from '@/papers/documents/documentTypes';
import { tripDocuments } from '@/papers/documents/tripDocuments';
import type { TripDocument } from '@/records/tripDocument';

import { expenseTexts } from './expenseTexts';
import type { UsedLedger } from './useTripExpenses';

type Props = { of: DocumentsOf; ledger: UsedLedger };

/** Counts a paper that stands among the trip's documents already. Shows where there is one. */
export function DocumentReceipt({ of: { userId, tripId }, ledger }: Props) {
  const t = useTexts(expenseTexts);
  const [documents, setDocuments] = useState<TripDocument[]>([]);
  const [isOpen, setOpen] = useState(false);
  const counted = new Set(ledger.expenses.flatMap((one) => one.trip_document?.id ?? []));
  const { loading } = ledger;
  const receipts = counted.size;
  // Each receipt that is handed in joins the documents.
  useEffect(() => {
    if (loading) return;
    return whileCurrent((isCurrent) => {
      tripDocuments.list({ userId, tripId }).then(
        (found) => isCurrent() && setDocuments(found),
        () => undefined,
      );
    });
  }, [userId, tripId, loading, receipts]);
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
