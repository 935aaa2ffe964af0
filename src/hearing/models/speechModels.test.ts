/*
 * Tests the speech models against a local server, through pauses, cancellations, damaged downloads
 * and restarts. A restart is simulated: the old run's timers are cancelled, its transfers paused
 * and its pending file work left without an answer, then the modules are loaded afresh over the
 * same files and storage. Each run therefore gets its own wrappers around files and clock, tied to
 * the life that was current when they were made. The last test mixes all of this at random and
 * checks after each step that no finished model was lost.
 */
import { dice } from '@/core/outbox/mortalPhone.testkit';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import type { Download, DownloadRequest } from '@/platform/files/files.types';
import { kv } from '@/platform/storage/kv';

import type { Misbehaviour } from '../../../server/dev/misbehaviour';
import { hostedModels } from '../../../server/models/hostedModels';
import { openPhone, startTestServer } from '../../../server/testing/phone';
import type { SpeechModelId } from './speechModelFiles';

type SpeechModels = (typeof import('./speechModels'))['speechModels'];

const FOLDER = `${files.documents}asr_models`;
const IDS: SpeechModelId[] = ['sense-voice', 'whisper-small', 'whisper-small-sw', 'omnilingual'];
const rest = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));
/**
 * Code that awaits this simply stops there, as it would in a process that was killed: neither its
 * next line nor its catch runs.
 */
const never = new Promise<never>(() => undefined);

let server: Awaited<ReturnType<typeof startTestServer>>;
beforeAll(async () => (server = await startTestServer()));
afterAll(() => server.close());

const newLife = () => ({
  over: false,
  transfers: new Set<Download>(),
  timers: [] as (() => void)[],
});
let life = newLife();

/** The phone's files as one run of the app has them: nothing of it goes on after its end. */
function filesOfThisLife(): typeof files {
  // Kept here because the variable outside is replaced at the next start, while old code must go
  // on seeing its own, ended life.
  const mine = life;
  const ended = async <T>(work: Promise<T>): Promise<T> => {
    // The end is checked after the work as well, since the app may be killed while it runs.
    // Failures are held back too, or the dead run would still handle the error.
    const answer = await work.catch((error: unknown) => {
      if (mine.over) return never;
      throw error;
    });
    return mine.over ? never : answer;
  };
  return {
    ...files,
    info: (path) => ended(files.info(path)),
    // Once the life is over, moves and removals don't even begin: they would change files that now
    // belong to the next run. For info it is enough to hold back the answer.
    move: (from, to) => (mine.over ? never : ended(files.move(from, to))),
    remove: (path) => (mine.over ? never : ended(files.remove(path))),
    download(request: DownloadRequest) {
      // This also checks a rule of the queue in every test: one run never has two transfers at
      // once.
      expect(mine.transfers.size).toBe(0);
      const transfer = files.download(request);
      mine.transfers.add(transfer);
      const forget = () => void mine.transfers.delete(transfer);
      // Passing forget for both outcomes takes failed transfers off the list too, and keeps this
      // side branch from raising an unhandled rejection.
      transfer.done.then(forget, forget);
      return { done: ended(transfer.done), pause: () => ended(transfer.pause()) };
    },
  };
}

function clockOfThisLife(): typeof clock {
  const { timers } = life;
  // The comma expression stores the cancel function for killApp and still returns it to the
  // caller.
  const kept = (cancel: () => void) => (timers.push(cancel), cancel);
  return {
    ...clock,
    after: (ms, run) => kept(clock.after(ms, run)),
    every: (ms, run) => kept(clock.every(ms, run)),
  };
}

async function killApp(): Promise<void> {
  // The flag comes first, so that whatever the paused transfers set off already finds its life
  // over. The set holds the bare transfers: the wrapped pause would never answer now, and this
  // function would hang.
  life.over = true;
  life.timers.forEach((cancel) => cancel());
  for (const transfer of life.transfers) await transfer.pause().catch(() => undefined);
}

async function startApp(): Promise<SpeechModels> {
  await killApp();
  // The new life must be in place before the modules are required, because the wrappers take hold
  // of the current one when they are made.
  life = newLife();
  jest.resetModules();
  jest.doMock('@/platform/files/files', () => ({ files: filesOfThisLife() }));
  jest.doMock('@/platform/storage/kv', () => ({ kv }));
  jest.doMock('@/platform/clock/clock', () => ({ clock: clockOfThisLife() }));
  require('@/platform/app/build').setBuildValue('apiUrl', server.origin);
  return require('./speechModels').speechModels;
}

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(async () => {
  // The app is stopped before the cleaning, so that no download writes into the folder while it is
  // removed. Server rules and stored keys are shared by all tests and would leak into the next
  // one.
  await killApp();
  await behave();
  await files.remove(FOLDER);
  for (const key of await kv.keys()) await kv.remove(key);
});

