import { lateView } from '@/core/ui/lateView';
import type { TripDocument } from '@/records/tripDocument';

import type { OpenDocumentProps } from './OpenDocument';

const OpenDocument = lateView(() => import('./OpenDocument').then((file) => file.OpenDocument));

type Props = Omit<OpenDocumentProps, 'document'> & {
  /** It is open as long as there is one. */
  document: TripDocument | null;
};

/** One document over the whole window, read from its copy on the phone. */
export function TripDocumentViewer({ document, ...rest }: Props) {
  return document && <OpenDocument key={document.id} document={document} {...rest} />;
}
