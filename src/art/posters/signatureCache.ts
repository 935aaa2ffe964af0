import { storedValue } from '@/core/tools/stored';

const stored = storedValue<string>({
  key: 'trip_summary.signature.cache.v1',
  read: (value) => (typeof value === 'string' ? value : null),
});

/** The signature of the last poster, with which the next one begins. Empty when there is none. */
export const loadCachedSignature = async (): Promise<string> =>
  (await stored.get().catch(() => null)) ?? '';

export async function saveCachedSignature(text: string): Promise<void> {
  const signature = text.trim();
  await (signature ? stored.set(signature) : stored.remove()).catch((error) =>
    console.warn('[posters] The signature could not be kept:', error),
  );
}
