import { useState } from 'react';

import { useOnReconnect } from '@/core/ui/useOnReconnect';
import type { Photo } from '@/records/trip';

type Photos = readonly Photo[] | null | undefined;

/**
 * The photos that can be shown, and the one that is open. Both go by address: photos that fail or
 * are replaced meanwhile never put another one in the place of the one in sight.
 */
export function usePhotos(given: Photos) {
  const [failed, setFailed] = useState<readonly string[]>([]);
  const [opened, open] = useState<string | null>(null);
  useOnReconnect(() => setFailed([]));
  const all = (given ?? []).filter(({ url }, i) => {
    return url && i === given!.findIndex((other) => other.url === url);
  });
  const shown = all.filter(({ url }) => !failed.includes(url));
  const index = shown.findIndex(({ url }) => url === opened);

  function fail(url: string): void {
    setFailed((before) => [...before, url]);
    const next = shown[index + 1] ?? shown[index - 1];
    if (url === opened) open(next?.url ?? null);
  }
  return { shown, index, open, fail };
}
