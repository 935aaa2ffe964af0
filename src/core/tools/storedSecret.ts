import { secrets } from '@/platform/storage/secrets';

import type { SecretName } from './owners';

/** A text that the phone keeps encrypted, such as a token. */
export const storedSecret = (name: SecretName) => ({
  get: (): Promise<string | null> => secrets.get(name),
  set: (value: string): Promise<void> => secrets.set(name, value),
  remove: (): Promise<void> => secrets.remove(name),
});
