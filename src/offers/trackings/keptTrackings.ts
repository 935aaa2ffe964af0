import { session } from '@/core/session/session';
import { storedValue } from '@/core/tools/stored';
import type { PriceTracking } from '@/records/priceTracking';

/** What the backend says of all trackings of an account. */
export interface TrackingList {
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
  list: TrackingList;
}

const stored = storedValue<Kept>({
  key: 'price_watches',
  read: (value) => {
    const kept = value as Kept | null;
    return Array.isArray(kept?.list?.trackings) ? kept : null;
  },
});
const present = () => session.store.getState().user?.id;

/** The last known trackings, for a start without a network. */
export const keptTrackings = {
  async keep({ trackings, used, limit, tier, heardAt }: TrackingList): Promise<void> {
    const userId = present();
    if (userId === undefined) return;
    await stored
      .set({ userId, list: { trackings, used, limit, tier, heardAt } })
      .catch((error: unknown) => console.warn('[priceTrackings] not kept:', error));
  },

  async find(): Promise<TrackingList | null> {
    const kept = await stored.get().catch(() => null);
    return kept && kept.userId === present() ? kept.list : null;
  },
};
