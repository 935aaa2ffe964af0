/*
 * Lets an account read its inbox page by page and mark one or all of its notifications as read.
 * Each route takes the account from the call itself, so an id in the path reaches only the
 * caller's own rows.
 */
import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { fullAccount, idParam, wordsFor } from '../core/caller';
import { notFound } from '../core/refusal';
import { notificationsOf } from './notifications';

const INBOX = '/api/mobile/notifications';
const LARGEST_PAGE = 100;

export const notificationRoutes = new Hono<ServerEnv>();

notificationRoutes.get(INBOX, (call) => {
  const notifications = notificationsOf(call.get('backend'));
  const { id } = fullAccount(call);
  // Zero, nothing or no number gives 25, -5 gives 1 and 1000 gives 100.
  const limit = Math.min(Math.max(Number(call.req.query('limit')) || 25, 1), LARGEST_PAGE);
  // Without a cursor every id is lower than Infinity, so the page starts at the newest.
  const before = Number(call.req.query('cursor')) || Infinity;
  // One more than the page holds is fetched, just to learn whether another page follows.
  const found = notifications.page(id, before, limit + 1, wordsFor(call));
  const page = found.slice(0, limit);
  const has_more = found.length > limit;
  return call.json({
    notifications: page,
    unread_count: notifications.unread(id),
    pagination: { has_more, next_cursor: has_more ? String(page.at(-1)!.id) : null },
  });
});

notificationRoutes.patch(`${INBOX}/read_all`, (call) => {
  notificationsOf(call.get('backend')).markAllRead(fullAccount(call).id);
  return call.json({ success: true });
});

notificationRoutes.patch(`${INBOX}/:id/read`, (call) => {
  const found = notificationsOf(call.get('backend')).markRead(
    fullAccount(call).id,
    idParam(call, 'id'),
  );
  if (!found) throw notFound('Notification');
  return call.json({ success: true });
});
