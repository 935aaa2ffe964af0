import type { DestinationComment } from '../../src/records/opinion';
import type { DayItinerary } from '../../src/records/trip';
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0.05 });
});
afterAll(() => server.close());

const PLACE = '/destinations/16001';
/** Nobody has said a word about it yet. */
const QUIET = '/destinations/16013';

async function traveller(name: string) {
  const phone = openPhone(server.origin);
  await phone.signInWithGoogle(name);
  return phone;
}

test('a vote counts once for each traveller, and is known to its owner alone', async () => {
  const [ana, ben] = [await traveller('Ana'), await traveller('Ben')];
  const votes = async (phone: typeof ana) =>
    (await phone.get('/destinations/bulk_votes?ids=16001,16013')).votes['16001'];
  const { up_votes_count: up, down_votes_count: down } = await votes(ana);
  const send = (vote_type: string) =>
    ana.post(`${PLACE}/votes`, { destination_vote: { vote_type } });
  await send('up');
  expect(await send('up')).toEqual({
    success: true,
    up_votes_count: up + 1,
    down_votes_count: down,
  });
  expect(await send('down')).toMatchObject({ up_votes_count: up, down_votes_count: down + 1 });
  expect((await votes(ana)).current_user_vote).toEqual({ vote_type: 'down' });
  expect((await votes(ben)).current_user_vote).toBeNull();
  const { body } = await ana.call('DELETE', `${PLACE}/votes/0`);
  expect(body).toEqual({ success: true, up_votes_count: up, down_votes_count: down });

  const guest = openPhone(server.origin);
  await guest.beGuest();
  const refused = await guest.call('POST', `${PLACE}/votes`, {
    destination_vote: { vote_type: 'up' },
  });
  expect(refused).toMatchObject({ status: 403, body: { requires_account: true } });
});

test('only its author changes a comment, and a deleted one stays while it is answered', async () => {
  const [ana, ben] = [await traveller('Ana'), await traveller('Ben')];
  const thread = async (): Promise<DestinationComment[]> =>
    (await ben.get(`${QUIET}/comments`)).comments;
  const say = (phone: typeof ana, body: string, parent_id?: number) =>
    phone.call('POST', `${QUIET}/comments`, { destination_comment: { body, parent_id } });
  const count = async () =>
    (await ben.get('/destinations/bulk_comment_counts?ids=16013')).comment_counts['16013'];

  expect((await say(ana, '  ')).status).toBe(422);
  await say(ana, 'Come early');
  const [first] = await thread();
  await say(ben, 'How early?', first.id);
  const path = `${QUIET}/comments/${first.id}`;
  const change = { destination_comment: { body: 'Never come' } };
  expect((await ben.call('PATCH', path, change)).status).toBe(403);
  expect((await ben.call('DELETE', path)).status).toBe(403);
  expect((await ana.call('DELETE', path.replace('16013', '16001'))).status).toBe(404);
  expect(await count()).toBe(2);

  await ana.call('DELETE', path);
  const [deleted] = await thread();
  expect(deleted).toMatchObject({ deleted: true, body: '', user_name: '' });
  expect(deleted.replies).toMatchObject([{ body: 'How early?', user_name: 'Ben' }]);
  expect(await count()).toBe(1);
  await ben.call('DELETE', `${QUIET}/comments/${deleted.replies![0].id}`);
  expect(await thread()).toEqual([]);
});

test('a stop is recommended by whoever owns the day, and its note stays when none is sent', async () => {
  const [ana, ben] = [await traveller('Ana'), await traveller('Ben')];
  const { user_trip_preference: trip } = await ana.plan('1 day in Lisbon');
  const [day] = trip.day_itineraries as DayItinerary[];
  const row = day.destinations![0].trip_day_destination_id;
  const path = `/user_day_itineraries/${day.id}/destinations/${row}/recommendation`;
  const send = (phone: typeof ana, creator_recommended: boolean, creator_note?: string) =>
    phone.call('PATCH', path, { creator_recommended, creator_note });
  expect((await send(ben, true, 'Mine')).status).toBe(404);
  await send(ana, true, 'Go at dusk');
  const { body } = await send(ana, false);
  expect(body).toEqual({ creator_recommended: false, creator_note: 'Go at dusk' });
});
