import { album } from '@/platform/pictures/album';
import { clock } from '@/platform/clock/clock';

import { dropFetched, fetchedFile } from './fetchedFile';
import { namedFile, pictureEnding } from './fileNames';

/** 'refused': the traveller lets the app put nothing into the photo library. */
export type Saved = 'saved' | 'refused' | 'failed';

async function save(
  address: string,
  filename: string,
  { into, onProgress }: { into?: string; onProgress?: (part: number) => void } = {},
): Promise<Saved> {
  try {
    if (!(await album.mayAdd())) return 'refused';
    const path = await fetchedFile(address, filename, onProgress);
    try {
      await album.add(path, into);
    } finally {
      await dropFetched(path);
    }
    return 'saved';
  } catch (error) {
    console.warn('[sharing] A file could not be put into the photo library:', error);
    return 'failed';
  }
}

/** Puts a picture of the web into the phone's photo library. `prefix` says what it is: "styled_map_anime". */
export const savePicture = (address: string, prefix = 'image'): Promise<Saved> =>
  save(address, `${prefix}_${clock.now()}.${pictureEnding(address)}`);

/** Puts a video of the web there, into the app's own album. */
export const saveVideo = (
  address: string,
  name: string,
  onProgress?: (part: number) => void,
): Promise<Saved> =>
  save(address, namedFile('video', name, address).filename, { into: 'Velmora', onProgress });
