import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { speechEngine } from '@/platform/hearing/speechEngine';
import { spokenSound } from '@/platform/hearing/voiceCapture.node';
import { pcm16ToWav } from '@/platform/sound/wav';
import { tinySpeechModels } from '../../../server/models/tinySpeechModels';
import type { SpeechModelEngine } from '../speechModel.types';
import { createModelRecogniser } from './modelRecogniser';

const PHRASE = 'take me to the station';
const made: { id: string; path: string }[] = [];
const ENGINES: Record<string, SpeechModelEngine> = {
  en: 'sense_voice',
  de: 'whisper',
  fr: 'whisper',
  sw: 'whisper_sw',
  is: 'omnilingual',
};

const recogniser = createModelRecogniser({
  downloaded: async () => made,
  engineFor: (tag) => ENGINES[tag.slice(0, 2)] ?? null,
  cleanup: (text) => `${text}.`,
});

let clips = 0;
async function clip(sound = spokenSound): Promise<string> {
  const path = `${files.cache}turn${++clips}.wav`;
  await files.write(path, pcm16ToWav(sound));
  return path;
}

let log: jest.SpyInstance;
beforeAll(async () => {
  for (const [id, model] of Object.entries(tinySpeechModels(PHRASE))) {
    const path = `${files.documents}${id}`;
    await files.makeDirectory(path);
    for (const [name, data] of Object.entries(model)) await files.write(`${path}/${name}`, data);
    made.push({ id, path });
  }
});
beforeEach(() => {
  log = jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'error').mockImplementation();
});
afterEach(async () => {
  await recogniser.unloadSherpaStt();
  jest.restoreAllMocks();
});

test.each(['en-US', 'de-DE', 'sw-KE', 'is-IS'])(
  'a recording in %s is heard, deleted, and not written to the log',
  async (tag) => {
    const spoken = await clip();
    expect(await recogniser.transcribeClip(spoken, tag)).toBe(`${PHRASE}.`);
    expect((await files.info(spoken)).exists).toBe(false);
    expect(log.mock.calls.flat().join()).toContain(`heard ${PHRASE.length} characters`);
    expect(log.mock.calls.flat().join()).not.toContain('station');
  },
);

test('silence and a language without a model give no text', async () => {
  const create = jest.spyOn(speechEngine, 'recogniser');
  expect(await recogniser.transcribeClip(await clip(), 'km-KH')).toBe('');
  expect(create).not.toHaveBeenCalled();
  expect(await recogniser.transcribeClip(await clip(new Int16Array(32_000)), 'en')).toBe('');
});

test('a model that hears is not taken away, and one is in memory at a time', async () => {
  const create = speechEngine.recogniser;
  const events: string[] = [];
  jest.spyOn(speechEngine, 'recogniser').mockImplementation(async (model, options) => {
    const real = await create(model, options);
    const name = options.language;
    events.push(`load ${name}`);
    return {
      async transcribe(wav) {
        await clock.wait(20);
        const heard = await real.transcribe(wav);
        events.push(`heard ${name}`);
        return heard;
      },
      async destroy() {
        events.push(`free ${name}`);
        await real.destroy();
      },
    };
  });
  const first = recogniser.transcribeClip(await clip(), 'de-DE');
  const second = recogniser.transcribeClip(await clip(), 'de-DE');
  const removal = recogniser.unloadSherpaStt();
  const third = recogniser.transcribeClip(await clip(), 'fr-FR');
  const found = recogniser.detectSpokenLanguage(await clip());
  expect(await Promise.all([first, second, third])).toEqual(Array(3).fill(`${PHRASE}.`));
  await removal;
  expect(await found).toEqual({ language: 'en', text: PHRASE });
  expect(events).toEqual([
    ...['load de', 'heard de', 'heard de', 'free de'],
    ...['load fr', 'heard fr', 'free fr'],
    ...['load ', 'heard '],
  ]);

  // Not for a look at the camera, though for a walk with another app in front.
  setActive(false);
  await clock.advance(50_000);
  expect(events.at(-1)).toBe('heard ');
  for (let waits = 0; waits < 2; waits++) await clock.advance(60_000);
  expect(events.at(-1)).toBe('free ');
  setActive(true);
});

test('a model that fails to load is tried three times, then says why without its folders', async () => {
  const fail = new Error('Error: cannot read file:///data/user/0/app/files/model.int8.onnx');
  const create = jest.spyOn(speechEngine, 'recogniser').mockRejectedValue(fail);
  const loading = recogniser.transcribeClip(await clip(), 'en-US');
  const failure = expect(loading).rejects.toMatchObject({
    code: 'sherpa-model-load-failed',
    language: 'en-US',
    detail: 'cannot read model.int8.onnx',
  });
  while (!create.mock.calls.length) await clock.wait(1);
  await clock.advance(2000);
  await failure;
  expect(create).toHaveBeenCalledTimes(3);
  create.mockRestore();
  expect(await recogniser.initSherpaStt('en-US')).toBe(true);
});
