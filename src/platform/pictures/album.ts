import { Album as PhoneAlbum, Asset, requestPermissionsAsync } from 'expo-media-library';

import type { Album } from './album.types';

export const album = {
  mayAdd: async () => (await requestPermissionsAsync(true)).granted,
  async add(path, name) {
    const existing = name ? await PhoneAlbum.get(name) : null;
    if (name && !existing) await PhoneAlbum.create(name, [path]);
    else await Asset.create(path, existing ?? undefined);
  },
} satisfies Album;