const misbehave = (rule: Partial<Misbehaviour>) =>
  openPhone(server.origin).post('/dev/misbehave', { match: '/models/', ...rule });
const behave = () => openPhone(server.origin).call('DELETE', '/dev/misbehave');

/** What lies on the phone, by model. */
async function onPhone(): Promise<Record<string, string[]>> {
  const found: Record<string, string[]> = {};
  for (const id of await files.list(FOLDER).catch(() => []))
    found[id] = (await files.list(`${FOLDER}/${id}`)).sort();
  return found;
}

/**
 * Compares every byte with what the server hosts, so a file of the right size with wrong content
 * fails too.
 */
async function expectWhole(id: SpeechModelId): Promise<void> {
  const { manifest, contents } = hostedModels();
  for (const { file } of manifest.speech[id]) {
    const bytes = await files.readBytes(`${FOLDER}/${id}/${file}`);
    expect(Buffer.from(bytes).equals(contents.get(`asr/v1/${id}/${file}`)!)).toBe(true);
  }
}

test('a download is paused, killed and resumed, and another waits for its turn', async () => {
  let models = await startApp();
  await misbehave({ bytesPerSecond: 5000 });
  const [first, second] = [models.ensure('whisper-small'), models.ensure('omnilingual')];
  // Both promises reject while pause is still awaited. Without these handlers that would be an
  // unhandled rejection before the expectations below get to them.
  first.catch(() => undefined);
  second.catch(() => undefined);
  // Progress may be undefined at first. Written this way the loop goes on then, as undefined > 0.3
  // is false; a plain <= 0.3 would end it at once.
  while (!(models.state('whisper-small').progress > 0.3)) await rest(5);
  expect(models.state('omnilingual').status).toBe('downloading');
  await models.pause();
  await expect(first).rejects.toThrow('Download paused');
  await expect(second).rejects.toThrow('Download paused');
  const paused = models.state('whisper-small');
  // With 0 digits closeTo accepts a difference below 0.5, so any progress under 0.8 passes. The
  // exact value matters after the restart, where it is compared with this one.
  expect(paused).toEqual({ status: 'paused', progress: expect.closeTo(0.3, 0) });

  models = await startApp();
  await models.initialize();
  expect(models.state('whisper-small')).toEqual(paused);
  await expect(models.ensure('whisper-small')).rejects.toThrow('Download paused');
  await behave();
  // The spy sits on the shared files object, which the wrappers call at the time of each download,
  // so it sees the requests of the run already started.
  const asked = jest.spyOn(files, 'download');
  await models.ensure('whisper-small', { resume: true });
  expect(asked.mock.calls[0][0].resumeAt).toBeGreaterThan(0);
  await expectWhole('whisper-small');
  expect(models.readyModels()).toEqual(['whisper-small']);
  // The ready model adds nothing and the repeated one counts once.
  expect(models.missingBytes(['whisper-small', 'omnilingual', 'omnilingual'])).toBe(
    models.bytes(['omnilingual']),
  );
});

test('resume right after pause goes on', async () => {
  const models = await startApp();
  await misbehave({ bytesPerSecond: 20_000 });
  const first = models.ensure('sense-voice').catch((error: Error) => error.name);
  while (!models.state('sense-voice').progress) await rest(5);
  // Nobody waits for a pause to end before pressing resume.
  void models.pause();
  // The first promise still ends as paused, though this call carries the same model to its end.
  // The stored pause must be gone afterwards, or the next start would find the model paused.
  await models.ensure('sense-voice', { resume: true });
  expect(await first).toBe('DownloadPaused');
  await expectWhole('sense-voice');
  expect(await kv.get('speech_models_paused_v1')).toBeNull();
});

test('who pauses or cancels one language leaves the others alone', async () => {
  const models = await startApp();
  await misbehave({ bytesPerSecond: 20_000 });
  const ends = IDS.slice(0, 3).map((id) => models.ensure(id).catch((error: Error) => error.name));
  while (!models.state('sense-voice').progress) await rest(5);
  // One that waits for its turn needn't wait for it to be called off.
  await models.cancel(['whisper-small']);
  await models.pause(['sense-voice']);
  await behave();
  // A cancelled download rejects with the same error name as a paused one; only the states below
  // tell them apart.
  expect(await Promise.all(ends)).toEqual(['DownloadPaused', 'DownloadPaused', undefined]);
  expect(IDS.map((id) => models.state(id).status)).toEqual([
    ...['paused', 'missing', 'ready', 'missing'],
  ]);
  await models.cancel(['omnilingual']);
  expect(models.state('sense-voice').progress).toBeGreaterThan(0);
  await models.cancel(['sense-voice']);
  expect(Object.keys(await onPhone())).toEqual(['whisper-small-sw']);
});

