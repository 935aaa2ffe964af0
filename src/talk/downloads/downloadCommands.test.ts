import { MODEL_CONFIGS } from '@/assistant/assistantModels';
import { modelManager } from '@/assistant/modelManager';
import { modelStore } from '@/assistant/modelState';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { device } from '@/platform/app/deviceFacts.node';
import { files } from '@/platform/files/files';
import { setNetwork } from '@/platform/network/network.node';
import type { Trip } from '@/records/trip';
import { downloadManager } from '@/saving/download/downloadManager';
import { getJournalEntries, removeJournalEntry } from '@/saving/download/downloadJournal';
import type { TripDownloadOptions, TripDownloadResult } from '@/saving/download/tripDownload.types';
import { resetDownloadRegistry } from '@/saving/download/tripDownloads';
import { unsavedResult } from '@/saving/download/unsavedResult';
import { tripCache } from '@/trips/copies/tripCache';

import {
  runDownloadCommand,
  runDownloadCommandOffline,
  saveSelectedTripForVoice,
} from './downloadCommands';

const MIB = 2 ** 20;
const context = { userId: '1', language: 'en-US' };
const inDays = (days: number) =>
  new Date(clock.now() + days * 86_400_000).toISOString().slice(0, 10);
const trips = [
  { id: 7, name: 'Kyoto', from_date: inDays(2), to_date: inDays(5), no_of_days: 4 },
  { id: 8, name: 'Oslo', from_date: inDays(7), to_date: inDays(9), no_of_days: 3 },
];
const list = 'GET /users/1/user_trip_preferences';
const search = 'GET /audio_commands/search_trips';

/** The downloads of trips that have begun; each runs until the test ends it. */
let begun: {
  id: number;
  options: TripDownloadOptions;
  end: (outcome: Partial<TripDownloadResult>) => void;
}[] = [];

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(downloadManager, 'downloadTrip').mockImplementation(
    ({ id }, options = {}) =>
      new Promise((resolve) => {
        const end = (outcome: Partial<TripDownloadResult>) => resolve(unsavedResult(1, outcome));
        begun.push({ id, options, end });
        options.signal?.addEventListener('abort', () => end({ cancelled: true }));
      }),
  );
  jest.spyOn(files, 'freeSpace').mockResolvedValue(8192 * MIB);
  session.store.setState({ user: { id: 1 } });
  scriptBackend({ [list]: [200, { trips }] });
});
afterEach(async () => {
  await resetDownloadRegistry();
  getJournalEntries().forEach(({ key }) => removeJournalEntry(key));
  begun = [];
  jest.restoreAllMocks();
});

const save = (args = {}, more = {}) =>
  runDownloadCommand('DownloadTripOffline', args, { ...context, ...more });

describe('a trip', () => {
  test('is the next one unless named, and is saved once', async () => {
    expect(await save()).toMatchObject({
      success: true,
      responseText: 'Saving “Kyoto” for offline.',
      download: { verdict: 'started', target: { tripId: '7', userId: '1', dayCount: 4 } },
    });
    await clock.advance(0);
    begun[0].options.onProgress?.({ stage: 'days', stageProgress: 50, overallProgress: 37.5 });
    expect((await save()).download).toMatchObject({ verdict: 'running', progress: 37.5 });
    expect(begun).toHaveLength(1);
  });

  test('goes on where its download stopped, also on a full phone', async () => {
    await save();
    await clock.advance(0);
    begun[0].options.onProgress?.({ stage: 'days', stageProgress: 50, overallProgress: 41 });
    begun[0].end({ errorKind: 'network' });
    await clock.advance(0);
    jest.mocked(files.freeSpace).mockResolvedValue(0);
    expect((await save()).download).toMatchObject({ verdict: 'resumed', progress: 40 });
    await clock.advance(0);
    expect(begun).toHaveLength(2);
  });

  test('is refused on a full phone', async () => {
    jest.mocked(files.freeSpace).mockResolvedValue(100 * MIB);
    expect(await save({}, { tripId: '8' })).toMatchObject({
      success: false,
      error: expect.stringMatching(
        /^Not enough space for “Oslo”. Phone storage is full: .* 175 MB/,
      ),
      download: { verdict: 'no_space', bytesFree: 100 * MIB },
    });
    expect(begun).toEqual([]);
  });

  test('that is on the phone is only updated when it has changed', async () => {
    const trip: Trip = { id: 8, type: 'user_trip', user_id: 1, updated_at: '2026-05-01T08:00:00Z' };
    await tripCache.saveTrip(trip, []);
    const found = (updated_at: string) =>
      scriptBackend({
        [search]: [200, { count: 1, trips: [{ id: 8, name: 'Oslo', updated_at }] }],
      });
    found(trip.updated_at!);
    expect((await save({ region: 'Oslo' })).download?.verdict).toBe('already_saved');
    found('2026-05-02T08:00:00Z');
    expect((await save({ region: 'Oslo' })).download?.verdict).toBe('updating');
    await tripCache.removeTrip({ id: 8, type: 'user_trip' });
  });

  test('is chosen where several have the name', async () => {
    const both = [
      { id: 20, name: 'Rome', no_of_days: 2 },
      { id: 21, region: 'Rome' },
    ];
    const { calls } = scriptBackend({
      [search]: [[200, { count: 2, trips: both }], [200, { count: 0, trips: [] }], 'lost'],
    });
    const asked = await save({ region: ' Rome ', no_of_days: 2 });
    expect(asked).toMatchObject({ needsSelection: true, _downloadTrip: true });
    expect(calls[0].url.search).toBe('?region=Rome&no_of_days=2&language=en');
    expect((await saveSelectedTripForVoice(asked.tripOptions![1], context)).download).toMatchObject(
      {
        verdict: 'started',
        target: { tripId: '21', name: 'Rome' },
      },
    );
    expect(await save({ no_of_days: 9 })).toMatchObject({ error: 'No matching trips found' });
    expect(await save({ region: 'Rome' })).toMatchObject({ success: false, errorKind: 'network' });
  });
});

