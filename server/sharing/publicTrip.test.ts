/*
 * Checks what sharing leaves behind: links, likes and views on the shared trip, and personal facts
 * on its copies. One server serves both tests, and each signs in travellers of its own.
 */
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0.05 });
});
afterAll(() => server.close());

test('a trip that is public again has its old links and likes, and its copies have none of them', async () => {
  const [owner, stranger] = [openPhone(server.origin), openPhone(server.origin)];
  const { user } = await owner.signInWithGoogle('Cleo');
  const { user: dan } = await stranger.signInWithGoogle('Dan');
  const { user_trip_preference: planned } = await owner.plan('2 days in Berlin');
  const own = `/users/${user.id}/user_trip_preferences/${planned.id}`;
  // Presses one of the owner's sharing switches and returns the answer.
  const set = async (action: string) =>
    (await owner.call('PATCH', `${own}/${action}.json`, {})).body;

  const links = await set('make_public');
  const page = `/public_trips/${links.share_token}`;
  const code = `/${links.short_token}`;
  // A like is kept per traveller, so the second press leaves the count at 1.
  for (let press = 0; press < 2; press++)
    expect(await stranger.post(`${page}/like.json`)).toEqual({ success: true, likes_count: 1 });
  const { sharing } = await stranger.get(`${page}.json`);
  // This is the first time that somebody other than the owner opens the page, hence one view.
  expect(sharing).toMatchObject({ liked_by_current_user: true, views_count: 1 });
  expect(await stranger.get(`${code}.json`)).toEqual({
    type: 'user_trip',
    share_token: links.share_token,
  });
  // fetch follows the redirect of the short link, so the final address is the page. This opens it
  // a second time, which counts as another view.
  expect((await fetch(server.origin + code)).url).toBe(server.origin + page);
  await stranger.post(`${page}/clone.json`);
  const { trips } = await stranger.get(`/users/${dan.id}/user_trip_preferences`);
  // The copy starts out private and without likes, though it was taken from a public trip with
  // one.
  expect(trips).toMatchObject([{ is_public: false, share_token: null, likes_count: 0 }]);

  expect(await set('make_private')).toMatchObject({ is_public: false });
  // Path and status are compared as a pair, so that a failure names the path. Both forms of the
  // short link must close along with the page.
  for (const path of [`${page}.json`, `${code}.json`, code])
    expect([path, (await stranger.call('GET', path)).status]).toEqual([path, 404]);
  // The tokens are the ones from before. The two views are the stranger's reading and the followed
  // short link; neither copying nor the refused requests added one.
  expect(await set('make_public')).toMatchObject({ ...links, likes_count: 1, views_count: 2 });
  // Saved copies of it stay good.
  expect((await owner.get(own)).updated_at).toBe(planned.updated_at);
});

test('a copy knows who travels, from where and what they like only if the trip was one’s own', async () => {
  const [owner, stranger] = [openPhone(server.origin), openPhone(server.origin)];
  const { user } = await owner.signInWithGoogle('Ada');
  const { user: dan } = await stranger.signInWithGoogle('Dan');
  const { user_trip_preference: planned } = await owner.plan(
    '2 days in Berlin by car with a child of 6, cheap and relaxed',
  );
  const list = `/users/${user.id}/user_trip_preferences`;
  const tags = ['road_trip', 'budget', 'relaxed_pace'];
  const known = { children_ages: [6], arrival_from: 'London', focus_tags: tags };
  await owner.call('PATCH', `${list}/${planned.id}`, { user_trip_preference: known });
  const { body: links } = await owner.call('PATCH', `${list}/${planned.id}/make_public`, {});

  // Two ways to copy the same trip: the owner's by the trip's id, the stranger's by the share
  // token. The first keeps all known facts.
  const { id: own } = await owner.post(`${list}/${planned.id}/clone`);
  expect(await owner.get(`${list}/${own}`)).toMatchObject(known);
  const { id: theirs } = await stranger.post(`/public_trips/${links.share_token}/clone`);
  const copy = await stranger.get(`/users/${dan.id}/user_trip_preferences/${theirs}`);
  for (const fact of ['children_ages', 'arrival_from']) expect(copy).not.toHaveProperty(fact);
  // The stranger's copy falls back to one adult without children. Of the three tags, 'road_trip'
  // stays, while 'budget' and 'relaxed_pace' go.
  expect(copy).toMatchObject({ no_of_adults: 1, no_of_kids: 0, focus_tags: ['road_trip'] });
});
