import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

test('only proofs of the stand-in provider sign in', async () => {
  const phone = openPhone(server.origin);
  for (const id_token of ['', 'eyJhbGciOi', 'local:ada', 'local:ada:Ada']) {
    const answer = await phone.call('POST', '/users/auth/google_mobile/callback', { id_token });
    expect([id_token, answer.status, answer.body.success]).toEqual([id_token, 401, false]);
  }
  const first = await phone.signInWithGoogle('Ada');
  const second = await openPhone(server.origin).signInWithGoogle('Ada');
  expect(second.user.id).toBe(first.user.id);

  const adam = await openPhone(server.origin).signInWithGoogle('Adam');
  expect([adam, first].map(({ user }) => user.is_admin)).toEqual([true, false]);
});

test('another phone confirms a QR sign-in, and every poll hears of it', async () => {
  const phone = openPhone(server.origin);
  const { session_token, qr_code_png } = await phone.get('/wechat/qr_code');
  const picture = await fetch(qr_code_png);
  expect(picture.headers.get('Content-Type')).toContain('image/');

  const poll = () => phone.get(`/wechat/qr_status_mobile?token=${session_token}`);
  expect(await poll()).toEqual({ status: 'pending' });
  await phone.post('/dev/qr', { session_token, outcome: 'authenticated' });
  const answer = await poll();
  expect(answer).toMatchObject({ status: 'authenticated', user: { anonymous: false } });
  expect(await poll()).toEqual(answer);
  await phone.post('/dev/qr', { session_token, outcome: 'expired' });
  expect(await poll()).toEqual({ status: 'expired' });
});

test('a session ends with its sign-out, and what is open to all stays so', async () => {
  const phone = openPhone(server.origin);
  await phone.signInWithGoogle('Ben');
  expect((await phone.call('DELETE', '/api/mobile/auth/sign_out')).status).toBe(200);
  const refused = await phone.call('GET', '/api/mobile/auth/me');
  expect(refused).toMatchObject({
    status: 401,
    body: { error: expect.stringMatching(/^Sign in/) },
  });
  expect((await phone.call('GET', '/api/app_update')).status).toBe(200);
});

test('a sample account has trips around today', async () => {
  const phone = openPhone(server.origin);
  const now = new Date(2027, 1, 28, 23, 30);
  await phone.post('/dev/clock', { now });
  const { user, token } = await phone.post('/dev/sample', { name: 'maya' });
  const maya = openPhone(server.origin, token);
  const { trips } = await maya.get(`/users/${user.id}/user_trip_preferences`);
  const today = '2027-02-28';
  const place = ({ from_date, to_date }: { from_date: string; to_date: string }) =>
    to_date < today ? 'past' : from_date <= today ? 'under way' : 'ahead';
  expect(trips.map(place)).toEqual(['under way', 'ahead', 'ahead', 'past']);
  expect(Math.max(...trips.map((trip: { no_of_days: number }) => trip.no_of_days))).toBeGreaterThan(
    7,
  );

  const inbox = await maya.get('/api/mobile/notifications?limit=3');
  expect(inbox).toMatchObject({ unread_count: 5, pagination: { has_more: true } });
  const rest = await maya.get(
    `/api/mobile/notifications?limit=3&cursor=${inbox.pagination.next_cursor}`,
  );
  expect(rest.notifications).toHaveLength(2);
});
