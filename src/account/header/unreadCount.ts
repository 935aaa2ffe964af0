import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';

import { notificationsApi } from './notificationsApi';

const store = createStateStore({ userId: 0, count: 0 }, { name: 'unreadCount' });
const userId = () => session.store.getState().user?.id ?? 0;
const loads = latest(() => [userId()]);

/** How many entries of the inbox wait to be read: one number for the inbox and every bell. */
export const unreadCount = {
  subscribe: store.subscribe,
  /** None while it belongs to another account. */
  get: (): number => (store.getState().userId === userId() ? store.getState().count : 0),
  set(count: number): void {
    loads.cancel();
    store.replaceState({ userId: userId(), count: Math.max(0, count) });
  },
  /** Quietly: without an answer the number stays. */
  async refresh(): Promise<void> {
    const isCurrent = loads.begin();
    const page = await notificationsApi.list({ limit: 1 }).catch(() => null);
    if (page && isCurrent()) unreadCount.set(page.unread_count ?? 0);
  },
};
