import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';

import { downloadPicture } from '../downloadPicture';

/** The pictures of styled maps: a file each, found again by its name alone. */
const place = () => `${folder('cache/styled_map_images')}/`;

function hashOf(text: string): string {
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0;
  return Math.abs(hash).toString(36);
}

/** The address comes from outside: nothing of it may lead to another folder. */
export function getLocalFilename(url: string): string {
  let last = '';
  try {
    last = new URL(url).pathname.split('/').findLast(Boolean) ?? '';
  } catch {
    // Any text gets a name.
  }
  const name = last.replace(/[^\w.-]/g, '_').slice(-100) || 'styled_map';
  return `${name}_${hashOf(url)}${name.includes('.') ? '' : '.jpg'}`;
}

const pathOf = (url: string) => place() + getLocalFilename(url);

export async function getCachedStyledMapUri(
  url: string | null | undefined,
): Promise<string | null> {
  if (!url) return null;
  const found = await files.info(pathOf(url)).catch(() => null);
  return found?.exists && found.size > 0 ? pathOf(url) : null;
}

const underWay = new Map<string, Promise<string>>();

async function download(url: string): Promise<string> {
  const cached = await getCachedStyledMapUri(url);
  if (cached) return cached;
  await files.makeDirectory(place());
  await downloadPicture(url, pathOf(url));
  return pathOf(url);
}

export async function cacheStyledMapImage(url: string): Promise<string> {
  if (!url) throw new Error('No URL provided');
  const run = underWay.get(url) ?? download(url).finally(() => underWay.delete(url));
  underWay.set(url, run);
  return run;
}

/** Never fails: answers null for a picture that could not be had. */
export const prefetchStyledMapImage = async (
  url: string | null | undefined,
): Promise<string | null> =>
  url
    ? cacheStyledMapImage(url).catch((error) => {
        console.warn('[StyledMapImageCache] Failed to cache:', url, error);
        return null;
      })
    : null;

/** The files by address, null for those that failed. */
export const cacheStyledMapImages = async (
  urls: readonly string[] | null | undefined,
): Promise<Map<string, string | null>> =>
  new Map(
    await Promise.all(
      (urls ?? [])
        .filter(Boolean)
        .map(async (url) => [url, await prefetchStyledMapImage(url)] as const),
    ),
  );

/** Before a style is drawn anew: its pictures keep their addresses. */
export async function removeCachedStyledMapImages(urls: readonly string[]): Promise<void> {
  await Promise.allSettled(urls.filter(Boolean).map((url) => files.remove(pathOf(url))));
}

export const clearStyledMapImageCache = (): Promise<void> =>
  files
    .remove(place())
    .catch((error) => console.warn('[StyledMapImageCache] Clear failed:', error));
