import { OfflineDataSheet } from './OfflineDataSheet';
import { OfflineDownloadSheet } from './OfflineDownloadSheet';
import type { OfflineSheetProps } from './offlineSheet.types';

/** What the offline switch of a trip opens: its saved copy, or the offer to save it. */
export const OfflineSheets = ({ kind, ...props }: OfflineSheetProps & { kind: 'copy' | 'save' }) =>
  kind === 'copy' ? <OfflineDataSheet {...props} /> : <OfflineDownloadSheet {...props} />;
