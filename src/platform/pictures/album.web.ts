import { files } from '../files/files';
import type { Album } from './album.types';

/** A browser has no photo library: what is put there lands among its downloads. */
export const album = {
  mayAdd: async () => true,
  async add(path) {
    const address = await files.viewAddress(path);
    const download = path.slice(path.lastIndexOf('/') + 1);
    Object.assign(document.createElement('a'), { href: address, download }).click();
    setTimeout(() => URL.revokeObjectURL(address), 10_000);
  },
} satisfies Album;
