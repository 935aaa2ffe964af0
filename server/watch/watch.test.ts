/*
 * Tests watching over a traveller from end to end, with several phones talking to a real server.
 * The first test follows the link: who may open it, who is alerted and what stays hidden from
 * others. The second covers a person who follows their own trip by way of a guest account. The
 * last replays signs that were made offline, in several orders and with wrong clocks, and compares
 * both the trip shown and the notices sent.
 */
import { openPhone, startTestServer } from '../testing/phone';

/**
 * Servers to close after a test, even one that failed halfway. Taking them out with splice keeps
 * the next test from closing them again.
 */
const ended: (() => unknown)[] = [];
afterEach(() => Promise.all(ended.splice(0).map((end) => end())));

/**
 * With day_index 2 the sign belongs to the second day, which is why the tests look at days[1]. It
 * names neither a sending time nor the calls it ends, unless a test adds them.
 */
const sign = (client_key: string, latitude: number, recorded_at: string) => ({
  client_key,
  latitude,
  longitude: -9.1,
  accuracy: 5,
  recorded_at,
  day_index: 2,
});

test('only those with the link see where somebody is, and watchers hear of it once', async () => {
  const server = await startTestServer();
  ended.push(server.close);
  const { post } = openPhone(server.origin);
  const as = async (name: string) => {
    const { token, user } = await post('/dev/sample', { name });
    return { ...openPhone(server.origin, token), id: user.id as number };
  };
  const [maya, emil] = [await as('maya'), await as('emil')];
  const list = `/users/${maya.id}/user_trip_preferences`;
  const { trips } = await maya.get(list);
  const trip = `${list}/${trips[0].id}`;
  const { watch_over_me_share_token: token } = await maya.post(`${trip}/enable_watch_over_me.json`);
  const dayOf = ({ day_itineraries: days }: { day_itineraries: object[] }) => days[1];

  // Emil is signed in, but the trip isn't his, so he is told that there is none.
  expect((await emil.call('POST', `${trip}/sos.json`, sign('x', 1, ''))).status).toBe(404);
  expect(await maya.post(`${trip}/sos.json`, sign('a', 1, '2026-01-02T10:00:00Z'))).toMatchObject({
    watchers: 0,
  });
  await emil.post(`/watch/${token}/watchers`);
  // Made an hour before "a" but sent after it. The second sending has the same key and must come
  // back as a duplicate.
  const late = sign('b', 2, '2026-01-02T09:00:00Z');
  for (const duplicate of [false, true])
    expect(await maya.post(`${trip}/sos.json`, late)).toMatchObject({ watchers: 1, duplicate });

  // Who follows as a guest still does after signing in.
  const aunt = openPhone(server.origin);
  await aunt.beGuest();
  await aunt.post(`/watch/${token}/watchers`);
  await aunt.signInWithGoogle('Ida');
  expect((await aunt.get(`/watch/${token}.json`)).trip.watch_over_me_watching).toBe(true);
  // She leaves again, so that Emil is the one watcher in what follows.
  await aunt.call('DELETE', `/watch/${token}/watchers`);

  // The newest counts, and not the last to arrive. Family need not be signed in.
  const seen = {
    recent_visited_location: { latitude: 1, longitude: -9.1 },
    recent_visited_location_sos: true,
  };
  const stranger = openPhone(server.origin, 'expired');
  expect(dayOf((await stranger.get(`/watch/${token}.json`)).trip)).toMatchObject(seen);
  expect(dayOf(await maya.get(`${trip}.json`))).toMatchObject(seen);
  const { notifications } = await emil.get('/api/mobile/notifications');
  const alerts = notifications.filter(({ title }: { title: string }) => /^SOS/.test(title));
  // One alert, for "b": nobody was watching yet when "a" came, and the repetition of "b" isn't
  // told.
  expect(alerts.map(({ data }: { data: object }) => data)).toEqual([
    { screen: 'watch', watch_token: token },
  ]);
  // Emil's list also holds trips of his own, so the watched one has to be picked out by its flag.
  const watched = (await emil.get(`/users/${emil.id}/user_trip_preferences`)).trips;
  expect(watched.filter((one: { is_watched: boolean }) => one.is_watched)).toHaveLength(1);

  // Who watches over somebody may plan the same, and nobody else.
  const copy = async (phone: typeof emil, userId: number) =>
    (await phone.call('POST', `/users/${userId}/user_trip_preferences/${trips[0].id}/clone`, {}))
      .status;
  // Watching lets Emil copy the trip to his own account, but not into Maya's.
  expect([await copy(emil, emil.id), await copy(emil, maya.id)]).toEqual([201, 404]);
  const noah = await as('noah');
  expect(await copy(noah, noah.id)).toBe(404);

  // A clock that was three hours ahead hides no call for help.
  const inMs = (ms: number) => new Date(Date.now() + ms).toISOString();
  // It names no sending time, so the backend caps it at its own now. Left three hours ahead, it
  // would come after "d" and, as it lists no calls, end that one too.
  await maya.post(`${trip}/check_in.json`, sign('c', 3, inMs(3 * 3_600_000)));
  await maya.post(`${trip}/sos.json`, sign('d', 4, inMs(0)));
  expect(dayOf((await emil.get(`/watch/${token}.json`)).trip)).toMatchObject({
    recent_visited_location: { latitude: 4 },
    recent_visited_location_sos: true,
  });

  // A public trip is for strangers: its answer must give away neither where the traveller is nor
  // the link for watching.
  const { share_token } = await maya.call('PATCH', `${trip}/make_public`).then(({ body }) => body);
  const shared = JSON.stringify(await stranger.get(`/public_trips/${share_token}.json`));
  expect(shared).not.toMatch(/recent_visited|watch_over_me_url/);
  expect((await stranger.call('GET', '/watch/unknown.json')).status).toBe(404);
});

