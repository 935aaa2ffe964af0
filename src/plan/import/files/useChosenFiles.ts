import { use, useEffect, useRef, useState } from 'react';

import { KeepWindow } from '@/core/ui/keepWindow';
import { filePicker } from '@/platform/files/filePicker';
import { files as phoneFiles } from '@/platform/files/files';

import { checkFile, IMPORTED_TYPES, type ImportFile, isPhoto, MOST_PHOTOS } from './checkFile';
import { ImportProblem } from './importProblem';

export type FileSource = 'file' | 'photos';

const discard = (files: readonly ImportFile[]) =>
  files.forEach(({ uri }) => void phoneFiles.remove(uri).catch(() => undefined));

/** The library names no photo on some phones, nor says what it is. */
const named = (photo: ImportFile, i: number): ImportFile => ({
  ...photo,
  name: photo.name || `photo_${i + 1}.jpg`,
  type: photo.type || 'image/jpeg',
});

async function pick(from: FileSource, room: number): Promise<ImportFile[]> {
  try {
    if (from === 'photos') return await filePicker.choosePhotos(room);
    const file = await filePicker.chooseFile(IMPORTED_TYPES);
    return file ? [file] : [];
  } catch (error) {
    console.warn('[Import] Choosing files failed:', error);
    throw new ImportProblem('trip.import_error');
  }
}

/** One document, or some photos. The phone's copies of those that become no trip are deleted. */
export function useChosenFiles() {
  const [files, setFiles] = useState<readonly ImportFile[]>([]);
  /** Null when the form is gone. */
  const held = useRef<readonly ImportFile[] | null>(null);
  const keepWindow = use(KeepWindow);
  useEffect(() => {
    held.current = [];
    return () => {
      discard(held.current ?? []);
      held.current = null;
    };
  }, []);
  function hold(next: readonly ImportFile[]): void {
    discard((held.current ?? []).filter((file) => !next.includes(file)));
    held.current = next;
    keepWindow();
    setFiles(next);
  }

  return {
    files,
    hold,

    /** Photos join those that are there; a document takes the place of all. */
    async choose(from: FileSource): Promise<void> {
      const before = files.filter(isPhoto);
      const picked = await pick(from, MOST_PHOTOS - before.length);
      const chosen =
        from === 'photos' ? picked.map((one, i) => named(one, before.length + i)) : picked;
      try {
        await Promise.all(chosen.map(checkFile));
      } catch (error) {
        discard(chosen);
        throw error;
      }
      if (!held.current) discard(chosen);
      else if (chosen.length) hold(chosen.every(isPhoto) ? [...before, ...chosen] : chosen);
    },

    /** Hands them over, and takes them back when nothing came of it. */
    async handOver(send: (taken: readonly ImportFile[]) => Promise<void>): Promise<void> {
      const taken = held.current ?? [];
      held.current = [];
      try {
        await send(taken);
        discard(taken);
      } catch (error) {
        if (held.current) held.current = taken;
        else discard(taken);
        throw error;
      }
    },
  };
}
