import { discardArrived, missingFiles } from '@/core/downloads/largeFiles';
import type { LargeFile } from '@/core/downloads/largeFiles.types';
import { arrivedBytes } from '@/core/downloads/transferFile';
import { files } from '@/platform/files/files';
import type { Model } from './model.types';

const total = (list: readonly { bytes: number }[]) =>
  list.reduce((sum, { bytes }) => sum + bytes, 0);

const distinct = (models: readonly Model[]): LargeFile[] => [
  ...new Map(models.flatMap((model) => model.files).map((file) => [file.to, file])).values(),
];

/** What lies on the phone of some models, which may share files. */
export function filesOnPhone(models: readonly Model[]) {
  const inPlace = new Set<string>();
  const missing = (list: readonly LargeFile[]) => list.filter(({ to }) => !inPlace.has(to));
  const isShared = ({ to }: LargeFile) =>
    models.filter((model) => model.files.some((file) => file.to === to)).length > 1;
  /** What another model has brought is no progress of this one. */
  const counted = (model: Model) =>
    model.files.filter((file) => !inPlace.has(file.to) || !isShared(file));

  /** Whether a model is whole, and else how much of it has arrived. */
  async function look(model: Model): Promise<{ isWhole: boolean; progress: number }> {
    const gone = new Set(await missingFiles(model.files));
    for (const file of model.files) inPlace[gone.has(file) ? 'delete' : 'add'](file.to);
    const isWhole = model.making ? await model.making.isMade() : !gone.size;
    const own = counted(model);
    const sizes = await Promise.all(
      own.map((file) => (gone.has(file) ? arrivedBytes(file) : file.bytes)),
    );
    return {
      isWhole,
      progress: isWhole ? 1 : sizes.reduce((sum, size) => sum + size, 0) / (total(own) || 1),
    };
  }

  return {
    look,
    arrived: ({ to }: LargeFile) => void inPlace.add(to),
    /** The part of a model that is still to be fetched, from 0 to 1. */
    missingPart: (model: Model) => total(missing(counted(model))) / (total(counted(model)) || 1),
    missingBytes: (list: readonly Model[]) => total(missing(distinct(list))),
    bytes: (list: readonly Model[]) => total(distinct(list)),

    /** Nobody can use a file of a wrong size. */
    async removeDamaged(): Promise<void> {
      for (const { to } of await missingFiles(distinct(models))) await files.remove(to);
    },

    /** Removes them with what has arrived of them, but for what `others` need. */
    async remove(list: readonly Model[], others: readonly Model[]): Promise<void> {
      const needed = new Set(distinct(others).map(({ to }) => to));
      const own = distinct(list).filter(({ to }) => !needed.has(to));
      await discardArrived(own);
      for (const { to } of own) await files.remove(to);
      for (const { folder } of list) if (folder) await files.remove(folder);
    },
  };
}
