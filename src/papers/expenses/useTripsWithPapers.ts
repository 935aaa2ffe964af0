import { useLoaded } from '@/core/client/useLoaded';

interface TripsWithPapers {
  documents: readonly number[];
  expenses: readonly number[];
}

const NONE: TripsWithPapers = { documents: [], expenses: [] };

async function find(): Promise<TripsWithPapers> {
  const [{ keptDocuments }, { keptExpenses }] = await Promise.all([
    import('@/papers/documents/keptDocuments'),
    import('./keptExpenses'),
  ]);
  const [documents, expenses] = await Promise.all([keptDocuments.trips(), keptExpenses.trips()]);
  return { documents, expenses };
}

/**
 * Trips whose documents and costs are on the phone, whether or not the trip itself is. Looks while it
 * is asked to.
 */
export const useTripsWithPapers = (isAsked: boolean): TripsWithPapers =>
  useLoaded(isAsked ? find : null, null).data ?? NONE;
