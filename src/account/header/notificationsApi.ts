/*
 * Builds the requests for the inbox: reading a page of entries, and marking one entry or the whole
 * inbox as read. The two marking calls share the options that `repeatable` makes for PATCH.
 */
import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type { NotificationPayload } from '@/core/push/notificationPayload';

export interface InboxNotification {
  id: number | string;
  title: string;
  body: string;
  created_at: string;
  read: boolean;
  data?: NotificationPayload;
}

export interface NotificationsListPage {
  notifications: InboxNotification[];
  /** Of the whole inbox. */
  unread_count?: number;
  pagination?: { has_more?: boolean; next_cursor?: string | null };
}

const INBOX = '/api/mobile/notifications';
const patch = repeatable('PATCH');

export const notificationsApi = {
  list({ limit, cursor }: { limit: number; cursor?: string | null }) {
    // A null, missing or empty cursor spreads nothing, so limit 1 alone gives `limit=1`, and with
    // the cursor `abc` it gives `limit=1&cursor=abc`.
    const query = new URLSearchParams({ limit: String(limit), ...(cursor && { cursor }) });
    return apiFetchJSON<NotificationsListPage>(`${INBOX}?${query}`);
  },
  markRead: (id: InboxNotification['id']) =>
    apiSend(apiPath`/api/mobile/notifications/${id}/read`, patch),
  markAllRead: () => apiSend(`${INBOX}/read_all`, patch),
};
