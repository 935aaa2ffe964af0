import type { StoredValue } from '../tools/stored';

/** The stored entries of an outbox, published to the screens that follow them. */
export const followedList = <E>(
  stored: StoredValue<E[]>,
  publish: (entries: E[]) => void,
  isPublished: () => boolean,
): StoredValue<E[]> => ({
  async get() {
    const entries = await stored.get();
    // Later reads may be older than what was written beside them.
    if (!isPublished()) publish(entries ?? []);
    return entries;
  },
  async set(entries) {
    await stored.set(entries);
    publish(entries);
  },
  async remove() {
    await stored.remove();
    publish([]);
  },
});
