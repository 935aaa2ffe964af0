/** For the browser's stores: says "full" in the words that the phone's database uses. */
export const orFull = (write: Promise<void>): Promise<void> =>
  write.catch((error: unknown) => {
    if ((error as Error)?.name === 'QuotaExceededError')
      throw new Error('SQLITE_FULL: disk is full');
    throw error;
  });
