import { useFresh } from '@/core/client/useFresh';
import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { loadStorageTotalBytes } from './storageInventory';
import { storageTexts } from './storageTexts';

/** How much room the downloads take, and the way to give it back. */
export function DownloadsStorageRow() {
  const t = useTexts(storageTexts);
  const { data: total } = useFresh(loadStorageTotalBytes, null);
  return (
    <RowGroup>
      <Row
        icon="download"
        title={t('storage_downloads.title')}
        value={total === undefined ? undefined : formatDownloadBytes(total)}
        opens
        onPress={() => void pushOnce('/downloads-storage')}
        testID="profile-downloads-storage"
      />
    </RowGroup>
  );
}
