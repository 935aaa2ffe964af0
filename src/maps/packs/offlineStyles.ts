import { fetchWithTimeout, readJSON } from '@/core/client/networkErrors';
import { storedFamily } from '@/core/tools/stored';

import { mapStyleUrl } from './mapStyle';

/** One pair for all trips. */
const styles = storedFamily<object>({
  key: 'offline_map_style:',
  read: (value) => (typeof value === 'object' ? value : null),
});

type StyleScheme = 'light' | 'dark';

export const getStoredStyle = (scheme: StyleScheme): Promise<object | null> => styles.get(scheme);

/** Keeps the style as it is now. When it cannot be had, that of an earlier time stays. */
export async function saveStyle(scheme: StyleScheme): Promise<boolean> {
  const address = mapStyleUrl(scheme);
  try {
    const answer = await fetchWithTimeout(address);
    if (!answer.ok) throw new Error(`HTTP ${answer.status}`);
    await styles.set(scheme, await readJSON<object>(answer));
    return true;
  } catch (error) {
    console.warn('[MapPackManager] Failed to download style JSON:', address, error);
    return false;
  }
}
