import { session } from '@/core/session/session';
import { storedValue } from '@/core/tools/stored';
import type { PriceTracking } from '@/records/priceTracking';

/** What the backend says of all watches of an account. */
export interface WatchList {
  trackings: PriceTracking[];
  /** Counted against the limit. Null where nobody knows. */
  used: number | null;
  /** Null for none. */
  limit: number | null;
  tier: string | null;
  /** When the whole list was last heard. Null before. */
  heardAt: number | null;
}

interface Kept {
  userId: number;
  list: WatchList;
}

const stored = storedValue<Kept>({
  key: 'price_watches',
  read: (value) => {
    const kept = value as Kept | null;
    return Array.isArray(kept?.list?.trackings) ? kept : null;
  },
});
const present = () => session.store.getState().user?.id;

/** The last known watches, for a start without a network. */
export const keptWatches = {
  async keep({ trackings, used, limit, tier, heardAt }: WatchList): Promise<void> {
    const userId = present();
    if (userId === undefined) return;
    await stored
      .set({ userId, list: { trackings, used, limit, tier, heardAt } })
      .catch((error: unknown) => console.warn('[priceWatches] not kept:', error));
  },

  async find(): Promise<WatchList | null> {
    const kept = await stored.get().catch(() => null);
    return kept && kept.userId === present() ? kept.list : null;
  },
};
