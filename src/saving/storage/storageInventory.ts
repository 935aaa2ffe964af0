import { getFreeBytes } from '@/core/downloads/freeSpace';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import { speechModels } from '@/hearing/models/speechModels';

import { initDownloadCenter } from '../center/downloadCenter';
import {
  STORAGE_KINDS,
  type StorageInventory,
  type StorageItem,
  type StorageKind,
  type StorageSection,
  type StorageShelf,
} from './storage.types';
import { storedAssistants, storedPhotoPacks, storedSpeech, storedVoices } from './storedModels';
import { storedTrips } from './storedTrips';

const shelves = {
  trip: storedTrips,
  assistant: storedAssistants,
  speech: storedSpeech,
  photo: storedPhotoPacks,
  voices: storedVoices,
} as unknown as Record<StorageKind, StorageShelf>;

const sumOf = (parts: readonly { bytes: number }[]): number =>
  parts.reduce((sum, { bytes }) => sum + bytes, 0);

/** What can't be read is left out: the rest can still be removed. */
async function sectionOf(kind: StorageKind, details: boolean): Promise<StorageSection> {
  try {
    const items = await shelves[kind].items({ details });
    return { kind, items, bytes: sumOf(items) };
  } catch (error) {
    console.warn('[StorageInventory] Could not read a store:', error);
    return { kind, items: [], bytes: 0 };
  }
}

async function sections(details: boolean): Promise<StorageSection[]> {
  await Promise.allSettled([
    initDownloadCenter(),
    speechModels.initialize(),
    paddleOcrModels.initialize(),
  ]);
  const all = await Promise.all(STORAGE_KINDS.map((kind) => sectionOf(kind, details)));
  return all.filter(({ items }) => items.length);
}

/** Everything that downloads take on the phone. */
export async function loadStorageInventory(): Promise<StorageInventory> {
  const [found, freeBytes] = await Promise.all([sections(true), getFreeBytes()]);
  return { sections: found, totalBytes: sumOf(found), freeBytes };
}

export const loadStorageTotalBytes = async (): Promise<number> => sumOf(await sections(false));

/** Leaves alone what was being downloaded when it was listed, or has begun to be since. */
export async function deleteStorageItem(item: StorageItem): Promise<void> {
  const shelf = shelves[item.kind];
  if (!item.busy && !shelf.isBusy(item)) await shelf.remove(item);
}

/** One after another. What can't be removed doesn't hold up the rest, and makes it fail at the end. */
export async function deleteAllDownloads({ sections: all }: StorageInventory): Promise<void> {
  const failed: string[] = [];
  for (const item of all.flatMap(({ items }) => items))
    await deleteStorageItem(item).catch((error) => {
      console.warn(`[StorageInventory] Could not delete ${item.id}:`, error);
      failed.push(item.id);
    });
  if (failed.length) throw new Error(`Not deleted: ${failed.join(', ')}`);
}
