import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';

import { loadStorageTotalBytes } from './storageInventory';

/** What all downloads take, looked up each time the screen comes to the front. Null until it is known. */
export function useDownloadsTotalBytes(): number | null {
  const [bytes, setBytes] = useState<number | null>(null);
  useFocusEffect(
    useCallback(
      () =>
        whileCurrent((isCurrent) => {
          loadStorageTotalBytes().then(
            (total) => isCurrent() && setBytes(total),
            () => undefined,
          );
        }),
      [],
    ),
  );
  return bytes;
}