test('who has tried their own link as a guest on another phone isn’t heard by themselves', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  ended.push(server.close);
  const [phone, other] = [openPhone(server.origin), openPhone(server.origin)];
  const { user } = await phone.signInWithGoogle('Ida');
  const { user_trip_preference: trip } = await phone.plan('2 days in Porto');
  const list = `/users/${user.id}/user_trip_preferences`;
  const { watch_over_me_share_token: token } = await phone.post(
    `${list}/${trip.id}/enable_watch_over_me`,
  );
  await other.beGuest();
  await other.post(`/watch/${token}/watchers`);
  // Signing in joins the guest, who already watches, with the account that owns the trip.
  await other.signInWithGoogle('Ida');
  // The trip is listed as one's own and not a second time as a watched one.
  expect((await other.get(list)).trips).toHaveLength(1);
  const sos = await phone.post(`${list}/${trip.id}/sos`, sign('a', 1, ''));
  expect(sos).toMatchObject({ watchers: 0 });
});

/** What a phone says that was offline, how many minutes ago, and which calls its traveller knew of. */
const said = {
  fine: { ago: 120, ends_sos: [] },
  sos: { ago: 100 },
  /** On another phone, that has heard of no call. */
  unaware: { ago: 80, ends_sos: [] },
  well: { ago: 60, ends_sos: ['sos'] },
};
type Name = keyof typeof said;

// In the first row "unaware" isn't told, as it ends nothing while the call still stands. In the
// second it arrives after "well" has ended the call, so it is told although it was made earlier.
// In the third the call has ended before the two others arrive, and all four are told.
test.each<[slow: number, order: Name[], told: Name[]]>([
  [0, ['fine', 'sos', 'unaware', 'well'], ['fine', 'sos', 'well']],
  [180, ['sos', 'fine', 'well', 'unaware'], ['sos', 'well', 'unaware']],
  [-180, ['sos', 'well', 'unaware', 'fine'], ['sos', 'well', 'unaware', 'fine']],
])(
  'with a clock %j minutes slow, heard of as %j: only what ends a call for help takes its place',
  async (slow, order, told) => {
    const server = await startTestServer();
    ended.push(server.close);
    const { post } = openPhone(server.origin);
    const { token, user } = await post('/dev/sample', { name: 'maya' });
    const maya = openPhone(server.origin, token);
    const list = `/users/${user.id}/user_trip_preferences`;
    const trip = `${list}/${(await maya.get(list)).trips[0].id}`;
    const { watch_over_me_share_token: link } = await maya.post(`${trip}/enable_watch_over_me`);
    const mother = openPhone(server.origin);
    await mother.signInWithGoogle('Ida');
    await mother.post(`/watch/${link}/watchers`);

    const began = Date.now();
    const at = (minutesAgo: number) => new Date(began - minutesAgo * 60_000).toISOString();
    const age = (time: string) => Math.round((began - Date.parse(time)) / 60_000);
    const heard = new Set<Name>();
    for (const name of order) {
      const { ago, ...ends } = said[name];
      // Both times are shifted by the same error, so their difference stays true. With a clock 180
      // minutes slow the call says 280 minutes ago and is sent at 180 minutes ago, which leaves
      // the real 100.
      await maya.post(`${trip}/${name === 'sos' ? 'sos' : 'check_in'}`, {
        ...sign(name, 38.7, at(ago + slow)),
        sent_at: at(slow),
        ...ends,
      });
      heard.add(name);
      const { day_itineraries: days } = (await mother.get(`/watch/${link}.json`)).trip;
      // Neither "fine" nor "unaware" ends a call, so it stands from its arrival until "well" is
      // heard of.
      const stands = heard.has('sos') && !heard.has('well');
      expect(days[1].recent_visited_location_sos).toBe(stands);
      // The time shown stays that of the call, even if a check-in made later has come in
      // meanwhile.
      if (stands) expect(age(days[1].recent_visited_location_updated_at)).toBe(said.sos.ago);
    }
    const { notifications } = await mother.get('/api/mobile/notifications');
    const ages = notifications.map(({ created_at }: { created_at: string }) => age(created_at));
    // The list starts with the notice added last, hence the reversal. Ages needn't fall steadily:
    // the second row gives 100, 60 and 80, in order of arrival.
    expect(ages.reverse()).toEqual(told.map((name) => said[name].ago));
  },
);
