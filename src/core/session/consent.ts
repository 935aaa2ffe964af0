import { storedFamily } from '../tools/stored';

/**
 * Who agreed on this phone that their trip details go to AI services. The session forgets it for
 * the user who leaves, not for the phone's other users.
 */
const agreed = storedFamily<true>({
  key: 'ai_consent_accepted_',
  read: (stored) => (stored === true ? true : null),
});

export const hasAIConsent = async (userId: number): Promise<boolean> =>
  (await agreed.get(String(userId)).catch(() => null)) === true;

export const recordAIConsent = (userId: number): Promise<void> =>
  agreed.set(String(userId), true).catch(() => undefined);

export const clearAIConsent = (userId: number): Promise<void> =>
  agreed.remove(String(userId)).catch(() => undefined);
