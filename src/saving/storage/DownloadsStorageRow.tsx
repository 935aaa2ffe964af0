import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { storageTexts } from './storageTexts';
import { useDownloadsTotalBytes } from './useDownloadsTotalBytes';

/** How much room the downloads take, and the way to give it back. */
export function DownloadsStorageRow() {
  const t = useTexts(storageTexts);
  const total = useDownloadsTotalBytes();
  return (
    <RowGroup>
      <Row
        icon="download"
        title={t('storage_downloads.title')}
        value={total === null ? undefined : formatDownloadBytes(total)}
        opens
        onPress={() => void pushOnce('/downloads-storage')}
        testID="profile-downloads-storage"
      />
    </RowGroup>
  );
}
