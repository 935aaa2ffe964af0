import { mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import type * as Sessions from '@/core/session/session';
import { folder } from '@/core/tools/folder';
import type * as Stored from '@/core/tools/stored';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';
import type { User } from '@/records/user';

import { ann, layAnnsThings } from './annsPhone.testkit';

const ben: User = { id: 2 };
const cleo: User = { id: 3 };
const guest: User = { id: 7, anonymous: true };

const NOTHING = /^$/;
/** Which changes of values a full phone refuses. */
let refused = NOTHING;

const limited = Object.fromEntries(
  Object.entries(kv).map(([name, call]) => [
    name,
    async (...given: unknown[]) => {
      if (refused.test(name)) throw new Error('disk is full');
      return (call as (...given: unknown[]) => unknown)(...given);
    },
  ]),
);

const phone = mortalPhone('http://nowhere.example', { kv: limited, secrets, files }, () => {
  const load = jest.requireActual;
  load<typeof import('./startRooms')>('./startRooms').startRooms();
  const { session } = load<typeof Sessions>('@/core/session/session');
  const { storedValue, storedFamily } = load<typeof Stored>('@/core/tools/stored');
  const asText = (value: unknown) => value as string;
  return {
    session,
    user: () => session.store.getState().user?.id,
    nickname: storedValue({ key: 'group_translate_nickname', read: asText }),
    posters: storedFamily({ key: 'poster_texts:', read: asText }),
  };
});
afterAll(() => phone.end());

async function start() {
  const app = phone.start();
  await phone.until(app.session.start());
  await phone.rest(20);
  return app;
}

beforeEach(async () => {
  for (const say of ['warn', 'log', 'error'] as const)
    jest.spyOn(console, say).mockImplementation();
  phone.connect(false);
  refused = NOTHING;
  await kv.removeMany(await kv.keys());
  await layAnnsThings({ kv, secrets, files, folder });
});

const cases = ['set', 'set|remove'].flatMap((full) =>
  ['she has left', 'the next start', 'the next one is there', 'their next start'].flatMap((until) =>
    ['Ann', 'Ben', 'a guest', 'nobody'].map((who) => ({ full, until, who })),
  ),
);
const people: Record<string, User> = { Ann: ann, Ben: ben, 'a guest': guest };

test.each(cases)(
  'Ann signs out on a phone that takes no “$full” until $until, and $who goes on',
  async ({ full, until, who }) => {
    const next = people[who] as User | undefined;
    let app = await start();
    refused = new RegExp(`^(${full})`);
    await phone.until(app.session.signOut());
    if (until === 'the next start') app = await start();
    if (['she has left', 'the next start'].includes(until)) refused = NOTHING;
    const seen = async () => [await app.nickname.get(), await app.posters.get('501')];
    expect(await seen()).toEqual([null, null]);
    if (next) await phone.until(app.session.signIn('a new token', next));
    if (until === 'their next start') app = await start();
    // What can't be removed is Ann's own.
    if (next !== ann) expect(await seen()).toEqual([null, null]);

    refused = NOTHING;
    await phone.until(app.nickname.set('new'));
    await phone.until(app.posters.set('601', 'new'));
    for (const isLater of [false, true]) {
      if (isLater) app = await start();
      expect(app.session.store.getState().user?.id).toBe(next?.id);
      expect([await app.nickname.get(), await app.posters.get('601')]).toEqual(['new', 'new']);
      if (next !== ann) expect(await app.posters.get('501')).toBeNull();
    }
    // What a guest has begun goes on in the account.
    await phone.until(app.session.signIn('another token', cleo));
    expect(await app.nickname.get()).toBe(next && !next.anonymous ? null : 'new');
  },
);
