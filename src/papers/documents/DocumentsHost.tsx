import { session } from '@/core/session/session';
import { useStore } from '@/core/tools/useStore';
import { lateView } from '@/core/ui/lateView';

import { documentsSheet } from './openDocuments';

const TripDocumentsSheet = lateView(() =>
  import('./TripDocumentsSheet').then((file) => file.TripDocumentsSheet),
);

/** Stands once in the root layout. The sheet loads when it is first asked for. */
export function DocumentsHost() {
  const state = useStore(documentsSheet);
  const user = useStore(session.store, ({ user }) => user?.id);
  // Nobody else sees these papers, whoever holds the phone when a session ends.
  if (!state || state.userId !== user) return null;
  const { open, ...of } = state;
  const close = () => documentsSheet.replaceState({ ...state, open: false });
  return <TripDocumentsSheet of={of} visible={open} onClose={close} />;
}
