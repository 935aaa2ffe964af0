type Listener<T> = (news: T) => unknown;

/** Tells whoever listens. A listener that fails keeps the news from nobody else. */
export function announcer<T>(name: string) {
  const listeners = new Set<Listener<T>>();
  return {
    /** Answers whether a listener has answered `true`: it has seen to the matter. */
    tell(news: T): boolean {
      let isSeenTo = false;
      for (const listener of [...listeners])
        try {
          if (listener(news) === true) isSeenTo = true;
        } catch (error) {
          console.warn(`[${name}] A listener failed:`, error);
        }
      return isSeenTo;
    },
    listen(listener: Listener<T>): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
