import { sha256Text } from '@/platform/files/digest';
import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';

/**
 * Where stored pictures lie. The phone may empty the app's cache whenever it is short of room, so the
 * pictures of saved trips are kept beside the trips. Both folders move with updates of the app: of a
 * path that was stored, only the name counts.
 */
const passing = () => `${folder('cache/offline_images')}/`;
const kept = () => `${folder('documents/offline_images') || folder('cache/offline_images')}/`;

const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1);

export const isKept = (path: string | null | undefined): boolean => !!path?.startsWith(kept());

async function list(folder: string): Promise<[name: string, path: string][]> {
  try {
    return (await files.list(folder)).map((name) => [name, folder + name]);
  } catch (error) {
    if ((await files.info(folder)).exists) throw error;
    return [];
  }
}

/**
 * Answers what tells where the file behind a stored path is now. The folders are looked through once:
 * a screen would wait for one look a picture.
 */
export async function findPictures(): Promise<(storedPath: string) => string | undefined> {
  const paths = new Map((await Promise.all([list(passing()), list(kept())])).flat());
  return (storedPath) => paths.get(nameOf(storedPath));
}

/** Where a new picture belongs. */
export async function placeFor(url: string, { keep }: { keep: boolean }): Promise<string> {
  const folder = keep ? kept() : passing();
  await files.makeDirectory(folder);
  const extension = /\.(\w+)(?=\?|$)/.exec(url)?.[1] ?? 'jpg';
  return `${folder}${(await sha256Text(url)).slice(0, 32)}.${extension}`;
}

/** The old file stays: a screen may be showing it. */
export async function copyPicture(from: string, to: string): Promise<void> {
  await files.write(`${to}.part`, await files.readBytes(from));
  await files.move(`${to}.part`, to);
}

export async function removePicture(storedPath: string): Promise<void> {
  const name = nameOf(storedPath);
  await Promise.all([passing(), kept()].map((folder) => files.remove(folder + name)));
}

export async function removeAllPictures(): Promise<void> {
  await Promise.all([passing(), kept()].map((folder) => files.remove(folder)));
}
