import { mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';

import { layAnnsThings, thingsOn } from './annsPhone.testkit';

const storage = { kv, secrets, files, folder };
const never = new Promise<never>(() => undefined);
/** Storage takes so many changes more. With the next one the app dies. */
let changesLeft = Infinity;

function countChanges<T extends object>(store: T): T {
  const counted = Object.entries(store).map(([name, call]) => [
    name,
    !/^(set|remove|write|move|copy)/.test(name)
      ? call
      : (...given: unknown[]) => (changesLeft-- > 0 ? call(...given) : never),
  ]);
  return Object.fromEntries(counted) as T;
}

const phone = mortalPhone(
  'http://nowhere.example',
  { kv: countChanges(kv), secrets: countChanges(secrets), files: countChanges(files) },
  () => {
    const load = jest.requireActual;
    load<typeof import('./startRooms')>('./startRooms').startRooms();
    return load<typeof import('@/core/session/session')>('@/core/session/session').session;
  },
);
afterAll(() => phone.end());

test('an app that dies at any step of a sign-out leaves nothing of the account', async () => {
  for (const say of ['warn', 'log', 'error'] as const)
    jest.spyOn(console, say).mockImplementation();
  phone.connect(false);
  const found: object[] = [];
  for (let step = 0, isOver = false; !isOver; step++) {
    await kv.removeMany(await kv.keys());
    await layAnnsThings(storage);
    const before = await thingsOn(storage);
    let session = phone.start();
    await phone.until(session.start());
    await phone.rest(20);
    changesLeft = step;
    const end = session.signOut().then(() => true);
    isOver = (await phone.until(end, 300)) !== null;
    changesLeft = Infinity;

    session = phone.start();
    await phone.until(session.start());
    const after = await thingsOn(storage);
    const isHers = ({ name, owner }: (typeof after)[number]) =>
      name === 'offline_data_owner' || !['phone', 'marked'].includes(owner);
    const queues = after.filter(({ name }) => /^@(custom|day_map).*_queue$/.test(name));
    const waiting = (await kv.getMany(queues.map(({ name }) => name))).join();
    // Before it was noted that she leaves, she is still there with all that is hers.
    const isThere = !!session.store.getState().user;
    const kept = isThere ? before.filter(isHers) : [];
    if (isThere && step > 0) found.push({ step, isThere });
    if (after.filter(isHers).length !== kept.length)
      found.push({ step, left: after.filter(isHers) });
    if (/"userId":1\b/.test(waiting) !== isThere) found.push({ step, waiting });
  }
  expect(found).toEqual([]);
});
