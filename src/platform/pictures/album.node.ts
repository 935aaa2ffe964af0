import { files } from '../files/files';
import type { Album } from './album.types';

/** For tests: what was put into the library, and whether it may be. */
export const photoLibrary = {
  isOpen: true,
  items: [] as { name: string; size: number; album?: string }[],
};

export const album = {
  mayAdd: async () => photoLibrary.isOpen,
  async add(path, name) {
    const { exists, size } = await files.info(path);
    if (!exists) throw new Error(`${path} does not exist`);
    photoLibrary.items.push({ name: path.slice(path.lastIndexOf('/') + 1), size, album: name });
  },
} satisfies Album;
