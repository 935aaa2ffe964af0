/*
 * Plays scripted backend answers to the map and portrait studios and checks what they then show.
 * The tests follow an order from the press to the finished picture, then refusals, a spent quota,
 * late lists, a change of user and a lost network. Replies under one request are listed in the
 * order they are used, so each load, including the one inside paint, uses up one.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';

import { paintedAvatars } from './paintedAvatars';
import { paintedMaps } from './paintedMaps';
import { isAnyBusy, isBusyIn } from './studio';

const MAPS = '/api/mobile/users/1/user_trip_preferences/7/styled_maps';
const [LIST, PAINT] = [`GET ${MAPS}`, `POST ${MAPS}`];
const quota = (remaining: number) => ({
  quota_info: { monthly_limit: 10, remaining, quota_exceeded: remaining === 0 },
});
const list = (status?: string, remaining = 5) =>
  [
    200,
    { styled_maps: status ? [{ id: 1, style: 'formal', status }] : [], ...quota(remaining) },
  ] as const;

const maps = () => paintedMaps({ kind: 'utp', id: 7 });

// Going through null makes each test start with a change of user, even when the one before it also
// ended with user 1.
beforeEach(() => {
  session.store.setState({ user: null });
  session.store.setState({ user: { id: 1 } });
  jest.spyOn(console, 'warn').mockImplementation();
});

test('a second press sends nothing until the first painting has been seen', async () => {
  const backend = scriptBackend({
    [PAINT]: [202, {}],
    [LIST]: [list(), list('processing'), list('completed')],
  });
  const studio = maps();
  // The first call marks the style as 'sending' before it awaits anything, so the second finds it
  // busy.
  const [first, second] = await Promise.all([
    studio.paint('formal', {}),
    studio.paint('formal', {}),
  ]);
  expect([first.outcome, second.outcome]).toEqual(['accepted', 'ignored']);
  // The backend has taken the order, but the list doesn't show it yet.
  expect((await studio.paint('formal', {})).outcome).toBe('ignored');
  // The load inside paint used the empty list while the mark was still 'sending', which keeps it.
  // This one finds it 'accepted', drops it, and the 'processing' image keeps the style busy.
  await studio.load();
  expect(isBusyIn(studio.store.getState(), 'formal')).toBe(true);
  expect(isBusyIn(studio.store.getState(), 'vintage')).toBe(false);
  await studio.load();
  expect(isAnyBusy(studio.store.getState())).toBe(false);
  expect(backend.names().filter((name) => name === PAINT)).toHaveLength(1);
});

test('an order whose answer was lost shows as what the backend made of it', async () => {
  // A lost answer has no status, so paint reads the list and takes the pending image as proof that
  // the order arrived.
  scriptBackend({ [PAINT]: ['lost'], [LIST]: [list('pending')] });
  const studio = maps();
  expect((await studio.paint('formal', {})).outcome).toBe('accepted');
  expect((await studio.paint('formal', {})).outcome).toBe('ignored');
});

// The rows reach their outcome by status 429, by the word "limit", by the requires_upgrade mark,
// by the word "requires", and by none of these. The limit of 10 comes from the list that paint
// reads after the refusal.
test.each([
  [429, {}, { outcome: 'quota', limit: 10 }],
  [403, { error: 'The monthly limit is reached' }, { outcome: 'quota', limit: 10 }],
  [403, { error: 'Non', requires_upgrade: true }, { outcome: 'tier' }],
  [403, { error: 'This requires more' }, { outcome: 'tier' }],
  [422, { error: 'Nothing to paint' }, { outcome: 'failed' }],
])('a refusal with %i and %j', async (status, body, outcome) => {
  scriptBackend({ [PAINT]: [status, body], [LIST]: list() });
  const studio = maps();
  expect(await studio.paint('formal', {})).toMatchObject(outcome);
  expect(isAnyBusy(studio.store.getState())).toBe(false);
});

// The quota has to be loaded first: a studio that has heard none would send the order.
test('with nothing left of the month, nothing is sent', async () => {
  const backend = scriptBackend({ [LIST]: list('completed', 0) });
  const studio = maps();
  await studio.load();
  expect(await studio.paint('vintage', {})).toEqual({ outcome: 'quota', limit: 10 });
  expect(backend.names()).toEqual([LIST]);
});

test('a slow list never takes the place of a newer one', async () => {
  let answer = (_reply: ReturnType<typeof list>) => {};
  const slow = new Promise<ReturnType<typeof list>>((resolve) => (answer = resolve));
  scriptBackend({ [LIST]: [slow, list('completed')] });
  const studio = maps();
  const first = studio.load();
  await studio.load();
  // The slow load is number 1 and the list already shown is number 2, so this answer is dropped.
  answer(list('processing'));
  await first;
  expect(studio.store.getState().images[0].status).toBe('completed');
});

test('the next traveller on this phone sees nobody else’s pictures', async () => {
  scriptBackend({ [LIST]: list('completed') });
  await maps().load();
  session.store.setState({ user: { id: 2 } });
  expect(maps().store.getState().images).toEqual([]);
});

// paintedAvatars throws when success isn't true. "Non" matches no word that is looked for, so the
// mark alone makes this 'tier'.
test('a portrait that is refused in an answer that succeeded is refused', async () => {
  const avatars = '/api/mobile/auth/styled_avatars';
  scriptBackend({
    [`POST ${avatars}`]: [200, { success: false, error: 'Non', requires_upgrade: true }],
    [`GET ${avatars}`]: [200, {}],
  });
  const { outcome } = await paintedAvatars().paint('anime', { regenerate: false });
  expect(outcome).toBe('tier');
});

test('without a network, there are the portraits that the account had last', async () => {
  const anime = { id: 1, style: 'anime', status: 'completed', is_primary: false } as const;
  // The user must be set before the studio is opened, since opening copies the portraits from the
  // session. The failed load then leaves them in place.
  session.store.setState({ user: { id: 3, styled_avatars: [anime] } });
  scriptBackend({ 'GET /api/mobile/auth/styled_avatars': ['lost'] });
  await paintedAvatars().load();
  expect(paintedAvatars().store.getState().images).toEqual([anime]);
});
