/*
 * Drives offline runs against a made-up phone whose downloads stay open until the test ends them.
 * `begun` records the order in which downloads start, and the run's state shows what became of its
 * parts. Together they cover joining, pausing and resuming, waiting for Wi-Fi, refusal for lack of
 * room, and failed or dropped runs. A test has to let pending promises settle with
 * `clock.advance(0)` before it looks, since a run passes several awaits before its first download.
 */
import { MODEL_CONFIGS } from '@/assistant/assistantModels';
import type { AssistantModelState } from '@/assistant/modelState';
import { createStateStore } from '@/core/tools/createStateStore';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { LanguageCoverage } from '@/languages/coverage';

import { unsavedResult } from '../download/unsavedResult';
import { createOfflineRuns } from './createOfflineRuns';
import type { RunPorts } from './runPorts';

jest.spyOn(console, 'log').mockImplementation(() => {});
const trip = { id: 4, type: 'user_trip', userId: 7, name: 'Rome', dayCount: 2 } as const;
const everything = { trip, includeAssistant: true, languageParts: ['photo', 'voice'] } as const;
const MIB = 1_048_576;

/** A phone whose downloads end when the test says so. */
function phone() {
  const models = createStateStore<AssistantModelState>({
    activeModel: 'none',
    dessaState: 'missing',
    nuviState: 'missing',
    downloadProgress: 0,
  });
  const language = createStateStore({ voice: { state: 'needed', bytes: MIB } as LanguageCoverage });
  const begun: string[] = [];
  // Holds the resolver of the latest download of each kind; a second start of the same kind
  // replaces the first one's.
  const ends: Record<string, (outcome?: unknown) => void> = {};
  const download = (what: string) => {
    begun.push(what);
    return new Promise<any>((resolve) => (ends[what] = resolve));
  };
  let saved = false;
  const checkFreeSpace = jest.fn(async (bytes: number) => ({
    ok: true,
    bytesNeeded: bytes,
    bytesFree: null as number | null,
  }));
  const noteRefused = jest.fn();
  const ports = {
    trips: {
      start: () => download('trip'),
      // Pausing ends the open download with a cancelled result, so the run that awaits it can come
      // to its own end.
      pause: () => ends.trip(unsavedResult(0, { cancelled: true })),
      isRunning: () => false,
      isSaved: async () => saved,
      noteRefused,
    },
    assistant: {
      initialize: async () => models.state,
      getState: models.getState,
      onStateChange: models.subscribe,
      isDownloading: () => models.state.nuviState === 'downloading',
      // With 0.75 of the model there, only a quarter of its bytes should count when room is
      // checked on a resume.
      hasPausedDownload: async () => ({ model: 'nuvi', progress: 0.75, interrupted: false }),
      async downloadModel() {
        models.setState({ nuviState: 'downloading' });
        await download('assistant');
      },
      async pauseDownload() {
        models.setState({ nuviState: 'missing' });
        ends.assistant();
      },
    },
    recommendedAssistant: async () => 'nuvi',
    languages: {
      initialize: async () => undefined,
      subscribe: language.subscribeVoid,
      // Read from the store at each call, so `setVoice` changes what the run finds missing.
      needsFor: () => ({
        languages: [{ language: 'it', photo: { state: 'builtin' }, voice: language.state.voice }],
        missing: { photo: [], voice: language.state.voice.state === 'ready' ? [] : ['it'] },
        bytes: { photo: 0, voice: MIB, total: MIB },
      }),
      download: () => download('languages'),
    },
    userLanguage: async () => 'en',
    checkFreeSpace,
  };
  return {
    ...createOfflineRuns(ports as unknown as RunPorts),
    begun,
    checkFreeSpace,
    noteRefused,
    models,
    setVoice: (voice: LanguageCoverage) => language.setState({ voice }),
    async end(what: string, outcome?: unknown) {
      // The fake's state has to change before the resolver is called, because the run looks at it
      // as soon as it goes on.
      if (what === 'trip') saved = true;
      if (what === 'assistant') models.setState({ nuviState: 'ready', activeModel: 'nuvi' });
      ends[what](outcome);
      await clock.advance(0);
    },
    lose: () => (saved = false),
  };
}
const success = unsavedResult(0, { success: true });

