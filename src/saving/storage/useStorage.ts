import { useState } from 'react';

import { useFresh } from '@/core/client/useFresh';
import { dialog } from '@/core/ui/dialog';

import type { StorageInventory, StorageItem } from './storage.types';
import { deleteAllMessage, deleteConfirmCopy } from './storageCopy';
import { deleteAllDownloads, deleteStorageItem, loadStorageInventory } from './storageInventory';
import { storageTexts } from './storageTexts';

const EMPTY: StorageInventory = { sections: [], totalBytes: 0, freeBytes: null };
export const EVERYTHING = 'everything';

const { t } = storageTexts;

const load = (): Promise<StorageInventory> =>
  loadStorageInventory().catch((error) => {
    console.warn('[DownloadsStorage] Could not read what is on the phone:', error);
    return EMPTY;
  });

function ask(words: { title: string; message: string }, text: string, onPress: () => void): void {
  dialog.ask({
    ...words,
    buttons: [
      { text: t('storage_downloads.cancel'), style: 'cancel' },
      { text, style: 'destructive', onPress },
    ],
  });
}

/** What lies on the phone, and the ways to give the room back. */
export function useStorage() {
  const { data: inventory, refresh } = useFresh(load, null);
  /** A row's id, or `EVERYTHING`. */
  const [deleting, setDeleting] = useState<string | null>(null);

  async function remove(id: string, removal: () => Promise<unknown>): Promise<void> {
    setDeleting(id);
    try {
      await removal();
    } catch (error) {
      console.warn('[DownloadsStorage] Delete failed:', error);
      dialog.notice(
        t('storage_downloads.delete_failed_title'),
        t('storage_downloads.delete_failed_message'),
      );
    }
    await refresh();
    setDeleting(null);
  }

  return {
    inventory,
    deleting,
    remove: (item: StorageItem) =>
      ask(
        deleteConfirmCopy(item),
        t('storage_downloads.delete'),
        () => void remove(item.id, () => deleteStorageItem(item)),
      ),
    removeAll(): void {
      if (!inventory) return;
      const title = t('storage_downloads.delete_all_title');
      ask(
        { title, message: deleteAllMessage(inventory) },
        t('storage_downloads.delete_all_confirm'),
        () => void remove(EVERYTHING, () => deleteAllDownloads(inventory)),
      );
    },
  };
}
