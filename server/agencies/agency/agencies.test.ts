import type { RunningServer } from '../../startServer';
import { openPhone, startTestServer } from '../../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const LIST = '/api/mobile/agency_conversations';
const question = {
  agency_id: 1,
  package_id: 101,
  party_size: 3,
  source: 'package',
  body: 'Is there a place for us in May?',
  share_contact: false,
};

async function guest() {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const pass = (seconds: number) => phone.post('/dev/clock', { addMs: seconds * 1000 });
  return { ...phone, pass };
}

test('an agency answers after a while, once told, and the guest takes it along', async () => {
  const phone = await guest();
  const { id } = await phone.post(LIST, question);
  const messages = async () => (await phone.get(`${LIST}/${id}`)).messages;
  expect(await messages()).toHaveLength(1);

  await phone.signInWithGoogle('Paula');
  await phone.pass(20);
  const { notifications } = await phone.get('/api/mobile/notifications');
  const told = notifications.filter((one: any) => one.data?.conversation_id === id);
  expect(told).toMatchObject([{ title: 'Saudade Slow Travel', read: false }]);
  expect((await phone.get(LIST)).conversations).toMatchObject([{ id, unread: true }]);

  const [, { plan }] = await messages();
  expect(plan).toMatchObject({ party_size: 3, total: 'US$3,495', total_cents: 349_500 });
  expect((await phone.get(LIST)).conversations).toMatchObject([{ id, unread: false }]);
  const again = await phone.get('/api/mobile/notifications');
  expect(again.notifications).toHaveLength(notifications.length);
});

test('a plan opens for everybody, and is saved once by whom it was made for', async () => {
  const phone = await guest();
  const { id } = await phone.post(LIST, question);
  await phone.pass(20);
  const { plan } = (await phone.get(`${LIST}/${id}`)).messages[1];
  const { trip } = await phone.get(`/public_trips/${plan.share_token}`);
  expect(trip).toMatchObject({ name: plan.title, no_of_days: plan.no_of_days });

  const save = `/api/mobile/agency_plans/${plan.id}/save`;
  const stranger = await guest();
  expect((await stranger.call('POST', save)).status).toBe(404);
  expect((await stranger.call('GET', `${LIST}/${id}`)).status).toBe(404);
  const saved = await phone.post(save);
  expect(await phone.post(save)).toEqual(saved);
  expect((await phone.get(`${LIST}/${id}`)).messages[1].plan).toMatchObject({
    saved_user_trip_preference_id: saved.user_trip_preference_id,
  });
  const { user } = await phone.get('/api/mobile/auth/me');
  const own = `/users/${user.id}/user_trip_preferences/${saved.user_trip_preference_id}`;
  expect(await phone.get(own)).toMatchObject({ no_of_adults: question.party_size });
});

test('who was there reviews the trip once, after its end', async () => {
  const phone = await guest();
  const { user_trip_preference_id } = await phone.post('/departures/LISBON/join', {});
  const path = '/api/mobile/agency_reviews';
  const review = { user_trip_preference_id, rating: 4, body: 'Lovely ' };
  expect((await phone.call('POST', path, review)).status).toBe(422);
  await phone.pass(6 * 86_400);
  const ask = () =>
    phone.get(`${path}/eligibility?user_trip_preference_id=${user_trip_preference_id}`);
  expect(await ask()).toMatchObject({ eligible: true, reviewed: false });
  expect((await phone.call('POST', path, review)).status).toBe(201);
  expect(await ask()).toMatchObject({ eligible: false, reviewed: true });
  expect((await phone.call('POST', path, review)).status).toBe(422);
  const agency = await phone.get('/api/mobile/agencies/saudade-slow-travel');
  expect(agency).toMatchObject({ reviews_count: 4, rating: 4.5 });
  expect(agency.reviews[0]).toMatchObject({ rating: 4, body: 'Lovely' });
});
