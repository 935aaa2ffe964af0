/*
 * Follows downloads that were asked for in conversation, from the tracked reply to the view below
 * it, with restarts of the app in between. startApp loads the modules afresh around the same kv,
 * files and clock, so what was stored is all that comes through a restart. Trip downloads are
 * promises that a test ends through begun, and settled lets pending work run before a view is
 * read.
 */
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import type { TripDownloadOptions, TripDownloadResult } from '@/saving/download/tripDownload.types';

import type { VoiceDownloadVerdict } from '../commands/command.types';

type End = (outcome: Partial<TripDownloadResult>) => void;

const trip = { id: 7, type: 'user_trip' } as const;
const target = {
  kind: 'trip',
  tripId: '7',
  tripType: 'user_trip',
  userId: '1',
  name: 'Rome',
} as const;
const dessa = { kind: 'assistant', model: 'dessa' } as const;
const started: VoiceDownloadVerdict = {
  command: 'DownloadTripOffline',
  verdict: 'started',
  target,
};
/**
 * Moves no time, but gives promise callbacks and saves that nobody awaits their turn.
 */
const settled = () => clock.advance(0);

/** The app as it begins, on the same phone. Trips download until the test ends them. */
function startApp() {
  // The store, probed, isFollowing and loading start empty again with this. The doMock calls must
  // come before the first require, or the new modules would load a kv, files and clock of their
  // own and the stored rows would be lost.
  jest.resetModules();
  jest.doMock('@/platform/files/files', () => ({ files }));
  jest.doMock('@/platform/storage/kv', () => ({ kv }));
  jest.doMock('@/platform/clock/clock', () => ({ clock }));
  const { downloadManager } =
    require('@/saving/download/downloadManager') as typeof import('@/saving/download/downloadManager');
  const { unsavedResult } =
    require('@/saving/download/unsavedResult') as typeof import('@/saving/download/unsavedResult');
  const begun: { options: TripDownloadOptions; end: End }[] = [];
  jest.spyOn(downloadManager, 'downloadTrip').mockImplementation(
    (_, options = {}) =>
      new Promise((resolve) => {
        const end: End = (outcome) => resolve(unsavedResult(1, outcome));
        begun.push({ options, end });
        options.signal?.addEventListener('abort', () => end({ cancelled: true }));
      }),
  );
  return {
    begun,
    ...(require('@/assistant/modelManager') as typeof import('@/assistant/modelManager')),
    ...(require('@/assistant/modelState') as typeof import('@/assistant/modelState')),
    ...(require('@/assistant/wifiQueue') as typeof import('@/assistant/wifiQueue')),
    ...(require('@/trips/copies/tripCache') as typeof import('@/trips/copies/tripCache')),
    ...(require('@/saving/download/tripDownloads') as typeof import('@/saving/download/tripDownloads')),
    ...(require('./voiceDownloads') as typeof import('./voiceDownloads')),
  };
}

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());
afterEach(async () => {
  jest.restoreAllMocks();
  for (const key of await kv.keys()) await kv.remove(key);
});

test('a trip is followed over the end of the app to its own', async () => {
  let app = startApp();
  // Reads app at the time of the call, so once app is reassigned it shows the restarted one.
  const view = () => app.getVoiceDownloads().views.a;
  void app.startTripDownload({ ...trip, userId: 1 }, { tripName: 'Rome' });
  app.trackVoiceDownload('a', started);
  await settled();
  app.begun[0].options.onProgress?.({ stage: 'days', stageProgress: 5, overallProgress: 41.6 });
  expect(view()).toEqual({ state: 'running', progress: 42, stage: 'days' });
  await settled();

  // The app is killed.
  app = startApp();
  await app.loadVoiceDownloads();
  expect(view()).toMatchObject({ state: 'stopped', progress: 40, interrupted: true });

  void app.runVoiceDownloadAction('a', 'resume');
  await settled();
  expect(view().state).toBe('running');
  // begun belongs to one startApp, so index 0 is the download that resume began, not the one
  // before the restart.
  app.begun[0].end({ errorKind: 'storage', bytesNeeded: 9, bytesFree: 1 });
  await settled();
  expect(view()).toMatchObject({ state: 'failed', errorKind: 'storage', bytesNeeded: 9 });

  void app.runVoiceDownloadAction('a', 'try_again');
  await settled();
  app.begun[1].end({ success: true });
  await settled();
  const done = { state: 'done', progress: 100 };
  // An errorKind or bytesNeeded left from the failure would break toEqual; the action clears the
  // outcome before it starts again.
  expect(view()).toEqual(done);
  // Nothing else remembers it by then.
  await clock.advance(300_001);
  app = startApp();
  await app.loadVoiceDownloads();
  expect(view()).toEqual(done);
});

