import { getStringAsync, setStringAsync } from 'expo-clipboard';

/** What was copied last. A browser asks its user first, and fails when the answer is no. */
export const clipboard = {
  read: getStringAsync,
  write: async (text: string): Promise<boolean> => setStringAsync(text),
};
