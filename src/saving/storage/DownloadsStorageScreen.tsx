/*
 * Lists the downloads by kind with their sizes, and lets them be removed singly or all at once.
 * `useStorage` owns the inventory and the removal in progress; the screen hands both down, and the
 * cards report back through `remove`. Until the inventory has arrived a skeleton stands in for the
 * list.
 */
import { StyleSheet } from 'react-native';

import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { SkeletonList } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { router } from '@/core/ui/router';

import type { StorageInventory } from './storage.types';
import { StorageSectionCard } from './StorageSectionCard';
import { storageTexts } from './storageTexts';
import { EVERYTHING, useStorage } from './useStorage';

/** What the downloads take on the phone, to be removed one by one or together. */
export function DownloadsStorageScreen() {
  const t = useTexts(storageTexts);
  const storage = useStorage();
  const leave = () => router.backOr('/profile');
  return (
    <Screen back={leave} title={t('storage_downloads.title')} contentStyle={styles.page}>
      {storage.inventory ? (
        <Inventory {...storage} inventory={storage.inventory} />
      ) : (
        <SkeletonList picture={false} />
      )}
    </Screen>
  );
}

/**
 * The inventory can't be null here, as the screen draws this part only once there is one.
 */
type Props = Omit<ReturnType<typeof useStorage>, 'inventory'> & { inventory: StorageInventory };

/**
 * With no sections, the summary is followed by the empty state alone. If all items are busy, the
 * cards and the footnote remain but the button to delete everything is gone.
 */
function Inventory({ inventory, deleting, remove, removeAll }: Props) {
  const t = useTexts(storageTexts);
  const locale = useLocale();
  const { sections, totalBytes, freeBytes } = inventory;
  const used = formatDownloadBytes(totalBytes);
  // Null means that the phone gives no figure, and the summary then leaves it out; 0 free bytes
  // are still told.
  const free = freeBytes === null ? null : formatDownloadBytes(freeBytes);
  // Items whose download is under way can't be removed, so they don't count for the button.
  const removable = sections.flatMap(({ items }) => items.filter(({ busy }) => !busy));
  // Items of 300 and 200 bytes beside a busy one of 50 make the button offer 500, while the
  // summary tells the total of the inventory.
  const size = formatDownloadBytes(removable.reduce((sum, { bytes }) => sum + bytes, 0));
  return (
    <>
      <Text color="textSecondary">
        {free
          ? t('storage_downloads.summary', { used, free })
          : t('storage_downloads.summary_used', { used })}
      </Text>
      {!sections.length && (
        <EmptyState
          icon="cloud-download"
          title={t('storage_downloads.empty_title')}
          text={t('storage_downloads.empty_body')}
        />
      )}
      {sections.map((section) => (
        <StorageSectionCard
          // Its words are made outside of the view, which would keep those of the former language.
          key={`${section.kind} ${locale}`}
          section={section}
          deleting={deleting}
          onRemove={remove}
        />
      ))}
      {removable.length > 0 && (
        <Button
          kind="secondary"
          icon="trash"
          title={t('storage_downloads.delete_all', { size })}
          busy={deleting === EVERYTHING}
          disabled={!!deleting}
          onPress={removeAll}
        />
      )}
      {sections.length > 0 && (
        <Text size="small" color="textSecondary" align="center">
          {t('storage_downloads.footnote')}
        </Text>
      )}
    </>
  );
}

const styles = StyleSheet.create({ page: { gap: space.xl } });
