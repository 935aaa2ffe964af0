/*
 * Drives a real inbox against a scripted backend, whose answers to the list request are used up in
 * the order given. The tests cover what happens when reads and marks overlap or fail: late answers
 * are dropped, failed marks are taken back, and the unread count follows the entries. Some answers
 * are held back by a promise, so that a test decides when they arrive.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';

import { createInbox } from './createInbox';
import { unreadCount } from '@/account/header/unreadCount';

const LIST = 'GET /api/mobile/notifications';
const entry = (id: number, read = false) => ({
  id,
  title: `${id}`,
  body: '',
  created_at: '',
  read,
});
/**
 * A cursor also sets `has_more`, so a page without one is the last. The unread count is 5 whatever
 * the ids are.
 */
const page = (ids: number[], next_cursor: string | null = null) =>
  [
    200,
    {
      notifications: ids.map((id) => entry(id)),
      unread_count: 5,
      pagination: { has_more: !!next_cursor, next_cursor },
    },
  ] as const;

const ids = ({ store }: ReturnType<typeof createInbox>) =>
  store.getState().entries.map(({ id }) => id);

// The read after cursor 'b' is held back while the list is loaded anew. When its entry 6 arrives
// at last, the list is already 10 and 9 and must stay so.
test('pages follow one another, and never a list that was read anew', async () => {
  let deliver = (_: ReturnType<typeof page>) => {};
  const late = new Promise<ReturnType<typeof page>>((done) => (deliver = done));
  const { calls } = scriptBackend({
    [LIST]: [page([9, 8], 'a'), page([7], 'b'), late, page([10, 9], 'c')],
  });
  const inbox = createInbox();
  await inbox.load();
  await inbox.loadMore();
  expect(ids(inbox)).toEqual([9, 8, 7]);
  const next = inbox.loadMore();
  await inbox.load();
  deliver(page([6]));
  await next;
  expect(ids(inbox)).toEqual([10, 9]);
  expect(calls.map(({ url }) => url.searchParams.get('cursor'))).toEqual([null, 'a', 'b', null]);
});

// The second `loadMore` sends nothing, hence two calls and not three. The failure left the cursor
// at 'a', so the retry fetches the page that was missed.
test('a next page that did not come is asked for again, and only when somebody wishes it', async () => {
  const { calls } = scriptBackend({ [LIST]: [page([9, 8], 'a'), 'lost', page([7])] });
  const inbox = createInbox();
  await inbox.load();
  await inbox.loadMore();
  await inbox.loadMore();
  expect(calls).toHaveLength(2);
  await inbox.retry();
  expect(ids(inbox)).toEqual([9, 8, 7]);
});

// The first return replaces 8 with 9 and 8. After a further page has been read, the second return
// asks for nothing, or entry 7 would vanish from under the reader.
test('whoever comes back to the app sees the news, and whoever has read on the same as before', async () => {
  scriptBackend({ [LIST]: [page([8]), page([9, 8], 'a'), page([7])] });
  const inbox = createInbox();
  await inbox.load();
  await inbox.lookAgain();
  expect(ids(inbox)).toEqual([9, 8]);
  await inbox.loadMore();
  await inbox.lookAgain();
  expect(ids(inbox)).toEqual([9, 8, 7]);
});

// The count goes from 5 to 4 and back to 5 for entry 2, then to 4 for entry 1. The failed mark of
// all restores that 4 and the mix of read and unread, and the list read after it is lost too.
test('what the backend did not take is unread again', async () => {
  scriptBackend({
    [LIST]: [page([2, 1]), 'lost'],
    'PATCH /api/mobile/notifications/2/read': 'lost',
    'PATCH /api/mobile/notifications/1/read': [204],
    'PATCH /api/mobile/notifications/read_all': [500, {}],
  });
  const inbox = createInbox();
  const read = () => inbox.store.getState().entries.map((one) => one.read);
  await inbox.load();
  const [two, one] = inbox.store.getState().entries;
  // Not awaited yet: the entry and the count must change before the backend has answered.
  const marking = inbox.markRead(two);
  expect([read(), unreadCount.get()]).toEqual([[true, false], 4]);
  await marking;
  expect([read(), unreadCount.get()]).toEqual([[false, false], 5]);
  await inbox.markRead(one);
  await inbox.markAllRead();
  expect([read(), unreadCount.get()]).toEqual([[false, true], 4]);
  expect(inbox.store.getState().failed).toBe('list');
});

// Marking everything cancels the slow read, so its unread entry and count of 5 are ignored. Since
// that read was cut off, the inbox reads the list again after the mark, which uses the third
// answer and ends `loading`.
test('a list that was on its way does not bring back what was marked as read', async () => {
  let deliver = (_: ReturnType<typeof page>) => {};
  const slow = new Promise<ReturnType<typeof page>>((done) => (deliver = done));
  scriptBackend({
    [LIST]: [page([1]), slow, [200, { notifications: [entry(1, true)], unread_count: 0 }]],
    'PATCH /api/mobile/notifications/read_all': [204],
  });
  const inbox = createInbox();
  await inbox.load();
  const loading = inbox.load();
  const marking = inbox.markAllRead();
  deliver(page([1]));
  await Promise.all([loading, marking]);
  expect(inbox.store.getState()).toMatchObject({ entries: [{ read: true }], loading: false });
  expect(unreadCount.get()).toBe(0);
});
