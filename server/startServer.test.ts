/*
 * Plays whole journeys of travellers against a running server: planning as a guest, signing in,
 * sharing, changing dates, and losing the connection. Most of it goes through openPhone, which
 * stands for one phone with its own session. The tests share one server and its clock, so each
 * uses travellers of its own, and a test that needs another planning time starts another server.
 * The last tests run the server as a process of its own, to see how it ends and what survives.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';
import type { RunningServer } from './startServer';
import { freshFolder, openPhone, startTestServer } from './testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

test('a guest plans a trip, signs in and keeps it', async () => {
  const phone = openPhone(server.origin);
  const guest = await phone.beGuest();
  // What beGuest returns also holds the guest's credential, which is kept to try it again after
  // signing in.
  const credential = guest as unknown as { guest_id: string; guest_secret: string };
  const { user_trip_preference: planned, asked } = await phone.plan('3 days in Lisbon');
  // There are two ids: asked belongs to the trip that was ordered, planned.id to the copy that the
  // guest's account got of it.
  expect(planned).toMatchObject({ type: 'user_trip', state: 'planned', trip_id: asked });
  expect(planned.day_itineraries).toHaveLength(3);

  const dayId = planned.day_itineraries[0].id;
  const day = await phone.get(`/user_day_itineraries/${dayId}`);
  expect(day.destinations.length).toBeGreaterThan(2);
  const [{ url }] = day.destinations[0].photos_with_attribution;
  expect((await fetch(url)).headers.get('Content-Type')).toBe('image/png');

  // The currency is chosen while still a guest, so that the check after signing in shows it moving
  // along with the trip.
  await phone.call('PATCH', '/profile', { user: { preferred_currency: 'KRW' } });
  const { user, guest_link } = await phone.signInWithGoogle('Ada');
  expect(guest_link).toMatchObject({ guest_consumed: true, moved_trip_count: 1 });
  const { trips } = await phone.get(`/users/${user.id}/user_trip_preferences?page=1`);
  // The same id as before: signing in moves the copy and doesn't make a new one.
  expect(trips).toMatchObject([{ id: planned.id, name: planned.name }]);
  const kept = { current_trip_count: 1, preferred_currency: 'KRW' };
  expect(user).toMatchObject({ anonymous: false, ...kept });

  // The guest was used up by signing in, so the old credential must no longer open a session.
  const spent = await phone.call('POST', '/api/mobile/auth/guest/token', credential);
  expect(spent.status).toBe(401);
});

test('a trip planned without an account is adopted once', async () => {
  const phone = openPhone(server.origin);
  const { trip_data, asked } = await phone.plan('2 days in Rome');
  // Without an account there is no copy, so the status route answers with the ordered trip itself,
  // under trip_data.
  expect(trip_data).toMatchObject({ type: 'trip', id: asked });
  const { user } = await phone.signInWithGoogle('Bea');
  const adopted = await phone.post(`/trips/${asked}/adopt`);
  // The second press must return the first copy's id, and the list below must hold one trip.
  expect(await phone.post(`/trips/${asked}/adopt`)).toEqual({
    already_adopted: true,
    id: adopted.id,
  });
  const { trips } = await phone.get(`/users/${user.id}/user_trip_preferences`);
  expect(trips).toHaveLength(1);
});

test('a long trip is written chapter by chapter', async () => {
  // An hour of planning can't pass by itself during the test. The chapters therefore move on only
  // when the clock is set forward, which makes each step predictable.
  const slow = await startTestServer({ planSeconds: 3600 });
  const phone = openPhone(slow.origin);
  await phone.beGuest();
  const trip = await phone.post('/trips', { query: '12 days in Italy', focus_tags: [] });
  expect(trip).toMatchObject({ no_of_days: 12, state: 'created' });
  const seen: number[] = [];
  let status = trip;
  // Each round reads the status first and then moves the clock by an hour. The last reading is
  // thus the one that says 'planned'.
  while (status.state !== 'planned') {
    status = await phone.get(`/trips/${trip.id}/status`);
    const written = status.trip_sections.filter(
      (section: { completed_at: string | null }) => section.completed_at,
    );
    seen.push(written.length);
    if (status.state === 'planning') {
      const days = written.flatMap(
        (section: { day_itineraries: unknown[] }) => section.day_itineraries,
      );
      // While planning goes on, the list of days must hold exactly the days of the chapters that
      // are finished.
      expect(status.day_itineraries).toHaveLength(days.length);
    }
    await phone.post('/dev/clock', { addMs: 3_600_000 });
  }
  await slow.close();
  // The number of finished chapters must grow by one per reading, from none to all. With 3
  // chapters, seen has to be [0, 1, 2, 3]; a chapter that is skipped or comes together with
  // another breaks the row.
  expect(seen).toEqual(Array.from({ length: status.total_sections + 1 }, (_, index) => index));
  // The guest has an account, so the finished trip comes as a copy under user_trip_preference.
  const { day_itineraries, trip_sections } = status.user_trip_preference;
  expect(day_itineraries).toHaveLength(12);
  for (const section of trip_sections) {
    expect(section.completed_at).toBeTruthy();
    expect(section.day_itineraries).toHaveLength(section.days);
  }
});

test('what is not a trip is refused at once, in the words of the traveller', async () => {
  const phone = openPhone(server.origin);
  const refused = await phone.call('POST', '/trips?locale=de', { query: 'hello' });
  expect(refused).toMatchObject({ status: 422, body: { error_code: 'not_travel_content' } });
  // The language comes from the locale in the address, as this phone has no account that could
  // hold one.
  expect(refused.body.error).toMatch(/^Wohin soll es gehen/);
  // What is imported is read later, and fails with its reason.
  const { trip_id } = await phone.post('/trips/import_text', { text: 'hello' });
  // The import is accepted and gets an id. Its failure shows later, in the state of the trip, with
  // the same code as the refusal above.
  const { state, error_code } = await phone.finished(trip_id);
  expect({ state, error_code }).toEqual({ state: 'plan_failed', error_code: 'not_travel_content' });
});

test('who changes a trip that another phone has deleted hears so in their own language', async () => {
  // Both phones sign in under the same name and so share an account. That is why the second can
  // change the first one's trip, and why it hears the French chosen on the first.
  const [phone, other] = [openPhone(server.origin), openPhone(server.origin)];
  const { user } = await phone.signInWithGoogle('Elif');
  await other.signInWithGoogle('Elif');
  const { user_trip_preference: trip } = await phone.plan('2 days in Berlin');
  await phone.post('/change_locale', { locale: 'fr' });
  const path = `/users/${user.id}/user_trip_preferences/${trip.id}`;
  const rename = (name: string) =>
    other.call('PATCH', path, { user_trip_preference: { name } }).then(({ body }) => body.error);

  // 201 letters are too long for a name. This is asked while the trip exists, since after the
  // deletion the other sentence is the answer.
  expect(await rename('x'.repeat(201))).toBe('C’est trop long. Restez sous 200 caractères.');
  await phone.call('DELETE', path);
  expect(await rename('Berlin')).toBe('Ce voyage n’existe plus.');
});

test('a request of a megabyte is refused before it keeps others waiting', async () => {
  const phone = openPhone(server.origin);
  // 29 characters times 36,000 are 1,044,000, a little over a megabyte of text that looks like a
  // real plan.
  const text = 'Day 1: 9:00 Rome, then Paris '.repeat(36_000);
  // Takes the processor time of this process rather than the time that passes, so that waiting
  // doesn't count.
  const begun = process.cpuUsage();
  for (const [path, body] of [
    ['/trips', { query: text }],
    ['/trips/import_text', { text }],
  ] as const) {
    const { status, body: said } = await phone.call('POST', `${path}?locale=de`, body);
    // Status and sentence are compared together, so a failure shows both.
    expect([status, said.error]).toEqual([422, expect.stringMatching(/^Das ist mehr, als wir/)]);
  }
  // Reading it all would take minutes.
  expect(process.cpuUsage(begun).user / 1000).toBeLessThan(15_000);
});

test('trips of featured travellers speak one’s language and count their days from 0, a copy from 1', async () => {
  const phone = openPhone(server.origin);
  await phone.signInWithGoogle('Fay');
  const { featured_trips: featured } = await phone.get('/api/featured_trips?locale=es');
  expect(featured[0].trip.region).toBe('Lisboa, Portugal');
  const token = featured[0].preference.share_token;
  const { trip } = await phone.get(`/public_trips/${token}`);
  const { user } = await phone.get('/api/mobile/auth/me');
  const { id } = await phone.post(`/public_trips/${token}/clone`);
  const copy = await phone.get(`/users/${user.id}/user_trip_preferences/${id}`);
  // Takes the index and the number of the first day from each trip. The number is 1 in both, while
  // the index is 0 in the featured trip and 1 in the copy.
  const numbers = [trip, copy].map(({ day_itineraries: [first] }) => [
    first.day_index,
    first.day_number,
  ]);
  expect(numbers).toEqual([
    [0, 1],
    [1, 1],
  ]);
});

test('fifty phones at once each get their own', async () => {
  const cities = ['Lisbon', 'Rome', 'Paris', 'Tokyo', 'Berlin'];
  // All fifty run at the same time, so that requests of different travellers mix on the server.
  const answers = await Promise.all(
    Array.from({ length: 50 }, async (_, index) => {
      const phone = openPhone(server.origin);
      const { user } = await phone.beGuest();
      const city = cities[index % cities.length];
      // City and length follow from the index, so a mixed-up answer shows. Phone 7 asks for 4 days
      // in Paris, phone 8 for 1 day in Tokyo.
      const { user_trip_preference: trip } = await phone.plan(`${1 + (index % 4)} days in ${city}`);
      const { trips } = await phone.get(`/users/${user.id}/user_trip_preferences`);
      expect(trips.map(({ id }: { id: number }) => id)).toEqual([trip.id]);
      expect(trip.region).toContain(city);
      expect(trip.day_itineraries).toHaveLength(1 + (index % 4));
      return [trip.id, ...trip.day_itineraries.map(({ id }: { id: number }) => id)];
    }),
  );
  // Ids of trips and days go into one list, which must have no duplicates. So no day may have the
  // id of another day, nor that of a trip.
  const ids = answers.flat();
  expect(new Set(ids).size).toBe(ids.length);
});

test('travellers see their own trips and what others have shared', async () => {
  const [owner, stranger, nobody] = [1, 2, 3].map(() => openPhone(server.origin));
  const { user } = await owner.signInWithGoogle('Cleo');
  await stranger.signInWithGoogle('Dan');
  const { user_trip_preference: trip, asked } = await owner.plan('2 days in Berlin');
  const own = `/users/${user.id}/user_trip_preferences/${trip.id}`;
  const day = `/user_day_itineraries/${trip.day_itineraries[0].id}`;

  const route = `/direction_segments?type=user_trip&id=${trip.id}`;
  // Before sharing, a signed-in stranger gets a 404 on every way to the trip: the copy, a day, the
  // route, and the ordered trip with its status.
  for (const path of [own, day, route, `/trips/${asked}`, `/trips/${asked}/status`]) {
    expect([path, (await stranger.call('GET', path)).status]).toEqual([path, 404]);
  }
  // Without a session the answer is 401 instead, as signing in could still help.
  expect((await nobody.call('GET', own)).status).toBe(401);

  const { body } = await owner.call('PATCH', `${own}/make_public.json`, {});
  const { share_token, shareable_url } = body;
  expect(shareable_url).toBe(`${server.origin}/public_trips/${share_token}`);
  const shared = await nobody.get(`/public_trips/${share_token}.json`);
  expect(shared.trip).toMatchObject({ type: 'public_trip', name: trip.name });
  expect(shared.trip.user_id).toBeUndefined();
  // Sharing the trip opens its days to everybody, for reading but not for editing.
  expect(await nobody.get(day)).toMatchObject({ editable: false });

  const copy = await stranger.post(`/public_trips/${share_token}/clone.json`);
  expect(copy.id).not.toBe(trip.id);
  // The ordered trip gave this stranger a 404 above. With a copy of their own, the status route
  // finds that copy and answers.
  const status = await stranger.get(`/trips/${asked}/status?user_trip_preference_id=${copy.id}`);
  expect(status).toMatchObject({ state: 'planned', user_trip_preference: { id: copy.id } });

  // Closing the trip must close its days again, too.
  await owner.call('PATCH', `${own}/make_private.json`, {});
  expect((await nobody.call('GET', day)).status).toBe(404);
});

test('a day keeps the way to get around that was chosen, until it is left to the planner', async () => {
  const [owner, stranger] = [1, 2].map(() => openPhone(server.origin));
  await owner.beGuest();
  await stranger.beGuest();
  const { user_trip_preference: trip } = await owner.plan('2 days in Berlin');
  const day = `/user_day_itineraries/${trip.day_itineraries[0].id}`;
  const path = `${day}/update_transportation_mode`;
  // The planner's choice is noted before any change, to compare with it after 'auto'.
  const planned = (await owner.get(day)).transportation_mode;
  // The order matters: 'auto' comes after two locked choices, and so shows that the planned mode
  // was kept and not overwritten.
  for (const [wanted, mode, locked] of [
    ['boat', 'boat', true],
    ['bike', 'bike', true],
    ['auto', planned, false],
  ]) {
    await owner.call('PATCH', path, { transportation_mode: wanted });
    const now = { transportation_mode: mode, transportation_mode_locked: locked };
    expect(await owner.get(day)).toMatchObject(now);
  }
  // An unknown mode is refused with 422, even for the owner. The stranger sends a valid one, so
  // that the 404 comes from the missing right to the day.
  expect((await owner.call('PATCH', path, { transportation_mode: 'broom' })).status).toBe(422);
  expect((await stranger.call('PATCH', path, { transportation_mode: 'car' })).status).toBe(404);
});

test('moving a trip to another season asks first, then plans it anew', async () => {
  const phone = openPhone(server.origin);
  const { user } = await phone.signInWithGoogle('Eva');
  const { user_trip_preference: trip } = await phone.plan('2027-07-05 to 2027-07-07: Lisbon');
  const path = `/users/${user.id}/user_trip_preferences/${trip.id}`;
  const dates = { from_date: '2028-01-10', to_date: '2028-01-12' };
  const wish = { user_trip_preference: dates, season_check: true };
  // Moves the clock on, so that the change below gets a later time than the planning.
  await phone.post('/dev/clock', { addMs: 10_000 });

  // Without replan in the request, the move from July to January is answered with a question, and
  // the next check shows that the old dates still stand.
  const question = await phone.call('PATCH', path, wish);
  expect(question).toMatchObject({
    status: 409,
    body: { code: 'replan_confirm', replan: { from_season: 'summer', season: 'winter', month: 1 } },
  });
  expect(await phone.get(path)).toMatchObject({ from_date: '2027-07-05' });

  // The same wish with replan is the answer to the question, and now the dates move at once while
  // planning starts.
  const { body: moved } = await phone.call('PATCH', path, { ...wish, replan: true });
  expect(moved).toMatchObject({ ...dates, replan: { state: 'started' } });
  expect(moved.post_plan).toMatchObject({ kind: 'replan', season: 'winter' });
  expect(moved.day_itineraries.map((day: { date: string }) => day.date)).toEqual([
    '2028-01-10',
    '2028-01-11',
    '2028-01-12',
  ]);
  expect(moved.updated_at > trip.updated_at).toBe(true);

  // Its answer was lost.
  const { body: again } = await phone.call('PATCH', path, { ...wish, replan: true });
  // The dates are already the new ones by now, but the repeated request must get the same kind of
  // answer. The equal run_id below shows that no second planning was started.
  expect(again).toMatchObject({ ...dates, replan: { state: 'started' } });
  // How far it has come meanwhile is up to the clock.
  expect(again.post_plan.run_id).toBe(moved.post_plan.run_id);
});

test('a server that is told to misbehave does', async () => {
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const me = '/api/mobile/auth/me';
  // The fault is set for one request, so the first call fails and the second goes through.
  await phone.post('/dev/misbehave', { match: me, times: 1, status: 503 });
  expect((await phone.call('GET', me)).status).toBe(503);
  expect((await phone.call('GET', me)).status).toBe(200);

  const profile = { user: { preferred_currency: 'JPY' } };
  // Both calls fail for the phone, but differ on the server: 'refuse' saves nothing, 'loseAnswer'
  // saves and then drops the answer. 'refuse' must come first, while the new guest's currency is
  // still null.
  for (const [how, currency] of [
    ['refuse', null],
    ['loseAnswer', 'JPY'],
  ] as const) {
    await phone.post('/dev/misbehave', { match: '^/profile$', times: 1, [how]: true });
    await expect(phone.call('PATCH', '/profile', profile)).rejects.toThrow();
    expect((await phone.get(me)).user).toMatchObject({ id: user.id, preferred_currency: currency });
  }
});

/**
 * Runs the server as a separate process. Port 0 lets the system pick a free one, and each start
 * gets a new data folder unless settings, which come last, say otherwise.
 */
