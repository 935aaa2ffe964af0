/*
 * Takes one film through its whole life over HTTP: a session is started, the file uploaded, the
 * session completed, a link opened and at last closed. Two sample accounts take part, one owning
 * the trip and one standing for somebody else. The steps build on each other, since the session's
 * token and addresses feed the later requests, so their order can't be changed.
 */
import { openPhone, startTestServer } from '../testing/phone';

const film = new TextEncoder().encode('0123456789');

test('a video is handed over once, by its own traveller, and watched by others once it has a link', async () => {
  const { origin, close } = await startTestServer();
  const backend = openPhone(origin);
  const [maya, layla] = await Promise.all(
    ['maya', 'layla'].map(async (name) => {
      const { token, user } = await backend.post('/dev/sample', { name });
      return { phone: openPhone(origin, token), list: `/users/${user.id}/user_trip_preferences` };
    }),
  );
  const { id } = (await maya.phone.get(maya.list)).trips[0];
  const trip = `${maya.list}/${id}`;
  // The name carries markup and quotes, so that the shared page further down can be checked for
  // escaping.
  await maya.phone.call('PATCH', trip, { user_trip_preference: { name: '<b>"Rome"</b>' } });
  const wish = { user_trip_preference_id: id, client_key: 'a' };
  const start = (by: typeof maya) => by.phone.call('POST', '/trip_videos/start_session', wish);

  expect((await start(layla)).status).toBe(404);
  const { body: session } = await start(maya);
  // The same client_key gives back the same session, so an app that asks again after a lost answer
  // makes no second video.
  expect((await start(maya)).body).toEqual(session);
  const { session_id, session_token, upload_url, s3_key } = session;
  const finish = (by: typeof maya, token = session_token) =>
    by.phone.call('PATCH', `/trip_videos/${session_id}/complete`, {
      session_token: token,
      s3_key,
      duration_seconds: 9,
    });
  // Nothing has been uploaded yet, so even the right token can't complete the session.
  expect((await finish(maya)).status).toBe(422);
  await fetch(upload_url, { method: 'PUT', body: film });
  expect([(await finish(layla)).status, (await finish(maya, 'guessed')).status]).toEqual([
    404, 404,
  ]);
  expect((await maya.phone.get(trip)).animation_video_url).toBeFalsy();

  const { body: done } = await finish(maya);
  expect((await finish(maya)).body).toEqual(done);
  expect(await maya.phone.get(trip)).toMatchObject({
    animation_video_url: done.video_url,
    social_share_url: null,
  });
  // Without the file's name the address is that of the page, which stays shut until sharing is
  // enabled.
  const unopened = done.video_url.replace('/film.mp4', '');
  expect([done.social_share_url, (await fetch(unopened)).status]).toEqual([null, 404]);
  const opened = await maya.phone.post(`/user_trip_preferences/${id}/enable_social_share`);
  expect(await maya.phone.get(trip)).toMatchObject({
    is_public: false,
    social_share_url: opened.social_share_url,
  });
  // Both ends of a range count: bytes 2 to 4 of the ten digits are "234".
  const part = await fetch(done.video_url, { headers: { Range: 'bytes=2-4' } });
  expect([part.status, await part.text()]).toEqual([206, '234']);
  const page = await (await fetch(`${opened.social_share_url}?locale=de`)).text();
  expect(page).toContain('Geplant mit Velmora');
  expect(page).not.toContain('<b>');
  // A late repetition changes nothing that others watch.
  await fetch(upload_url, { method: 'PUT', body: 'else' });
  expect(await (await fetch(done.video_url)).text()).toBe('0123456789');

  // Nobody goes on watching what its traveller has closed, but the traveller.
  const closed = (await maya.phone.call('PATCH', `${trip}/make_private.json`, {})).body;
  // Closing gives the film a new link: the two old addresses fail, and the one in the closing
  // answer works.
  const watching = [opened.social_share_url, done.video_url, closed.animation_video_url];
  const answers = await Promise.all(watching.map(async (url) => (await fetch(url)).status));
  expect(answers).toEqual([404, 404, 200]);
  expect(await maya.phone.get(trip)).toMatchObject({ social_share_url: null });
  await close();
});
