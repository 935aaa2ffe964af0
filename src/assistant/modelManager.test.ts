import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';

import type { Misbehaviour } from '../../server/dev/misbehaviour';
import { hostedModels } from '../../server/models/hostedModels';
import { openPhone, startTestServer } from '../../server/testing/phone';

const FOLDER = `${files.documents}ai_models`;
const GIB = 2 ** 30;
const rest = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));

let server: Awaited<ReturnType<typeof startTestServer>>;
beforeAll(async () => (server = await startTestServer()));
afterAll(() => server.close());

/** The app as it begins, on the same phone. */
function startApp() {
  jest.resetModules();
  jest.doMock('@/platform/files/files', () => ({ files }));
  jest.doMock('@/platform/storage/kv', () => ({ kv }));
  jest.doMock('@/platform/clock/clock', () => ({ clock }));
  require('@/platform/app/build').setBuildValue('apiUrl', server.origin);
  return {
    models: (require('./modelManager') as typeof import('./modelManager')).modelManager,
    capability: (require('./deviceCapability') as typeof import('./deviceCapability'))
      .analyzeDeviceCapability,
    queue: require('./wifiQueue') as typeof import('./wifiQueue'),
    automatic: require('./autoDownload') as typeof import('./autoDownload'),
    setNetwork: (
      require('@/platform/network/network') as typeof import('@/platform/network/network.node')
    ).setNetwork,
    setMemory: (memoryGiB: number | null) =>
      void (require('@/platform/app/deviceFacts').device.memoryGiB = memoryGiB),
  };
}

const misbehave = (rule: Partial<Misbehaviour>) =>
  openPhone(server.origin).post('/dev/misbehave', { match: '/models/', ...rule });
const behave = () => openPhone(server.origin).call('DELETE', '/dev/misbehave');
const onPhone = () => files.list(FOLDER).catch(() => []);
const nameOf = (model: string) => hostedModels().manifest.assistant[model].file;

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(async () => {
  jest.restoreAllMocks();
  await behave();
  await files.remove(FOLDER);
  for (const key of await kv.keys()) await kv.remove(key);
});

type Models = ReturnType<typeof startApp>['models'];

/** A slow download, a part of which has arrived. */
async function begin(models: Models, model: 'nuvi' | 'dessa') {
  await misbehave({ bytesPerSecond: 400_000 });
  const download = models.downloadModel(model);
  const part = () => models.getState().downloadProgress;
  while (!(part() > 0.1 && part() < 1)) await rest(5);
  return { ended: download.catch((error: unknown) => error) };
}

test('a download is paused, goes on in the next run of the app, and its model answers', async () => {
  let { models } = startApp();
  const { ended } = await begin(models, 'nuvi');
  await expect(models.downloadModel('dessa')).rejects.toMatchObject({ kind: 'busy' });
  await models.pauseDownload();
  expect(await ended).toBeUndefined();
  expect(models.getState().nuviState).toBe('paused');
  const paused = { model: 'nuvi', interrupted: false, progress: expect.any(Number) };
  expect(await models.hasPausedDownload()).toEqual(paused);

  await behave();
  ({ models } = startApp());
  const transfers = jest.spyOn(files, 'download');
  // Who pauses again at once and then resumes gets one transfer.
  await Promise.all([models.pauseDownload(), models.resumeDownload()]);
  expect(transfers).toHaveBeenCalledTimes(1);
  expect(transfers.mock.calls[0][0].resumeAt).toBeGreaterThan(0);
  expect(models.getState()).toMatchObject({ activeModel: 'nuvi', nuviState: 'ready' });
  expect(await models.hasPausedDownload()).toBeNull();
  expect(await onPhone()).toEqual([nameOf('nuvi')]);
});

test('a cancel ends a download that waits for the network, and leaves nothing', async () => {
  const { models } = startApp();
  await misbehave({ breakAfter: 100_000 });
  const waits = jest.spyOn(clock, 'after');
  const ended = models.downloadModel('dessa');
  while (!waits.mock.calls.some(([ms]) => ms === 2000)) await rest(5);
  await models.cancelDownload();
  await ended;
  await clock.advance(60_000);
  expect(await onPhone()).toEqual([]);
  expect(await models.hasPausedDownload()).toBeNull();
  expect(models.isDownloading()).toBe(false);
});

test('a dropped connection can be resumed, an error page is an error, another model replaces both', async () => {
  const { models } = startApp();
  await misbehave({ breakAfter: 30_000 });
  const dropped = models.downloadModel('nuvi').catch((error: unknown) => error);
  while (models.isDownloading() || !models.getState().errorKind) {
    await clock.advance(16_000);
    await rest(5);
  }
  expect(await dropped).toMatchObject({ kind: 'network' });
  expect(models.getState()).toMatchObject({ nuviState: 'error', errorKind: 'network' });
  expect(await models.hasPausedDownload()).toMatchObject({ model: 'nuvi', interrupted: true });

  await behave();
  await misbehave({ status: 200, body: 'Not Found' });
  await expect(models.downloadModel('dessa')).rejects.toMatchObject({ kind: 'unknown' });
  expect(models.getState().dessaState).toBe('error');
  expect(await models.hasPausedDownload()).toBeNull();
  expect(await onPhone()).toEqual([]);
});

