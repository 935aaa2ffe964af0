import { sameUser } from '@/core/session/sameUser';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';

import { type InboxNotification, notificationsApi } from '@/account/header/notificationsApi';
import { unreadCount } from '@/account/header/unreadCount';

const NOTIFICATIONS_PAGE_SIZE = 25;

interface InboxState {
  entries: InboxNotification[];
  loading: boolean;
  hasMore: boolean;
  /** What could not be read last: the list, or what comes after it. */
  failed: 'list' | 'next' | null;
}

/** The inbox while its screen is open. */
export function createInbox() {
  const store = createStateStore<InboxState>(
    { entries: [], loading: false, hasMore: false, failed: null },
    { name: 'inbox' },
  );
  const isOwner = sameUser();
  const loads = latest(() => [isOwner()]);
  let cursor: string | null = null;
  let isFirstPage = true;

  /** A change may fail after its traveller has left: that is not the next one's number. */
  const count = (unread: number) => {
    if (isOwner()) unreadCount.set(unread);
  };

  const show = (change: (entry: InboxNotification) => InboxNotification) =>
    store.setState({ entries: store.getState().entries.map(change) });

  /** A refresh overtakes a next page that is still on its way. */
  async function read(next: boolean): Promise<void> {
    const isCurrent = loads.begin();
    store.setState({ loading: true });
    try {
      const page = await notificationsApi.list({
        limit: NOTIFICATIONS_PAGE_SIZE,
        cursor: next ? cursor : null,
      });
      if (!isCurrent()) return;
      cursor = page.pagination?.next_cursor ?? null;
      isFirstPage = !next;
      store.setState({
        entries: [...(next ? store.getState().entries : []), ...page.notifications],
        hasMore: !!page.pagination?.has_more,
        loading: false,
        failed: null,
      });
      count(page.unread_count ?? 0);
    } catch {
      if (isCurrent()) store.setState({ loading: false, failed: next ? 'next' : 'list' });
    }
  }

  return {
    store,
    load: () => read(false),
    /** For who is back in the app. Whoever has read on finds the list as it was. */
    async lookAgain(): Promise<void> {
      if (isFirstPage) await read(false);
    },
    async loadMore(): Promise<void> {
      const { loading, hasMore, failed } = store.getState();
      if (!loading && hasMore && failed !== 'next') await read(true);
    },
    /** Reads once more what has failed. */
    retry: () => read(store.getState().failed === 'next'),

    async markRead({ id, read: known }: InboxNotification): Promise<void> {
      if (known) return;
      const put = (isRead: boolean) => {
        show((entry) => (entry.id === id ? { ...entry, read: isRead } : entry));
        count(unreadCount.get() + (isRead ? -1 : 1));
      };
      put(true);
      await notificationsApi.markRead(id).catch(() => put(false));
    },

    async markAllRead(): Promise<void> {
      const before = new Map(store.getState().entries.map((entry) => [entry.id, entry.read]));
      const unread = unreadCount.get();
      // A list that is on its way still has them unread.
      const { loading } = store.getState();
      loads.cancel();
      show((entry) => ({ ...entry, read: true }));
      count(0);
      try {
        await notificationsApi.markAllRead();
        if (loading) await read(false);
      } catch {
        show((entry) => ({ ...entry, read: before.get(entry.id) ?? entry.read }));
        count(unread);
        await read(false);
      }
    },
  };
}
