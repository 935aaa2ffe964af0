import { pictureSource } from '../pictures/pictures';

/** A browser has no other apps to share with, so the picture lands among its downloads. */
export async function sharePicture(uri: string): Promise<void> {
  const { address, release } = await pictureSource(uri);
  const link = Object.assign(document.createElement('a'), { href: address, download: 'photo.jpg' });
  link.click();
  setTimeout(release, 10_000);
}
