import { openPhone, startTestServer } from '../../testing/phone';

const ended: (() => unknown)[] = [];
afterEach(() => Promise.all(ended.splice(0).map((end) => end())));

async function openServer() {
  const server = await startTestServer();
  ended.push(server.close);
  const as = async (name: string) => {
    const { token, user } = await openPhone(server.origin).post('/dev/sample', { name });
    return { ...openPhone(server.origin, token), id: user.id as number };
  };
  return { ...server, as };
}
const joining = (phone: ReturnType<typeof openPhone>, code: string, body = {}) =>
  phone
    .call('POST', `/departures/${code}/join.json`, body)
    .then(({ status, body: answer }) => answer.error ?? status);

test('a guest’s place in the group goes along to the account, and only its guide looks on', async () => {
  const { origin, as } = await openServer();
  const guest = openPhone(origin);
  expect(await guest.get('/departures/lisbon.json')).toMatchObject({ state: 'joinable' });
  await guest.beGuest();
  const { user_trip_preference_id: trip } = await guest.post('/departures/LISBON/join.json', {
    children_ages: [7, 4],
  });
  expect(await joining(guest, 'LISBON', { children_ages: [2] })).toBe(201);

  const { user } = await guest.signInWithGoogle('Ida');
  const { membership } = await guest.get('/departures/LISBON.json');
  expect(membership).toEqual({ user_trip_preference_id: trip });
  const share = { share_checkins: true };
  const shared = `/api/mobile/departure_memberships/${trip}`;
  const [marta, maya] = [await as('marta'), await as('maya')];
  expect((await maya.call('PATCH', shared, share)).status).toBe(404);
  expect((await guest.call('PATCH', shared, share)).body).toEqual(share);

  // The guide hears of it without ever having looked at the group.
  const own = `/users/${user.id}/user_trip_preferences/${trip}`;
  const sign = { client_key: 'a', latitude: 38.7139, longitude: -9.1394 };
  for (const duplicate of [false, true])
    expect(await guest.post(`${own}/sos.json`, sign)).toMatchObject({ duplicate, watchers: 1 });
  const { departures } = await marta.get('/api/mobile/guide_departures');
  expect(departures[0]).toMatchObject({ running: true, joined_count: 3, sharing_count: 1 });
  expect(departures[0].travelers).toMatchObject([{ name: 'Ida', sos: true }]);
  const { notifications } = await marta.get('/api/mobile/notifications');
  expect(notifications.map(({ title }: { title: string }) => title)).toEqual([
    'SOS: Ida needs help',
  ]);

  const broadcast = `/api/mobile/guide_departures/${departures[0].id}/broadcast`;
  const word = { body: 'We meet at nine.' };
  expect((await maya.call('POST', broadcast, word)).status).toBe(404);
  expect(await marta.post(broadcast, word)).toEqual({ recipients: 1 });
  const copy = await guest.get(own);
  expect(copy.agency_departure).toMatchObject({ ...share, messages: [word] });
  expect(copy).toMatchObject({ no_of_adults: 1, no_of_kids: 2, children_ages: [7, 4] });
  expect((await maya.get('/api/mobile/guide_departures')).departures).toEqual([]);
});

test.each([
  [null, 'guest'],
  ['guest', 'guest'],
  ['account', 'account'],
])(
  'who joined as a guest too has one place in the group and loses no trip: check-ins shared by %s',
  async (shares, counts) => {
    const { origin, as } = await openServer();
    const [account, guest] = [openPhone(origin), openPhone(origin)];
    const { user } = await account.signInWithGoogle('Ida');
    await guest.beGuest();
    const phones: Record<string, typeof account> = { account, guest };
    const cost = { category: 'food', amount: 20, currency: 'EUR' };
    const ids: Record<string, number> = {};
    for (const [who, phone] of Object.entries(phones))
      ids[who] = (await phone.post('/departures/LISBON/join')).user_trip_preference_id;
    const marta = await as('marta');
    const groups = async () => (await marta.get('/api/mobile/guide_departures')).departures;
    const share = { share_checkins: true };
    if (shares)
      await phones[shares].call('PATCH', `/api/mobile/departure_memberships/${ids[shares]}`, share);

    await guest.signInWithGoogle('Ida');
    const { membership } = await guest.get('/departures/LISBON.json');
    expect(membership).toEqual({ user_trip_preference_id: ids[counts] });
    expect(await groups()).toMatchObject([{ joined_count: 1 }, {}]);
    // A phone may have been offline since before.
    for (const trip of Object.values(ids)) {
      const path = `/users/${user.id}/user_trip_preferences/${trip}/trip_expenses`;
      expect((await guest.call('POST', path, cost)).status).toBe(201);
    }
  },
);

test('a family needs a seat for everybody', async () => {
  const { origin } = await openServer();
  const join = async (children_ages: number[]) => {
    const phone = openPhone(origin);
    await phone.beGuest();
    return joining(phone, 'LISBON', { children_ages });
  };
  for (const ages of [
    [5, 7, 9],
    [5, 7, 9],
    [5, 7, 9],
    [5, 7],
  ])
    expect(await join(ages)).toBe(201);
  expect(await join([5])).toBe('full');
  expect(await join([])).toBe(201);
  expect(await join([])).toBe('full_request');
});

test('each way to join lets in whom it is for', async () => {
  const { origin, as } = await openServer();
  const [maya, emil] = [await as('maya'), await as('emil')];
  const pass = { guest_code: 'ab-7q4m' };
  expect(await joining(maya, 'VIENNA')).toBe('code_required');
  expect(await joining(maya, 'VIENNA', pass)).toBe(201);
  expect(await joining(emil, 'VIENNA', pass)).toBe('code_invalid');
  expect(await joining(emil, 'PRAGUE', { contact: 'emil@example.com' })).toBe('roster_no_match');
  expect(await joining(emil, 'PRAGUE', { contact: '+49 (30) 55500199' })).toBe(201);
  expect(await joining(emil, 'LISBON', { children_ages: [3] })).toBe('children_refused');
  expect(await joining(openPhone(origin), 'LISBON')).toMatch(/^Sign in/);

  expect(await joining(emil, 'ATHENS')).toBe('full_request');
  await emil.post('/departures/ATHENS/request_join.json');
  expect(await emil.get('/departures/ATHENS.json')).toMatchObject({ join_request: 'pending' });
  await emil.post('/dev/clock', { addMs: 20_000 });
  const { membership } = await emil.get('/departures/ATHENS.json');
  const { notifications } = await emil.get('/api/mobile/notifications');
  expect(notifications[0].data).toMatchObject(membership);
});
