import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';

/** Gives a result a photo of its own, so that none goes with another's. */
export async function keepPhoto(photo: string, id: string): Promise<string> {
  const directory = folder('documents/translation-images');
  const copy = `${directory}/${id}.jpg`;
  try {
    await files.makeDirectory(directory);
    await files.write(copy, await files.readBytes(photo));
    return copy;
  } catch (error) {
    console.warn(
      `[PictureTranslate] ${photo} could not be copied, the history may lose it:`,
      error,
    );
    return photo;
  }
}

export const removePhoto = (photo: string): Promise<void> =>
  files.remove(photo).catch(() => undefined);

/** It was made for one run only. */
export const isPassing = (photo: string): boolean => photo.startsWith(`${folder('cache')}/`);