test('one press fetches everything in turn, and a pause keeps what is there', async () => {
  const { downloadForOffline, ...run } = phone();
  const first = downloadForOffline(everything);
  // A second request for the same trip gets the very same promise; its own wishes are not added to
  // the run under way.
  expect(downloadForOffline({ trip })).toBe(first);
  await clock.advance(0);
  expect(run.begun).toEqual(['trip']);
  await run.end('trip', success);
  expect(run.begun).toEqual(['trip', 'assistant']);
  // The assistant is the running part here, so it is the one paused. The languages have not begun,
  // and the stopped run leaves them waiting, which makes its status `paused` rather than
  // `finished`.
  await run.pauseOfflineDownload(trip);
  expect(await first).toMatchObject({
    status: 'paused',
    state: { trip: 'done', assistant: 'waiting', photo: 'waiting', voice: 'waiting' },
  });

  const resumed = run.resumeOfflineDownload(trip);
  await clock.advance(0);
  // The trip was done before the pause and is still saved, so only the assistant starts again.
  expect(run.begun).toEqual(['trip', 'assistant', 'assistant']);
  // Three quarters of the assistant lie on the phone already.
  const assistant = MODEL_CONFIGS.nuvi.file.bytes / 4;
  // The finished trip needs no more room: what is left is a quarter of the model and 1 MiB for the
  // voice.
  expect(run.checkFreeSpace.mock.lastCall?.[0]).toBeCloseTo(assistant + MIB, 0);
  await run.end('assistant');
  // The phone's own pack comes when it comes.
  run.setVoice({ state: 'system', pending: true });
  // Nobody ends the `languages` download: a voice pack left to the system is enough for the run to
  // finish.
  expect(await resumed).toMatchObject({
    status: 'finished',
    state: { trip: 'done', assistant: 'done', photo: 'done', voice: 'done' },
  });
});

test('what is large and was begun on Wi-Fi waits for it, unless it was begun without', async () => {
  const mobile = () => setNetwork({ wifi: false, metered: true });
  const wifi = () => setNetwork({ wifi: true, metered: false });
  const run = phone();
  void run.downloadForOffline(everything);
  await clock.advance(0);
  // The run noted the network when it began, so changing it now leaves it a Wi-Fi run that has to
  // rest before the assistant.
  mobile();
  await run.end('trip', success);
  expect([run.begun, run.getOfflineRun(trip)?.waitsForWifi]).toEqual([['trip'], true]);
  wifi();
  await clock.advance(0);
  expect(run.begun).toEqual(['trip', 'assistant']);

  // This run begins on the costly network, which counts as consent, so it goes from the trip to
  // the assistant without resting.
  mobile();
  const other = phone();
  void other.downloadForOffline(everything);
  await clock.advance(0);
  await other.end('trip', success);
  expect(other.begun).toEqual(['trip', 'assistant']);
  // The network is shared between the tests, so it is left on Wi-Fi.
  wifi();
});

test('a trip that was removed during the pause is fetched again', async () => {
  const run = phone();
  const first = run.downloadForOffline(everything);
  await clock.advance(0);
  await run.end('trip', success);
  await run.pauseOfflineDownload(trip);
  await first;
  // The paused state still says the trip is done; only asking whether it is saved reveals that it
  // has gone, and it is then fetched ahead of the assistant.
  run.lose();
  void run.resumeOfflineDownload(trip);
  await clock.advance(0);
  expect(run.begun).toEqual(['trip', 'assistant', 'trip']);
});

test('too little room for all of it refuses the run before anything begins', async () => {
  const run = phone();
  // The check comes after planning and before the first part, so a refusal cancels the pending
  // parts with `begun` still empty.
  run.checkFreeSpace.mockResolvedValue({ ok: false, bytesNeeded: 9, bytesFree: 1 });
  const error = { kind: 'storage', bytesNeeded: 9, bytesFree: 1 };
  expect(await run.downloadForOffline({ trip })).toMatchObject({
    status: 'finished',
    state: { trip: 'cancelled' },
    error,
  });
  expect(run.begun).toEqual([]);
  expect(run.noteRefused).toHaveBeenCalledWith(trip, error);
});

test('a part that fails holds nothing up, and what was dropped goes no further', async () => {
  const run = phone();
  const first = run.downloadForOffline(everything);
  await clock.advance(0);
  // A failed part is marked with its error and the next one starts; only a pause or a drop stops
  // the order.
  await run.end('trip', unsavedResult(0, { error: 'Gone', errorKind: 'network' }));
  expect(run.getOfflineRun(trip)).toMatchObject({
    state: { trip: 'failed', assistant: 'running' },
    errors: { trip: { kind: 'network', message: 'Gone' } },
  });
  // Dropping takes the run out of the store at once. The open download may still end, but its
  // outcome is no longer written back and the languages never start, while the promise still
  // resolves for whoever awaits it.
  run.forgetOfflineRuns();
  await run.end('assistant');
  await first;
  expect(run.begun).toEqual(['trip', 'assistant']);
  expect(run.getOfflineRun(trip)).toBeNull();
});
