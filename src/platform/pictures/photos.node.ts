// Tests: a picture is a text file with its size, as "4000x3000".
import { files } from '../files/files';
import type { PhonePhoto, Photos } from './photos.types';
import { randomUUID } from '../storage/uuid';

let album: PhonePhoto[] = [];
let allowed = true;

export const photos = {
  mayUseCamera: async () => allowed,
  take: async () => album.slice(0, 1),
  choose: async (limit) => album.slice(0, limit),
  async toJpeg({ from, crop, resize }) {
    const size = /^(\d+)x(\d+)$/.exec(await files.readText(from));
    if (!size) throw new Error('This is no picture');
    const { width, height } = crop ?? { width: Number(size[1]), height: Number(size[2]) };
    const scale = !resize ? 1 : 'width' in resize ? resize.width / width : resize.height / height;
    const result = { width: Math.round(width * scale), height: Math.round(height * scale) };
    const uri = `${files.cache}${randomUUID()}.jpg`;
    await files.write(uri, `${result.width}x${result.height}`);
    return { uri, ...result };
  },
} satisfies Photos;

/** For tests: what the traveller chooses or takes next, and whether the camera may be used. */
export function setAlbum(next: PhonePhoto[], { camera = true } = {}): void {
  album = next;
  allowed = camera;
}
