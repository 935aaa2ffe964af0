import { getDocumentAsync } from 'expo-document-picker';
import { launchImageLibraryAsync } from 'expo-image-picker';

import type { FilePicker } from './filePicker.types';

export const filePicker = {
  async chooseFile(types) {
    const { assets } = await getDocumentAsync({ type: [...types], copyToCacheDirectory: true });
    const file = assets?.[0];
    if (!file) return null;
    const { uri, name, mimeType, size } = file;
    return { uri, name: name || null, type: mimeType ?? null, size: size ?? null };
  },
  async choosePhoto() {
    const { assets } = await launchImageLibraryAsync({
      mediaTypes: ['images'],
      allowsEditing: false,
      quality: 1,
      exif: false,
    });
    const photo = assets?.[0];
    if (!photo) return null;
    const { uri, fileName, mimeType, fileSize } = photo;
    return { uri, name: fileName ?? null, type: mimeType ?? null, size: fileSize ?? null };
  },
} satisfies FilePicker;
