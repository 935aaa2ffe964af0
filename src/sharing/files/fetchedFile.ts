import { base64ToBytes } from '@/core/tools/base64';
import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import { randomUUID } from '@/platform/storage/uuid';

/**
 * Brings a picture or a video onto the phone under a name that others will see. Each has a folder of
 * its own: another app may still be reading the last one of that name.
 */
export async function fetchedFile(
  address: string,
  filename: string,
  onProgress?: (part: number) => void,
): Promise<string> {
  const place = `${folder('cache')}/${randomUUID()}`;
  await files.makeDirectory(place);
  const path = `${place}/${filename}`;
  const data = base64ToBytes(/^data:[^,]*;base64,(.*)$/s.exec(address)?.[1] ?? '');
  if (data) {
    await files.write(path, data);
    return path;
  }
  try {
    const answer = await files.download({
      url: address,
      to: path,
      onProgress: (written, total) => total > 0 && onProgress?.(written / total),
    }).done;
    if (answer?.status !== 200) throw new Error(`The file answers ${answer?.status}`);
  } catch (error) {
    await dropFetched(path);
    throw error;
  }
  return path;
}

/** What `fetchedFile` has brought, with its folder. */
export const dropFetched = (path: string): Promise<void> =>
  files
    .remove(path.slice(0, path.lastIndexOf('/')))
    .catch((error) => console.warn('[sharing] A copy is left in the cache:', error));
