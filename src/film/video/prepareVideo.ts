import { files } from '@/platform/files/files';
import { videos } from '@/platform/files/videos';

import { pictureFile, type VideoEntry, videoFile } from './videoEntry';

/** Smaller ones go up quickly as they are. */
const WORTH_IT_BYTES = 5 * 1024 * 1024;
const BITS_PER_SECOND = 1_000_000;
const PICTURE_QUALITY = 0.7;
/** The whole route is seen then. */
const BEFORE_END_MS = 1000;

async function makeSmaller(path: string, onProgress: (part: number) => void): Promise<void> {
  const { size } = await files.info(path);
  if (!videos.compress || size < WORTH_IT_BYTES) return;
  const smaller = await videos.compress(path, BITS_PER_SECOND, onProgress);
  const made = await files.info(smaller);
  if (made.size > 0 && made.size < size) await files.move(smaller, path);
  else if (smaller !== path) await files.remove(smaller);
}

/** Makes a recorded film smaller and takes a picture of it. It goes up without either if need be. */
export async function prepareVideo(
  { client_key: key, seconds }: VideoEntry,
  onProgress: (part: number) => void,
): Promise<void> {
  const path = videoFile(key);
  await makeSmaller(path, onProgress).catch((error) =>
    console.warn('[TripVideos] A film stays as large as it is:', error),
  );
  try {
    const at = Math.max(0, seconds * 1000 - BEFORE_END_MS);
    await files.move(await videos.pictureAt(path, at, PICTURE_QUALITY), pictureFile(key));
  } catch (error) {
    console.warn('[TripVideos] A film has no picture:', error);
  }
}
