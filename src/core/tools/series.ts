/**
 * Runs changes to one stored thing one after another, so that each reads what the one before has
 * written. A failed change fails for its caller and does not stop the next.
 */
export function series(): <T>(change: () => Promise<T>) => Promise<T> {
  let last: Promise<unknown> = Promise.resolve();
  return (change) => {
    const run = last.then(change, change);
    last = run.catch(() => undefined);
    return run;
  };
}

/** One chain a key, for things that are stored apart. */
export function seriesByKey(): <T>(key: string, change: () => Promise<T>) => Promise<T> {
  const chains = new Map<string, { run: ReturnType<typeof series>; waiting: number }>();
  return async (key, change) => {
    const chain = chains.get(key) ?? { run: series(), waiting: 0 };
    chains.set(key, chain);
    chain.waiting++;
    try {
      return await chain.run(change);
    } finally {
      if (--chain.waiting === 0) chains.delete(key);
    }
  };
}
