import { getRandomValues } from 'expo-crypto';

/** Fails rather than give weak ones, as the same library's `getRandomBytes` does in development. */
export const randomBytes = (count: number): Uint8Array => getRandomValues(new Uint8Array(count));
