import { pictureSource } from '../pictures/pictures';

/** A browser has no other apps to share with, so the file lands among its downloads. */
export async function shareFile(uri: string, { filename }: { filename: string }): Promise<void> {
  const { address, release } = await pictureSource(uri);
  Object.assign(document.createElement('a'), { href: address, download: filename }).click();
  setTimeout(release, 10_000);
}
