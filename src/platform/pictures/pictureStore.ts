import { Image } from 'expo-image';

/** Has remote pictures kept on the phone. Answers whether all of them are there now. */
export async function keepPictures(uris: string[]): Promise<boolean> {
  try {
    const paths = await Promise.all(uris.map((uri) => Image.getCachePathAsync(uri)));
    const missing = uris.filter((_, i) => !paths[i]);
    return !missing.length || (await Image.prefetch(missing, 'disk'));
  } catch {
    return false;
  }
}
