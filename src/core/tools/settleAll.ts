/** Waits for every operation, so that a removal tries all its steps, then fails with the first failure. */
export async function settleAll(operations: Promise<unknown>[]): Promise<void> {
  const ended = await Promise.allSettled(operations);
  const failed = ended.find((end) => end.status === 'rejected');
  if (failed) throw failed.reason;
}
