import { clock } from '@/core/tools/clock';
import { files } from '@/platform/files';

import { reverseAssetUrl } from './reverseAssetUrl';

const PATIENCE_MS = 60_000;

async function fetchInto(path: string, url: string): Promise<void> {
  // What an interrupted download has left must not count as the picture.
  const arriving = `${path}.part`;
  await files.remove(arriving);
  const transfer = files.download({ url, to: arriving });
  const stopWaiting = clock.after(PATIENCE_MS, () => void transfer.pause().catch(() => undefined));
  try {
    const answer = await transfer.done;
    if (!answer) throw new Error('Image download timed out');
    if (answer.status < 200 || answer.status > 299)
      throw new Error(`Download failed with status ${answer.status}`);
    await files.move(arriving, path);
  } catch (error) {
    await files.remove(arriving).catch(() => undefined);
    throw error;
  } finally {
    stopWaiting();
  }
}

/** Puts a picture into a file, from the app's other object store when its own fails. */
export async function downloadPicture(url: string, path: string): Promise<void> {
  try {
    await fetchInto(path, url);
  } catch (error) {
    const other = reverseAssetUrl(url);
    if (!other || other === url) throw error;
    await fetchInto(path, other).catch(() => {
      throw error;
    });
  }
}