test('one wrong byte on every mirror: an error that says so, and nothing on the phone', async () => {
  const models = await startApp();
  await misbehave({ damage: true });
  await expect(models.ensure('sense-voice')).rejects.toThrow('SHA-256');
  expect(models.state('sense-voice')).toMatchObject({
    status: 'error',
    error: { kind: 'unknown' },
  });
  // The model's folder remains, but neither a finished nor a partial file is in it.
  expect(await onPhone()).toEqual({ 'sense-voice': [] });
});

test('what lies on the phone decides at the start', async () => {
  let models = await startApp();
  await models.ensure('sense-voice');
  await models.ensure('omnilingual');
  // With the saved record gone, only the files can tell that sense-voice is ready. The cut-off
  // file has the wrong size, so it is removed while its whole neighbour stays, and v0 goes because
  // it isn't the current graph version.
  await kv.remove('speech_models_v1');
  await files.write(`${FOLDER}/omnilingual/tokens.txt`, 'cut off');
  await files.makeDirectory(`${FOLDER}/omnilingual-graphs/v0/hi`);
  models = await startApp();
  await models.initialize();
  expect(models.readyModels()).toEqual(['sense-voice']);
  expect(await onPhone()).toEqual({
    'sense-voice': ['model.int8.onnx', 'tokens.txt'],
    omnilingual: ['model.int8.onnx'],
    'omnilingual-graphs': [],
  });
  await models.remove(['sense-voice']);
  expect(models.readyModels()).toEqual([]);
  expect(await onPhone()).not.toHaveProperty('sense-voice');
});

test.each([1, 2, 3])(
  'whatever happens, nothing is left of what was cancelled and nothing lost of what was kept (%i)',
  async (seed) => {
    const throwDice = dice(seed);
    const one = <T>(list: readonly T[]): T => list[Math.floor(throwDice() * list.length)];
    let models = await startApp();
    // Models that were seen ready and haven't been asked to go since: these must stay ready
    // through every later step, restarts included.
    const kept = new Set<SpeechModelId>();
    const leaving = new Set<SpeechModelId>();

    // Five of the fifteen entries ask for a model, so that downloads come up often enough to be
    // disturbed by the rest.
    const happenings: ('restart' | (() => unknown))[] = [
      () => models.ensure(one(IDS)).catch(() => undefined),
      () => models.ensure(one(IDS)).catch(() => undefined),
      () => models.ensure(one(IDS)).catch(() => undefined),
      () => models.pause(),
      () => models.pause([one(IDS)]),
      () => models.ensure(one(IDS), { resume: true }).catch(() => undefined),
      () => models.ensure(one(IDS), { resume: true }).catch(() => undefined),
      () => models.cancel(),
      () => models.cancel([one(IDS)]),
      'restart',
      async () => {
        const id = one(IDS);
        kept.delete(id);
        // While the removal is pending the model may still look ready. This mark keeps the check
        // below from adding it to the kept ones again.
        leaving.add(id);
        await models.remove([id]);
        leaving.delete(id);
      },
      () => misbehave({ breakAfter: Math.floor(throwDice() * 3000), times: 2 }),
      () => misbehave({ bytesPerSecond: 30_000, times: 3 }),
      () => misbehave({ damage: true, times: 1 }),
      () => clock.advance(11_000),
    ];
    for (let step = 0; step < 60; step++) {
      const happening = one(happenings);
      if (happening === 'restart') {
        models = await startApp();
        // A removal cut short by the restart may never settle, so its own cleanup line can't be
        // relied on to clear the mark.
        leaving.clear();
      }
      const what = happening === 'restart' ? null : happening();
      // Some of it comes before the last thing has ended.
      if (throwDice() < 0.5) await Promise.race([what, rest(200)]);
      if (throwDice() < 0.5) await rest(throwDice() * 30);
      await models.initialize();
      // Comparing pairs makes a failure name the model that was lost.
      for (const id of kept) expect([id, models.isReady(id)]).toEqual([id, true]);
      for (const id of models.readyModels()) if (!leaving.has(id)) kept.add(id);
    }

    await behave();
    await models.cancel();
    const ready = models.readyModels();
    const { speech } = hostedModels().manifest;
    // Exact equality also rules out leftover folders, even empty ones, of models that were
    // cancelled.
    expect(await onPhone()).toEqual(
      Object.fromEntries(ready.map((id) => [id, speech[id].map(({ file }) => file).sort()])),
    );
    for (const id of ready) await expectWhole(id);
    // However the sixty steps went, no model may be stuck: each can still be fetched whole.
    await Promise.all(IDS.map((id) => models.ensure(id, { resume: true })));
    for (const id of IDS) await expectWhole(id);
  },
);