const startProcess = (settings: Record<string, string>) =>
  spawn(process.execPath, ['--import', 'tsx', join(__dirname, 'main.ts')], {
    env: { ...process.env, PORT: '0', HOST: '', DATA: freshFolder(), ...settings },
  });

// 'many' becomes NaN in readSettings and fails its range check. 'taken' is replaced below by the
// port that the shared server is using. Both patterns end after one line, so a stack trace would
// fail them.
test.each([
  [{ PORT: 'many' }, /^PORT must be a number from 0 to 65535, not "many"\.\n$/],
  [{ PORT: 'taken' }, /^The port is taken: .+\n$/],
])('a start with %j ends with a sentence', async (settings, sentence) => {
  const port = settings.PORT === 'taken' ? String(server.port) : settings.PORT;
  const child = startProcess({ PORT: port });
  let said = '';
  child.stderr.on('data', (text) => (said += text));
  // 'close' comes after the output streams have ended, so said is complete by then.
  const [code] = await once(child, 'close');
  expect(said).toMatch(sentence);
  expect(code).toBe(1);
});

test('killing the process loses nothing that was confirmed', async () => {
  const data = freshFolder();
  const start = async () => {
    const child = startProcess({ DATA: data, PLAN_SECONDS: '0.3' });
    // The server's first output holds its address, so waiting for it also means waiting until the
    // start is done.
    const [line] = (await once(child.stdout, 'data')) as [Buffer];
    const origin = /http:\S+/.exec(String(line))![0];
    // SIGKILL can't be caught, so the server gets no chance to save anything on its way out.
    return { origin, kill: () => child.kill('SIGKILL') };
  };

  const first = await start();
  const phone = openPhone(first.origin);
  await phone.beGuest();
  const confirmed: number[] = [];
  // An id is noted once its answer has arrived, so the list holds just what the server has
  // confirmed.
  const write = async () => {
    confirmed.push((await phone.post('/trips', { query: '2 days in Paris' })).id);
  };
  // Five trips are confirmed for certain. The endless loop after them makes sure that the kill
  // falls into the middle of writing.
  for (let count = 0; count < 5; count++) await write();
  const writing = (async () => {
    for (;;) await write();
  })();
  first.kill();
  // The loop ends when a request fails for want of a server. Waiting for it here also fixes the
  // list before it is compared.
  await expect(writing).rejects.toThrow();

  // The second process gets the same data folder but may get another port, hence the new phone,
  // which takes over the first one's token.
  const second = await start();
  try {
    const again = openPhone(second.origin, phone.token());
    const states = await Promise.all(confirmed.map(again.finished));
    // Planning takes 0.3 seconds, so trips may have been cut off in the middle of it. They, too,
    // must be finished after the restart.
    expect(states.map(({ state }) => state)).toEqual(confirmed.map(() => 'planned'));
    const { id } = await again.post('/trips', { query: '2 days in Paris' });
    // The numbering must go on after the restart, or a new trip could take the id of a confirmed
    // one.
    expect(id).toBeGreaterThan(Math.max(...confirmed));
  } finally {
    second.kill();
  }
});
