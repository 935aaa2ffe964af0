/*
 * Shows the total size of the downloads as one row that opens the screen where they can be
 * removed. The total is loaded by the row itself, and it is told apart from a total of zero while
 * it is unknown.
 */
import { useFresh } from '@/core/client/useFresh';
import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { loadStorageTotalBytes } from './storageInventory';
import { storageTexts } from './storageTexts';

/** How much room the downloads take, and the way to give it back. */
export function DownloadsStorageRow() {
  const t = useTexts(storageTexts);
  const locale = useLocale();
  // `total` is undefined until there is a figure; the row then has no value, whereas 0 is
  // formatted like any size.
  const { data: total } = useFresh(loadStorageTotalBytes, null);
  return (
    <RowGroup>
      <Row
        icon="download"
        title={t('storage_downloads.title')}
        value={total === undefined ? undefined : formatDownloadBytes(total, locale)}
        opens
        onPress={() => void pushOnce('/downloads-storage')}
        testID="profile-downloads-storage"
      />
    </RowGroup>
  );
}
