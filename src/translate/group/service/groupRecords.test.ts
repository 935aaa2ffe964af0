/*
 * Exercises the stored records of groups: the tests write through the save functions, or put raw
 * text straight into the secret and key-value stores, and then read back through the loaders. The
 * recent groups are compared by port, since the fixture gives them one address and one secret.
 * Console errors are silenced because failing or damaged records are logged rather than thrown.
 */
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';
import type { JoinPayload } from '../protocol/joinPayload';
import * as records from './groupRecords';

const group = (port: number, more: Partial<JoinPayload> = {}): JoinPayload => ({
  v: 1,
  ip: '10.0.0.7',
  port,
  secret: 'ABCD2345',
  hostLanguage: 'en',
  ...more,
});
const ports = async () => (await records.loadRecentGroups()).map(({ payload }) => payload.port);

beforeEach(() => jest.spyOn(console, 'error').mockImplementation());
afterEach(() => jest.restoreAllMocks());

test('the last five groups are kept, whatever happens at the same time', async () => {
  // Saves run in call order. After 6 the list is 6, 5, 4, 3, 2 and group 1 has dropped out; saving
  // 3 again moves it to the front instead of adding a second entry.
  await Promise.all([1, 2, 3, 4, 5, 6, 3].map((port) => records.saveRecentGroup(group(port))));
  expect(await ports()).toEqual([3, 6, 5, 4, 2]);
  await Promise.all([6, 4].map((port) => records.removeRecentGroup(group(port))));
  expect(await ports()).toEqual([3, 5, 2]);
  // The phone's key store fails for a moment: nothing is written over what it holds.
  jest.spyOn(secrets, 'get').mockRejectedValueOnce(new Error('busy'));
  await records.saveRecentGroup(group(7));
  expect(await ports()).toEqual([3, 5, 2]);
  // Whoever leaves a group and joins it again at once is known by its record.
  void records.saveRecentGroup(group(8));
  expect(await ports()).toEqual([8, 3, 5, 2]);
});

test('what was damaged or written by others is left out', async () => {
  const name = 'group_translate_recent_groups';
  // One whole record and three that fail the shape check: another version, a port that is text,
  // and a payload that is null.
  const kept = [group(1), { ...group(2), v: 2 }, { ...group(3), port: '3' }, null];
  await secrets.set(name, JSON.stringify(kept.map((payload) => ({ payload, joinedAt: 1 }))));
  expect(await ports()).toEqual([1]);
  await secrets.set(name, '[{');
  expect(await ports()).toEqual([]);
  // A list that can't be parsed counts as empty, so the next save replaces it. When the store
  // fails to answer, the save is given up instead.
  await records.saveRecentGroup(group(4));
  expect(await ports()).toEqual([4]);
  await kv.set('group_translate_traveler_language', '"tlh"');
  expect(await records.loadTravelerLanguage()).toBeNull();
});

test('names and passwords are cut to what a group takes, and blanks are none', async () => {
  await records.saveNickname(` ${'M'.repeat(40)} `);
  expect(await records.loadNickname()).toBe('M'.repeat(30));
  await records.saveNickname('  ');
  expect(await records.loadNickname()).toBeNull();
  await records.saveHotspotCredentials({ ssid: ' Guide ', password: 'p'.repeat(70) });
  expect(await records.loadHotspotCredentials()).toEqual({
    ssid: 'Guide',
    password: 'p'.repeat(63),
  });
  await records.saveHotspotCredentials({ ssid: ' ' });
  expect(await records.loadHotspotCredentials()).toBeNull();
});

test('a group can be hosted again also when the app no longer offers its language', async () => {
  // The stored record keeps 'tlh'; loading puts 'en' in its place.
  await records.saveLastHostedGroup({ port: 47_365, secret: 'ABCD2345', hostLanguage: 'tlh' });
  expect(await records.loadLastHostedGroup()).toMatchObject({ port: 47_365, hostLanguage: 'en' });
  await records.forgetGroups();
  expect(await records.loadLastHostedGroup()).toBeNull();
});
