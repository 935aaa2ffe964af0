import { files } from '@/platform/files/files';
import { wavPcm16 } from '@/platform/sound/wav';
import { kv } from '@/platform/storage/kv';

import type { Misbehaviour } from '../../server/dev/misbehaviour';
import { openPhone, startTestServer } from '../../server/testing/phone';

const FOLDER = `${files.documents}tts_voices`;
const rest = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));

let server: Awaited<ReturnType<typeof startTestServer>>;

/** The app begins anew; what lies on the phone stays. */
function startApp() {
  jest.resetModules();
  jest.doMock('@/platform/files/files', () => ({ files }));
  jest.doMock('@/platform/storage/kv', () => ({ kv }));
  require('@/platform/app/build').setBuildValue('apiUrl', server.origin);
  const { voicePlayers, voicesInMemory, voiceEngine } =
    require('@/platform/speaking/voiceEngine') as typeof import('@/platform/speaking/voiceEngine.node');
  const { utterances } =
    require('@/platform/speaking/systemVoice') as typeof import('@/platform/speaking/systemVoice.node');
  const { clock } = require('@/platform/clock/clock') as typeof import('@/platform/clock/clock');
  const { setActive } =
    require('@/platform/app/appState') as typeof import('@/platform/app/appState.node');
  const { ttsProvider } = require('./ttsProvider') as typeof import('./ttsProvider');
  const { voiceModelManager } =
    require('./voiceModelManager') as typeof import('./voiceModelManager');
  const { voicePreferencesService } =
    require('./voicePreferences') as typeof import('./voicePreferences');
  const { getVoiceById } = require('./voiceCatalog') as typeof import('./voiceCatalog');
  return {
    voicePlayers,
    voicesInMemory,
    voiceEngine,
    utterances,
    clock,
    setActive,
    ttsProvider,
    voiceModelManager,
    voicePreferencesService,
    getVoiceById,
    /** Lets time pass until a text was spoken. */
    async hear(speech: Promise<void>) {
      let isOver = false;
      const ended = speech.finally(() => (isOver = true));
      while (!isOver) {
        await clock.advance(100);
        await rest(1);
      }
      await ended;
    },
  };
}

const misbehave = (rule: Partial<Misbehaviour>) =>
  openPhone(server.origin).post('/dev/misbehave', { match: '/models/', ...rule });
const behave = () => openPhone(server.origin).call('DELETE', '/dev/misbehave');

/** How often a second the tone of a voice swings. */
function pitch({ samples }: { samples: number[] }): number {
  const swings = samples.filter((one, i) => one >= 0 && samples[i - 1] < 0).length;
  return Math.round((swings / samples.length) * 24_000);
}
/** As the model speaks: higher for a higher speaker. */
const pitchOf = (speaker: number) => 220 * (1 + speaker / 16);

beforeAll(async () => (server = await startTestServer()));
afterAll(() => server.close());
beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
});

test('a pack that arrives damaged is no pack, and one that was cancelled goes on where it was', async () => {
  const { voiceModelManager: pack, ttsProvider, utterances, hear } = startApp();
  await misbehave({ match: '^/models/.*/tts/voices-v1', damage: true });
  await expect(pack.downloadAll()).rejects.toThrow('SHA-256');
  expect(pack.together().status).toBe('error');
  expect(pack.those('ready')).toEqual([]);
  await hear(ttsProvider.speak('Hello', { backend: 'kokoro' }));
  expect(utterances).toHaveLength(1);

  await behave();
  await misbehave({ bytesPerSecond: 400_000 });
  const asked = jest.spyOn(files, 'download');
  const cancelled = pack.downloadAll();
  while (!(pack.together().progress > 0.6)) await rest(5);
  await pack.cancelDownload();
  await cancelled;
  expect(pack.together().status).toBe('missing');

  await behave();
  asked.mockClear();
  await Promise.all([pack.downloadAll(), pack.downloadAll()]);
  expect(asked.mock.calls[0][0].resumeAt).toBeGreaterThan(0);
  expect(pack.together()).toEqual({ status: 'ready', progress: 1 });
});

test('who speaks: the chosen voice, the language’s own, or the phone', async () => {
  const app = startApp();
  const { ttsProvider, voicePlayers, utterances, voicePreferencesService, hear } = app;
  await hear(ttsProvider.speak('Hello.', { language: 'en-GB' }));
  await voicePreferencesService.setVoice(app.getVoiceById('bf_emma')!);
  await hear(ttsProvider.speak('Hello.', { language: 'en-US' }));
  await hear(ttsProvider.speak('Hello.', { voiceId: 'af_sol', language: 'en' }));
  await hear(ttsProvider.speak('Guten Tag.', { language: 'de' }));
  const [nova, emma, sol] = [7, 21, 1].map(pitchOf);
  expect(voicePlayers).toHaveLength(3);
  voicePlayers.forEach((player, i) =>
    expect(Math.abs(pitch(player) - [nova, emma, sol][i])).toBeLessThan(5),
  );
  expect(utterances.map(({ text }) => text)).toEqual(['Guten Tag.']);
  // The two versions were never in memory together.
  expect([...app.voicesInMemory]).toEqual([`${FOLDER}/v1.1`]);
});

