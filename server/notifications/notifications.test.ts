/*
 * Checks against a running server that deleting a trip also removes its notification, both from
 * the list and from the unread count, and leaves that of another trip alone.
 */
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0 });
});
afterAll(() => server.close());

test('what was told of a trip goes with it', async () => {
  const phone = openPhone(server.origin);
  const { user } = await phone.signInWithGoogle('Cleo');
  const { user_trip_preference: trip } = await phone.plan('2 days in Rome');
  await phone.plan('2 days in Oslo');
  const told = async () => {
    const bodies: string[] = [];
    // Pages of one make the two notifications cross a page border, so the cursor is tested too. It
    // is null after the last page, which ends the loop.
    for (let cursor = ''; ;) {
      const page = await phone.get(`/api/mobile/notifications?limit=1&cursor=${cursor}`);
      bodies.push(...page.notifications.map(({ body }: { body: string }) => body));
      cursor = page.pagination.next_cursor;
      if (!cursor) return [bodies, page.unread_count];
    }
  };
  expect(await told()).toEqual([['2 days in Oslo', '2 days in Rome'], 2]);
  await phone.call('DELETE', `/users/${user.id}/user_trip_preferences/${trip.id}`);
  expect(await told()).toEqual([['2 days in Oslo'], 1]);
});