test('the files on the phone decide what is ready, and who answers', async () => {
  let { models } = startApp();
  await models.downloadModel('nuvi');
  await models.downloadModel('dessa');
  expect(models.getState().activeModel).toBe('dessa');
  await files.write(`${FOLDER}/${nameOf('dessa')}`, 'cut off');
  ({ models } = startApp());
  await models.initialize();
  expect(models.getState()).toMatchObject({ activeModel: 'nuvi', dessaState: 'missing' });
  expect(await onPhone()).toEqual([nameOf('nuvi')]);
  await expect(models.setActiveModel('dessa')).rejects.toThrow('Model dessa is not downloaded');
  await models.deleteModel('nuvi');
  expect(models.isReady()).toBe(false);
  expect(await onPhone()).toEqual([]);
});

test.each([
  [null, 20, ['dessa', 'nuvi'], undefined],
  [3, 1, ['dessa'], undefined],
  [8, 2, ['dessa'], undefined],
  [2.8, 0.5, [], 'memory'],
  [6, 0.5, [], 'storage'],
])('a phone of %p GiB with %p GiB free runs %p', async (memory, free, available, lacks) => {
  const { capability, setMemory } = startApp();
  setMemory(memory);
  jest.spyOn(files, 'freeSpace').mockResolvedValue(free * GIB);
  const found = await capability();
  expect(found).toMatchObject({
    availableModels: available,
    recommendedModel: available.at(-1) ?? 'none',
  });
  expect(found.lacks).toBe(lacks);
});

test('a model that lies on the phone needs no more room', async () => {
  const { models, capability } = startApp();
  await models.downloadModel('nuvi');
  jest.spyOn(files, 'freeSpace').mockResolvedValue(0);
  expect((await capability()).availableModels).toEqual(['nuvi']);
});

test('what waits for Wi-Fi is fetched there, also beside another model', async () => {
  const { models, queue, setNetwork } = startApp();
  await models.downloadModel('dessa');
  await queue.queueAssistantForWifi('nuvi');
  setNetwork({ metered: true });
  expect(await queue.maybeStartQueuedAssistant()).toEqual({
    outcome: 'not_on_wifi',
    model: 'nuvi',
  });
  setNetwork({ metered: false });
  const free = jest.spyOn(files, 'freeSpace').mockResolvedValue(1000);
  expect(await queue.maybeStartQueuedAssistant()).toMatchObject({ outcome: 'no_space' });
  expect(await queue.getQueuedAssistant()).toBeNull();

  free.mockRestore();
  await queue.queueAssistantForWifi('nuvi');
  expect(await queue.maybeStartQueuedAssistant()).toEqual({ outcome: 'started', model: 'nuvi' });
  while (models.getState().nuviState !== 'ready') await rest(5);
  expect(await queue.maybeStartQueuedAssistant()).toEqual({ outcome: 'nothing_queued' });
});

test('what rests off Wi-Fi goes on there, also after the app’s end, unless it is cancelled', async () => {
  const mobile = { wifi: false, metered: true };
  let app = startApp();
  await begin(app.models, 'nuvi');
  app.setNetwork(mobile);
  while (!app.models.getState().waitsForWifi) await rest(5);
  await behave();

  app = startApp();
  const transfers = jest.spyOn(files, 'download');
  expect(await app.queue.maybeStartQueuedAssistant()).toMatchObject({ outcome: 'started' });
  while (app.models.getState().nuviState !== 'ready') await rest(5);
  expect(transfers.mock.calls[0][0].resumeAt).toBeGreaterThan(0);

  await begin(app.models, 'dessa');
  app.setNetwork(mobile);
  while (!app.models.getState().waitsForWifi) await rest(5);
  await app.models.cancelDownload();
  expect(app.models.getState().waitsForWifi).toBe(false);
  expect(await app.queue.getQueuedAssistant()).toBeNull();
});

test('an assistant comes by itself before a trip, tried once a day, and only when allowed', async () => {
  const { automatic, models } = startApp();
  const { maybeAutoDownloadAssistant: maybe } = automatic;
  const { dateAfter, localToday } = require('@/trips/facts/tripDates');
  const inDays = (days: number): string => dateAfter(localToday(), days);
  expect(await maybe(inDays(1))).toBe('disabled');
  await automatic.setWifiAutoDownloadEnabled(true);
  expect(await maybe(inDays(8))).toBe('no_trip_soon');
  expect(await maybe('soon')).toBe('invalid_date');
  await misbehave({ status: 403 });
  expect(await maybe(inDays(7))).toBe('failed');
  expect(await maybe(inDays(-2))).toBe('tried_today');
  await behave();
  await clock.advance(86_400_000);
  expect(await maybe(inDays(7))).toBe('started');
  expect(models.getState().activeModel).toBe('nuvi');
  expect(await maybe(inDays(7))).toBe('already_have');
});
