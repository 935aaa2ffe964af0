import { lateView } from '@/core/ui/lateView';
import type { TripDocument } from '@/records/tripDocument';

const OpenDocument = lateView(() => import('./OpenDocument').then((file) => file.OpenDocument));

export interface TripDocumentViewerProps {
  /** It is open as long as there is one. */
  document: TripDocument | null;
  userId: number;
  tripId: number;
  onClose: () => void;
  /** From now on the document can also be read without a network. */
  onLocalCopyReady?: (id: TripDocument['id']) => void;
}

/** One document over the whole window, read from its copy on the phone. */
export function TripDocumentViewer({ document, ...rest }: TripDocumentViewerProps) {
  return document && <OpenDocument key={document.id} document={document} {...rest} />;
}
