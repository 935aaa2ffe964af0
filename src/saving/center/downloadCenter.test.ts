/*
 * Takes one phone through kills, a lost network, changes made elsewhere and a change of account,
 * and checks the trip rows and stored copies after each step. The server is a real test server,
 * while the phone can be killed and started again. The story is one long test, because each step
 * builds on the copies left by the step before. `ways` is the switch that lets a download end or
 * holds it near its end.
 */
import { mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';
import type { User } from '@/records/user';

import { openPhone, startTestServer } from '../../../server/testing/phone';
import type { DownloadCenterItem } from './downloadCenter.types';

const NEVER = new Promise<void>(() => undefined);
/** Downloads end when these are there. */
let ways = Promise.resolve();

function loadApp() {
  const load = jest.requireActual;
  const { session } = load<typeof import('@/core/session/session')>('@/core/session/session');
  load<typeof import('../start')>('../start').startSaving();
  // They come last, after the copy was written.
  const directions = {
    isCached: async () => false,
    // Reads `ways` at the time of the call, so a test can change it without loading the app again.
    fetchAndCache: () => ways,
    findEvictableKeys: async () => [],
  };
  const { tripParts } = load<typeof import('../download/tripParts')>('../download/tripParts');
  // Map packs and streets are taken out and the directions replaced, so the end of a download
  // depends on `ways` alone.
  Object.assign(tripParts, { mapPacks: undefined, streets: undefined, directions });
  return {
    session,
    ...load<typeof import('./downloadCenter')>('./downloadCenter'),
    ...load<typeof import('../ready/tripReadiness')>('../ready/tripReadiness'),
    ...load<typeof import('@/trips/copies/tripCache')>('@/trips/copies/tripCache'),
  };
}

test('the list tells the truth about each trip, whatever happens to phone, trip and traveler', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const server = await startTestServer();
  const backend = openPhone(server.origin);
  const sample = async (name: string) =>
    (await backend.post('/dev/sample', { name })) as { token: string; user: User };
  const [maya, layla] = [await sample('maya'), await sample('layla')];
  // A second phone of the same traveler, for changes this one learns of only when it looks again.
  const elsewhere = openPhone(server.origin, maya.token);
  const phone = mortalPhone(server.origin, { kv, secrets, files }, loadApp);
  let app = phone.start();

  // The user is read at each call, so after a change of account this asks about the new one.
  const look = () => {
    const userId = app.session.store.getState().user?.id;
    return phone.until(app.refreshReadiness({ userId, force: true }));
  };
  // Replaces `app` with a fresh one. The helpers below read that variable when called, so they
  // then speak of the new app and not of the killed one.
  async function begin(): Promise<void> {
    app = phone.start();
    await phone.until(app.session.start());
    await look();
    await phone.until(app.initDownloadCenter());
  }
  const trips = () => app.getDownloadCenterSnapshot().items.filter(({ kind }) => kind === 'trip');
  const told = () => trips().map(({ name, status }) => `${name}: ${status}`);
  const named = (name: string) => trips().find((item) => item.name.includes(name))!;
  const copies = async () => (await app.tripCache.getAllCachedTripIds()).map(({ id }) => id);

  /** Kills the app when nearly everything of the trip has arrived. */
  async function killUnder(trip: DownloadCenterItem): Promise<void> {
    // Must be set before the save begins, or the download could run through to its end. It is
    // released only after the restart, so later downloads can finish.
    ways = NEVER;
    void app.saveTrip(trip);
    while (named(trip.name).stage !== 'map') await phone.rest(1);
    await begin();
    ways = Promise.resolve();
  }

  try {
    await phone.until(app.session.start());
    await phone.until(app.session.signIn(maya.token, maya.user));
    await begin();
    expect(told()).toEqual(['4 days in Lisbon: missing', '3 days in Rome: missing']);
    const [lisbon, rome] = trips();
    const lisbonPath = `/users/${maya.user.id}/user_trip_preferences/${lisbon.tripId}`;

    // One downloads, the other waits, and the app is killed.
    const killed = killUnder(rome);
    // `killUnder` runs up to its first wait at once, so Rome is already being saved when Lisbon is
    // asked for. Lisbon therefore queues, though both are told as running.
    void app.saveTrip(lisbon);
    expect(told()).toEqual(['4 days in Lisbon: running', '3 days in Rome: running']);
    expect([named('Lisbon').queued, named('Rome').queued]).toEqual([true, undefined]);
    await killed;
    expect(told()).toEqual(['4 days in Lisbon: stopped', '3 days in Rome: stopped']);
    // What a killed app leaves behind is found again at the next start, with its progress.
    expect(named('Rome')).toMatchObject({ interrupted: true, progress: 70, daysUntil: 7 });
    expect(app.getDownloadCenterSnapshot()).toMatchObject({ attentionCount: 2, resumableCount: 2 });

    await phone.until(app.cancelItem(named('Rome')));
    await phone.until(app.resumeItem(named('Lisbon'))!);
    await phone.rest(5);
    // Cancelled, Rome is offered anew. Lisbon is saved, so it leaves the list and its copy is
    // there.
    expect([told(), await copies()]).toEqual([['3 days in Rome: missing'], [lisbon.tripId]]);

    // The trip changes on another phone, and the update does not come through.
    await elsewhere.call('PATCH', lisbonPath, { user_trip_preference: { name: 'Lisboa' } });
    await look();
    expect(told()).toEqual(['Lisboa: stale', '3 days in Rome: missing']);
    phone.connect(false);
    await phone.until(app.saveTrip(named('Lisboa'))!);
    expect(named('Lisboa')).toMatchObject({ status: 'stopped', errorKind: 'network' });
    await phone.until(app.cancelItem(named('Lisboa')));
    // Giving up a failed update keeps the older copy, so the trip is stale again and not missing.
    expect([told()[0], await copies()]).toEqual(['Lisboa: stale', [lisbon.tripId]]);
    phone.connect(true);

    await killUnder(named('Lisboa'));
    expect(named('Lisboa')).toMatchObject({ status: 'stopped', interrupted: true });
    await phone.until(app.cancelItem(named('Lisboa')));
    // This time the new copy was already written when the app was killed. Cancelling what remained
    // leaves it in place, and it is up to date, so the trip is off the list.
    expect([told(), await copies()]).toEqual([['3 days in Rome: missing'], [lisbon.tripId]]);

    await elsewhere.call('DELETE', lisbonPath);
    await look();
    await phone.rest(5);
    // A trip deleted elsewhere loses both its row and its copy here.
    expect([told(), await copies()]).toEqual([['3 days in Rome: missing'], []]);

    // Another account signs in while a trip is being saved.
    ways = NEVER;
    // `rome` was taken from the list long ago, but the save needs only the trip it names. It hangs
    // at the directions, so the account changes in the middle of it.
    void app.saveTrip(rome);
    while (named('Rome').stage !== 'map') await phone.rest(1);
    await phone.until(app.session.signIn(layla.token, layla.user));
    await look();
    await phone.rest(5);
    // Only the new traveler's trip is listed, and the save that was under way has left no copy
    // behind.
    expect([told(), await copies()]).toEqual([['3 أيام في إسطنبول: missing'], []]);
  } finally {
    await phone.end();
    await server.close();
  }
});
