import { Image } from 'react-native';

/** In pixels. */
export const photoSize = (photo: string): Promise<{ width: number; height: number }> =>
  Image.getSize(photo);
