/*
 * Downloads a picture to a path, with a second try from another address when the first fails. Each
 * try loads into a `.part` file beside the target and moves it only when complete, so the path
 * never holds half a picture.
 */
import { ApiError } from '@/core/client/apiError';
import { requested } from '@/core/client/failure';
import { stillWanted } from '@/core/tools/leaving';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';

import { reverseAssetUrl } from './reverseAssetUrl';

const PATIENCE_MS = 60_000;

async function fetchInto(path: string, url: string, signal?: AbortSignal): Promise<void> {
  // What an interrupted download has left must not count as the picture.
  const arriving = `${path}.part`;
  // Asked before the first wait, to notice an account that leaves during the download.
  const isWanted = stillWanted();
  await files.remove(arriving);
  const transfer = files.download({ url, to: arriving });
  const stop = () => void transfer.pause().catch(() => undefined);
  const stopWaiting = clock.after(PATIENCE_MS, stop);
  signal?.addEventListener('abort', stop);
  // A signal that was aborted earlier fires no event any more.
  if (signal?.aborted) stop();
  try {
    const answer = await requested(transfer.done);
    // A transfer stopped by `stop` ends without an answer.
    if (!answer) throw new Error(`Image download ${signal?.aborted ? 'cancelled' : 'timed out'}`);
    if (answer.status < 200 || answer.status > 299)
      throw new ApiError(`Download failed with status ${answer.status}`, answer.status);
    if (!isWanted()) throw new Error('The account that wanted the image has left');
    await files.move(arriving, path);
  } catch (error) {
    await files.remove(arriving).catch(() => undefined);
    throw error;
  } finally {
    stopWaiting();
    signal?.removeEventListener('abort', stop);
  }
}

/** Puts a picture into a file, from the app's other object store when its own fails. */
export async function downloadPicture(
  url: string,
  path: string,
  signal?: AbortSignal,
): Promise<void> {
  try {
    await fetchInto(path, url, signal);
  } catch (error) {
    const other = reverseAssetUrl(url);
    if (!other || other === url || signal?.aborted) throw error;
    // Has 60 seconds of its own. If it fails too, the caller gets the first error.
    await fetchInto(path, other, signal).catch(() => {
      throw error;
    });
  }
}
