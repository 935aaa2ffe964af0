import { stillWanted } from '../tools/leaving';

/** The account that has asked is no longer on this phone: nobody waits for the answer. */
class NobodyAsksError extends Error {
  override name = 'NobodyAsksError';
}

/**
 * What one account has asked for never reaches the next one, and a request that failed is not sent
 * again in their name.
 */
export async function whileWanted<T>(ask: () => Promise<T>): Promise<T> {
  const isWanted = stillWanted();
  const [asked] = await Promise.allSettled([ask()]);
  if (!isWanted()) throw new NobodyAsksError();
  if (asked.status === 'rejected') throw asked.reason;
  return asked.value;
}