describe('the assistant', () => {
  const ask = async (model?: string) => {
    const { download, error } = await runDownloadCommand('DownloadAssistant', { model }, context);
    const { verdict, target, progress, offerModel } = download ?? {};
    return [verdict ?? error, target && 'model' in target && target.model, progress ?? offerModel];
  };
  const begin = jest.fn(async () => {});

  beforeEach(async () => {
    await modelManager.initialize();
    // The ones of the tests are small.
    jest.replaceProperty(MODEL_CONFIGS.nuvi.file, 'bytes', 2458 * MIB);
    jest.spyOn(modelManager, 'downloadModel').mockImplementation(begin);
    jest.spyOn(modelManager, 'resumeDownload').mockImplementation(begin);
  });
  afterEach(() => {
    begin.mockClear();
    modelStore._reset();
    device.memoryGiB = 6;
    setNetwork({ wifi: true });
  });

  test.each<{
    when: string;
    asked?: string;
    models?: Partial<typeof modelStore.state>;
    paused?: number;
    free?: number;
    memory?: number;
    mobile?: true;
    answer: unknown[];
  }>([
    { when: 'with room', answer: ['started', 'nuvi', undefined] },
    { when: 'with little memory', memory: 3, answer: ['started', 'dessa', undefined] },
    { when: 'by name', asked: 'Dezza', answer: ['started', 'dessa', undefined] },
    {
      when: 'already there',
      models: { dessaState: 'ready' },
      answer: ['already_ready', 'dessa', undefined],
    },
    {
      when: 'there on a phone that is full since',
      models: { nuviState: 'ready' },
      free: 0,
      answer: ['already_ready', 'nuvi', undefined],
    },
    {
      when: 'the other one',
      asked: 'nu vi',
      models: { dessaState: 'ready' },
      answer: ['started', 'nuvi', undefined],
    },
    {
      when: 'on its way',
      models: { nuviState: 'downloading', downloadProgress: 0.257 },
      answer: ['running', 'nuvi', 26],
    },
    { when: 'paused', paused: 0.3, answer: ['resumed', 'dessa', 30] },
    {
      when: 'paused, the other one asked for',
      paused: 0.3,
      asked: 'nuvi',
      answer: ['started', 'nuvi', undefined],
    },
    { when: 'on mobile data', mobile: true, answer: ['ask_wifi', 'nuvi', undefined] },
    {
      when: 'too large',
      asked: 'nuvi',
      free: 1500,
      answer: ['no_space', 'nuvi', 'dessa'],
    },
    { when: 'on a full phone', free: 50, answer: ['no_space', 'dessa', undefined] },
    {
      when: 'on a small phone',
      memory: 2,
      answer: ['This phone can’t run an offline assistant.', undefined, undefined],
    },
    {
      when: 'too demanding',
      asked: 'nuvi',
      memory: 3,
      answer: ['This phone can’t run Nuvi. Ask for Dessa, the smaller one.', undefined, undefined],
    },
  ])('$when', async ({ asked, models = {}, paused, free = 8192, memory = 6, mobile, answer }) => {
    modelStore.setState(models);
    device.memoryGiB = memory;
    jest.mocked(files.freeSpace).mockResolvedValue(free * MIB);
    if (mobile) setNetwork({ wifi: false });
    if (paused)
      jest
        .spyOn(modelManager, 'hasPausedDownload')
        .mockResolvedValue({ model: 'dessa', interrupted: false, progress: paused });
    expect(await ask(asked)).toEqual(answer);
    expect(begin).toHaveBeenCalledTimes(/started|resumed/.test(String(answer[0])) ? 1 : 0);
  });
});

test('without a network only the downloads can be looked at', async () => {
  expect(await runDownloadCommandOffline('DownloadAssistant', {}, context)).toMatchObject({
    success: false,
    errorKind: 'offline',
  });
  const show = async (language: string) =>
    (await runDownloadCommandOffline('ShowDownloads', {}, { language })).responseText;
  expect(await show('de-DE')).toMatch('ist noch nicht offline gespeichert');
  await save();
  expect(await show('en-US')).toBe('“Kyoto” is 0% done.');
});

test('a trip has to be named where none is coming up', async () => {
  scriptBackend({ [list]: [200, { trips: [] }] });
  await clock.advance(600_000);
  expect((await save()).error).toMatch(/^You have no trip coming up to save/);
});