test('a text is heard before it is made to its end, and a stop ends it at once', async () => {
  const { ttsProvider, voicePlayers, utterances, clock } = startApp();
  const events: string[] = [];
  const text = 'This is the first sentence. '.repeat(60);
  const speech = ttsProvider.speak(text, {
    onStart: () => events.push('start'),
    onDone: () => events.push('done'),
  });
  while (!voicePlayers[0]?.samples.length) await rest(1);
  await ttsProvider.stop();
  await speech;
  const { length } = voicePlayers[0].samples;
  await clock.advance(60_000);
  expect(voicePlayers).toEqual([{ samples: expect.objectContaining({ length }), isOpen: false }]);
  expect(events).toEqual(['start']);
  expect(utterances).toEqual([]);
});

test('a text can be played from a file, which doesn’t stay', async () => {
  const { ttsProvider, voicePlayers, hear } = startApp();
  const { playSoundFile: play } = require('./playSoundFile') as typeof import('./playSoundFile');
  const written = jest.spyOn(files, 'write');
  await hear(ttsProvider.speak('Hello. How are you?', { language: 'en', voiceId: 'af_sol', play }));
  const [path, sound] = written.mock.lastCall!;
  const { samples } = wavPcm16(sound as Uint8Array)!;
  expect(Math.abs(pitch({ samples: Array.from(samples) }) - pitchOf(1))).toBeLessThan(5);
  expect(voicePlayers).toEqual([]);
  expect(await files.info(path)).toMatchObject({ exists: false });
});

test('what was stopped or replaced while its voice was loading is never heard', async () => {
  const { ttsProvider, voiceEngine, voicePlayers, voicesInMemory, utterances, hear } = startApp();
  const load = voiceEngine.load;
  let goOn = () => {};
  const slow = () =>
    jest.spyOn(voiceEngine, 'load').mockImplementationOnce(async (folder) => {
      await new Promise<void>((done) => (goOn = done));
      return load(folder);
    });
  const loading = slow();
  const stopped = ttsProvider.speak('Stopped.', { voiceId: 'af_nova' });
  while (!loading.mock.calls.length) await rest(1);
  const stop = ttsProvider.stop();
  goOn();
  await Promise.all([stop, stopped]);
  expect(voicePlayers).toEqual([]);

  loading.mockClear();
  slow();
  const replaced = ttsProvider.speak('Replaced.', { voiceId: 'af_sol' });
  while (!loading.mock.calls.length) await rest(1);
  const heard = ttsProvider.speak('Heard.', { voiceId: 'af_nova' });
  goOn();
  await hear(heard);
  await replaced;
  expect(voicePlayers).toHaveLength(1);
  expect(Math.abs(pitch(voicePlayers[0]) - pitchOf(7))).toBeLessThan(5);
  expect(voicesInMemory.size).toBe(1);
  expect(utterances).toEqual([]);
});

test('the phone takes over from a voice that fails, and gets its memory back', async () => {
  const { ttsProvider, voiceEngine, voicesInMemory, setActive, clock, utterances, hear } =
    startApp();
  jest.spyOn(voiceEngine, 'load').mockRejectedValueOnce(new Error('Out of memory'));
  await hear(ttsProvider.speak('Hello.'));
  expect(utterances.map(({ text }) => text)).toEqual(['Hello.']);

  const speech = ttsProvider.speak('Turn left.');
  while (!voicesInMemory.size) await rest(1);
  await rest(20);
  setActive(false);
  await hear(speech);
  expect(voicesInMemory.size).toBe(1);
  while (voicesInMemory.size) await clock.advance(10_000);
  expect(utterances).toHaveLength(1);
});

test('voices that are removed leave nothing behind, and the choice is kept', async () => {
  const {
    voiceModelManager: pack,
    ttsProvider,
    voicePreferencesService,
    hear,
    ...app
  } = startApp();
  await pack.initialize();
  expect(pack.together().status).toBe('ready');
  expect(await pack.getStorageUsed()).toBeGreaterThan(500_000);
  await hear(ttsProvider.speak('Hello.'));
  await pack.deleteAll();
  expect([...app.voicesInMemory]).toEqual([]);
  expect((await files.info(FOLDER)).exists).toBe(false);
  expect(await pack.getStorageUsed()).toBe(0);
  await hear(ttsProvider.speak('Hello.', { language: 'en' }));
  expect(app.utterances).toHaveLength(1);
  await voicePreferencesService.load();
  expect(voicePreferencesService.getState()).toEqual({ en: 'bf_emma' });
});
