import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';

import type { DocumentsOf } from './documentsApi';

export const documentsSheet = createStateStore<(DocumentsOf & { open: boolean }) | null>(null, {
  name: 'documentsSheet',
});

session.onLeaving('account', { forget: () => documentsSheet.replaceState(null) });

/** Those of one of the traveller's own trips, over whatever is shown. */
export function openDocuments({ id }: { id: number }): void {
  const userId = session.store.getState().user?.id;
  if (userId) documentsSheet.replaceState({ userId, tripId: id, open: true });
}
