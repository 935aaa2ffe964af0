import { pictureSource } from '../pictures/pictures';

/** A browser has no other apps to share with, so the picture lands among its downloads. */
export async function sharePicture(uri: string): Promise<void> {
  const { address, release } = await pictureSource(uri);
  const download = uri.endsWith('.png') ? 'code.png' : 'photo.jpg';
  const link = Object.assign(document.createElement('a'), { href: address, download });
  link.click();
  setTimeout(release, 10_000);
}
