import { prefetchPictures } from './pictures';

/** A browser may forget any of them, so none counts as kept. */
export async function keepPictures(uris: string[]): Promise<boolean> {
  await prefetchPictures(uris);
  return false;
}
