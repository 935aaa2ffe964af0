import { pictureSource } from '../pictures/pictures';

export async function photoSize(photo: string): Promise<{ width: number; height: number }> {
  const { address, release } = await pictureSource(photo);
  try {
    const image = new Image();
    image.src = address;
    await image.decode();
    return { width: image.naturalWidth, height: image.naturalHeight };
  } finally {
    release();
  }
}
