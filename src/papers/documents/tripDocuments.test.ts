import { dice, mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';
import type { TripDocument } from '@/records/tripDocument';
import type { User } from '@/records/user';

import { openPhone, startTestServer } from '../../../server/testing/phone';

/** `FROM=149 STORMS=1` plays one of them again. */
const FIRST = Number(process.env.FROM ?? 1);
const STORMS = Number(process.env.STORMS ?? 5);
const STEPS = 40;

function loadApp() {
  const load = jest.requireActual;
  return {
    ...load<typeof import('@/core/session/session')>('@/core/session/session'),
    ...load<typeof import('./tripDocuments')>('./tripDocuments'),
    ...load<typeof import('./keptDocuments')>('./keptDocuments'),
    ...load<typeof import('./localDocument')>('./localDocument'),
  };
}

let end = async () => {};
afterEach(() => end());

/** Maya’s phone, her tablet and a trip of hers. */
async function begin() {
  jest.spyOn(console, 'warn').mockImplementation();
  const server = await startTestServer();
  const anybody = openPhone(server.origin);
  const { token, user } = (await anybody.post('/dev/sample', { name: 'maya' })) as {
    token: string;
    user: User;
  };
  const tablet = openPhone(server.origin, token);
  const { trips } = await tablet.get(`/users/${user.id}/user_trip_preferences`);
  const of = { userId: user.id, tripId: trips[0].id as number };
  const address = `/users/${user.id}/user_trip_preferences/${of.tripId}/trip_documents`;

  const phone = mortalPhone(server.origin, { kv, secrets, files }, loadApp);
  end = async () => {
    await phone.end();
    await kv.removeMany(await kv.keys());
    await server.close();
  };
  const start = async () => {
    const app = phone.start();
    await phone.until(app.session.start());
    return app;
  };
  const app = await start();
  await phone.until(app.session.signIn(token, user));

  const misbehave = (rule: object) =>
    anybody.post('/dev/misbehave', { match: '^.*/trip_documents', times: 1, ...rule });
  let papers = 0;
  /** Chosen by her a moment ago. Its name is all that stands in it. */
  async function paper() {
    const name = `paper ${++papers}.txt`;
    const uri = `${files.cache}chosen${papers}`;
    await files.write(uri, name);
    return { uri, name, type: 'text/plain' };
  }
  return { app, start, phone, tablet, anybody, of, address, misbehave, paper };
}

test.each(Array.from({ length: STORMS }, (_, i) => FIRST + i))(
  'whatever happens, the papers on the phone are those of the list, and whole: storm %i',
  async (seed) => {
    const roll = dice(seed);
    const pick = <T>(all: readonly T[]): T => all[Math.floor(roll() * all.length)];
    const maya = await begin();
    const { start, phone, tablet, anybody, of, address, misbehave, paper } = maya;
    let { app } = maya;
    let listed: TripDocument[] = [];
    const list = async () => (listed = await app.tripDocuments.list(of));
    const deeds: Record<string, () => Promise<unknown>> = {
      upload: async () => app.tripDocuments.upload(of, await paper(), 'other'),
      list,
      prefetch: async () => app.prefetchDocuments(of, await list()),
      open: async () => listed.length && app.ensureLocalDocument(of, pick(listed)),
      rename: async () => listed.length && app.tripDocuments.rename(of, pick(listed).id, 'New'),
      remove: async () => listed.length && app.tripDocuments.remove(of, pick(listed).id),
      removeElsewhere: async () =>
        listed.length && tablet.call('DELETE', `${address}/${pick(listed).id}`),
      loseAnswer: () => misbehave({ loseAnswer: true }),
      fail: () => misbehave({ status: 503 }),
      breakDownload: () => misbehave({ match: '^.*/download', breakAfter: 5 }),
      connect: async () => phone.connect(roll() < 0.7),
    };
    const story = [`seed ${seed}`];
    for (let step = 0; step < STEPS; step++) {
      const names = Array.from({ length: 1 + Math.floor(roll() * 3) }, () =>
        pick([...Object.keys(deeds), 'upload', 'prefetch']),
      );
      const killAfter = roll() < 0.25 ? Math.floor(roll() * 60) : Infinity;
      story.push(`${names.join(' + ')}${killAfter < Infinity ? ` killed after ${killAfter}` : ''}`);
      const work = Promise.allSettled(names.map((name) => deeds[name]()));
      if ((await phone.until(work, killAfter)) === null) app = await start();
    }

    phone.connect(true);
    await anybody.call('DELETE', '/dev/misbehave');
    await list();
    await app.prefetchDocuments(of, listed);
    const folder = `${files.documents}trip-documents`;
    const found = await files.list(`${folder}/${of.tripId}`).catch(() => []);
    const read = await Promise.all(
      found.map(async (name) => [name, await files.readText(`${folder}/${of.tripId}/${name}`)]),
    );
    const due = listed.map(({ id, filename }) => [`${id}-${filename.replace(' ', '_')}`, filename]);
    expect({ story, read: read.sort() }).toEqual({ story, read: due.sort() });
    const offline = await app.keptDocuments.list(of.tripId);
    expect(offline).toEqual([...listed].sort((a, b) => (a.created_at < b.created_at ? 1 : -1)));

    // On their way when the traveller signs out.
    for (const { id } of listed) await app.keptDocuments.remove(of.tripId, id);
    app = await start();
    await misbehave({ match: '^.*/download', bytesPerSecond: 50 });
    const late = app.prefetchDocuments(of, listed);
    await phone.rest(Math.floor(roll() * 20));
    await Promise.allSettled([app.session.signOut(), late]);
    expect((await files.info(folder)).size).toBe(0);
    expect((await kv.keys()).filter((key) => key.startsWith('trip_documents'))).toEqual([]);
  },
);

test('a list that was on its way before an upload takes nothing away', async () => {
  const { app, of, paper } = await begin();
  const upload = async () => app.tripDocuments.upload(of, await paper(), 'passport');
  await upload();
  const send = globalThis.fetch;
  let hand = () => {};
  const isAnswered = new Promise<void>((answered) => {
    globalThis.fetch = async (address, init) => {
      const answer = await send(address, init);
      globalThis.fetch = send;
      answered();
      await new Promise<void>((done) => (hand = done));
      return answer;
    };
  });
  const list = app.tripDocuments.list(of);
  await isAnswered;
  const { document } = await upload();
  hand();
  expect((await list).map(({ id }) => id)).toContain(document!.id);
  expect(await app.keptDocuments.uri(of.tripId, document!.id)).not.toBeNull();
});