test('a cancelled download stays so until the trip is saved after all', async () => {
  const app = startApp();
  void app.startTripDownload(trip);
  app.trackVoiceDownload('a', started);
  await settled();
  app.cancelTripDownload(trip);
  await settled();
  const { rows } = app.getVoiceDownloads();
  expect(rows.a.outcome).toEqual({ status: 'cancelled', at: expect.any(Number) });
  // Started without runVoiceDownloadAction, yet the row must leave its cancelled state, and at
  // once, as nothing is awaited before the check.
  void app.startTripDownload(trip);
  expect(app.getVoiceDownloads().views.a.state).toBe('running');
  // Other bubbles are not drawn again for it.
  app.trackVoiceDownload('b', { command: 'ShowDownloads', verdict: 'nothing' });
  const { b } = app.getVoiceDownloads().views;
  await settled();
  app.begun[1].end({ success: true });
  await settled();
  expect(app.getVoiceDownloads().views).toMatchObject({ a: { state: 'done' } });
  // toBe compares identity: recompute derives a new view for b but keeps the old object when both
  // give the same JSON.
  expect(app.getVoiceDownloads().views.b).toBe(b);
});

// The limit is 60,000 ms before createdAt: a copy 30,000 ms older than the request counts as its
// result, one 120,000 ms older does not.
test.each([
  ['half a minute before', 30_000, 'done'],
  ['long before', 120_000, 'idle'],
])('a copy that was saved %s the request', async (_, before, state) => {
  let app = startApp();
  await app.tripCache.saveTrip({ id: 7, type: 'user_trip' }, []);
  await clock.advance(before);
  app.trackVoiceDownload('a', started);
  await settled();
  app = startApp();
  await app.loadVoiceDownloads();
  // Loading does not wait for lookForCopy, which recompute starts on the side, so its outcome
  // needs this extra turn.
  await settled();
  expect(app.getVoiceDownloads().views.a.state).toBe(state);
  await app.tripCache.removeTrip(trip);
});

test('an assistant waits for Wi-Fi, or comes at once, and a failure shows', async () => {
  const app = startApp();
  const ask = { command: 'DownloadAssistant', verdict: 'ask_wifi', target: dessa } as const;
  app.trackVoiceDownload('a', ask);
  await app.runVoiceDownloadAction('a', 'on_wifi');
  expect(app.getVoiceDownloads().rows.a.reply.verdict).toBe('queued_wifi');
  expect(await app.getQueuedAssistant()).toBe('dessa');

  const full = { kind: 'storage', message: 'full', bytesNeeded: 9, bytesFree: 1 };
  const download = jest.spyOn(app.modelManager, 'downloadModel').mockRejectedValue(full);
  app.trackVoiceDownload('a', ask);
  // The rejection does not reach the caller: fail writes its kind and bytes into the row's
  // outcome, and the action resolves.
  await app.runVoiceDownloadAction('a', 'download_now');
  expect(app.getVoiceDownloads().rows.a.reply.verdict).toBe('started');
  expect(app.getVoiceDownloads().views.a).toMatchObject({ state: 'failed', errorKind: 'storage' });

  download.mockImplementation(async () => app.modelStore.setState({ dessaState: 'ready' }));
  await app.runVoiceDownloadAction('a', 'try_again');
  await settled();
  expect(app.getVoiceDownloads().views.a.state).toBe('done');

  app.trackVoiceDownload('b', started);
  await app.runVoiceDownloadAction('b', 'on_wifi');
  // The target is a trip and on_wifi is for assistants, so the action returns before it touches
  // the row.
  expect(app.getVoiceDownloads().rows.b.reply).toEqual(started);
});

test('a look at the downloads stays live, and the newest hundred answers are kept', async () => {
  await kv.set('voice_downloads_v1', JSON.stringify({ x: { historyId: 'x', reply: {} }, y: null }));
  const app = startApp();
  void app.startTripDownload(trip);
  const item = { id: 'trip:user_trip:7', target, status: 'running', progress: 3 } as const;
  const gone = { id: 'assistant', target: dessa, status: 'paused', progress: 12 } as const;
  // The ids 0 to 100 make one row too many, so row 0 falls out. Moving the clock by 1 ms gives
  // every row its own createdAt; with equal times, age could not tell them apart.
  for (let i = 0; i < 101; i++) {
    app.trackVoiceDownload(`${i}`, {
      command: 'ShowDownloads',
      verdict: 'status',
      items: [item, gone],
    });
    await clock.advance(1);
  }
  await app.loadVoiceDownloads();
  app.begun[0].options.onProgress?.({ stage: 'map', stageProgress: 5, overallProgress: 80 });
  const { rows, views } = app.getVoiceDownloads();
  expect([Object.keys(rows).length, rows[0], rows.x]).toEqual([100, undefined, undefined]);
  // The reply said 3 for the trip, but its live download gives 80. Nothing is under way for the
  // assistant, so the reply's 12 stands.
  expect(views[100].items?.map(({ view }) => [view.state, view.progress])).toEqual([
    ['running', 80],
    ['paused', 12],
  ]);
});
