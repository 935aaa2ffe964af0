import { getDocumentAsync } from 'expo-document-picker';
import { launchImageLibraryAsync } from 'expo-image-picker';

import type { FilePicker } from './filePicker.types';

export const filePicker: FilePicker = {
  async chooseFile(types) {
    const { assets } = await getDocumentAsync({ type: [...types], copyToCacheDirectory: true });
    const file = assets?.[0];
    if (!file) return null;
    const { uri, name, mimeType, size } = file;
    return { uri, name: name || null, type: mimeType ?? null, size: size ?? null };
  },
  choosePhoto: async () => (await filePicker.choosePhotos(1))[0] ?? null,
  async choosePhotos(limit) {
    const { assets } = await launchImageLibraryAsync({
      mediaTypes: ['images'],
      allowsEditing: false,
      allowsMultipleSelection: limit > 1,
      selectionLimit: limit,
      orderedSelection: true,
      quality: 1,
      exif: false,
    });
    return (assets ?? []).map(({ uri, fileName, mimeType, fileSize }) => ({
      uri,
      name: fileName ?? null,
      type: mimeType ?? null,
      size: fileSize ?? null,
    }));
  },
};
