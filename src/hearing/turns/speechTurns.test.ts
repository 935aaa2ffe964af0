import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';
import { played } from '@/platform/sound/shortSound.node';
import { microphone, spokenSound } from '@/platform/hearing/voiceCapture.node';
import { refreshSpeechPacks } from '../capability/speechPacks';
import { ownModels } from '../recogniser/ownModels';
import { PushToTalkCapture, type PushToTalkOptions } from './pushToTalkCapture';
import { isListening, openTurn, stopListening } from './speechService';
import type { SpeechTurnOptions } from './speechTurn.types';

jest.mock('@/core/location/googlePlayServices', () => ({ googlePlayServices: async () => true }));

/** Everything that a turn tells, in order. */
function listener(options: SpeechTurnOptions = {}) {
  const told: string[] = [];
  const turn = openTurn({
    onPartialResult: ({ text }) => told.push(`… ${text}`),
    onFinalResult: ({ text }) => told.push(text),
    onError: ({ message }) => told.push(`! ${message}`),
    onEnd: () => told.push('end'),
    ...options,
  });
  turn.started.catch((error: Error) => told.push(`failed: ${error.message}`));
  return { told, turn };
}

/** Recordings are real files. */
const filesWritten = () => new Promise((done) => setTimeout(done, 30));

/** Own models that hear these words, clip by clip. */
function models(...words: string[]) {
  jest.spyOn(ownModels, 'isSherpaSttReady').mockResolvedValue(true);
  jest.spyOn(ownModels, 'initSherpaStt').mockResolvedValue(true);
  jest.spyOn(ownModels, 'transcribeClip').mockImplementation(async () => words.shift() ?? '');
  microphone.sounds = Array(20).fill(spokenSound);
}

beforeEach(async () => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'error').mockImplementation();
  Object.assign(recogniserPhone, { allowed: true, offered: [], installed: [], hearings: [] });
  setNetwork({ connected: true, reachable: true });
  await refreshSpeechPacks({ force: true });
});

afterEach(async () => {
  expect([isListening(), microphone.isOn]).toEqual([false, false]);
  jest.restoreAllMocks();
});

test('what is said comes word by word, and the last words after the stop', async () => {
  const { told, turn } = listener();
  await turn.started;
  recogniserPhone.say('five days in Lisbon');
  await clock.advance(300);
  expect(told).toEqual(['… five', '… five days']);
  await turn.stop();
  expect(told.slice(2)).toEqual(['five days in Lisbon', 'end']);
});

test.each(['isSherpaSttReady', 'initSherpaStt'] as const)(
  'a stop or an abort while the phone is still getting ready leaves no microphone on: %s',
  async (step) => {
    models();
    for (const how of ['stop', 'abort'] as const) {
      let ready = (_: boolean) => {};
      jest.spyOn(ownModels, step).mockReturnValueOnce(new Promise((done) => (ready = done)));
      const { told, turn } = listener({ optimizeFor: 'translation' });
      await clock.advance(10);
      void turn[how]();
      await clock.advance(10);
      expect(microphone.isOn).toBe(false);
      ready(true);
      await filesWritten();
      expect([told, microphone.isOn]).toEqual([how === 'stop' ? ['end'] : [], false]);
    }
  },
);

test('words of one turn never reach the next', async () => {
  const first = listener();
  await first.turn.started;
  recogniserPhone.say('to the station');
  await clock.advance(130);
  const second = listener();
  await clock.advance(500);
  recogniserPhone.say('a table for two');
  await clock.advance(600);
  await stopListening();
  expect(first.told.slice(-2)).toEqual(['to the station', 'end']);
  expect(second.told.at(-2)).toBe('a table for two');
  expect(second.told.join()).not.toContain('station');
});

test('silence is borne, and a lost network changes what hears', async () => {
  const { told, turn } = listener();
  await turn.started;
  for (let i = 0; i < 3; i++) {
    recogniserPhone.say({ error: 'no-speech' });
    await clock.advance(400);
  }
  expect([told, recogniserPhone.hearings.length]).toEqual([[], 4]);

  models('where is the museum');
  jest
    .spyOn(ownModels, 'initSherpaStt')
    .mockImplementation(() => clock.wait(3000).then(() => true));
  recogniserPhone.say({ error: 'network' });
  await clock.advance(10);
  // What is said while the model loads isn't lost.
  expect(microphone.isOn).toBe(true);
  await clock.advance(4100);
  await turn.stop();
  expect(told).toEqual(['… where is the museum', 'where is the museum', 'end']);
});

test('a stop between two hearings has no last words to wait for', async () => {
  const { told, turn } = listener();
  await turn.started;
  recogniserPhone.say({ error: 'no-speech' });
  await clock.advance(100);
  await turn.stop();
  expect(told).toEqual(['end']);
});

test('a phone that can’t hear says why', async () => {
  jest.spyOn(ownModels, 'isSherpaSttReady').mockResolvedValue(false);
  const offline = listener({ language: 'fr-FR', optimizeFor: 'translation' });
  await clock.advance(10);
  recogniserPhone.allowed = false;
  const refused = listener();
  await clock.advance(10);
  expect([...offline.told, ...refused.told]).toEqual([
    'failed: Voice for French needs internet on this phone.',
    expect.stringMatching(/^failed: Allow the microphone/),
  ]);
});

test('clips become sentences, and a pause ends one', async () => {
  models('we need two', 'tickets', '[music]', 'for tomorrow');
  const { told, turn } = listener({ optimizeFor: 'translation-duplex' });
  await turn.started;
  for (let clip = 0; clip < 3; clip++) {
    await clock.advance(4000);
    await filesWritten();
  }
  await turn.stop();
  expect(told).toEqual([
    '… we need two',
    '… we need two tickets',
    'we need two tickets',
    'for tomorrow',
    'end',
  ]);
  expect(microphone.starts.at(-1)?.source).toBe('communication');
});

describe('a button that is held', () => {
  function press(options: Partial<PushToTalkOptions> = {}) {
    const capture = new PushToTalkCapture();
    const told: string[] = [];
    const started = capture.start({
      profile: 'command',
      onSegment: (text, reason) => told.push(`${reason}: ${text}`),
      onPending: () => {},
      onFinished: (captured) => told.push(captured ? 'done' : 'nothing'),
      onUnavailable: ({ message }) => told.push(message),
      ...options,
    });
    return { capture, told, started };
  }

  test('gives everything that was said until its release, over several hearings', async () => {
    const { capture, told, started } = press();
    await clock.advance(600);
    await started;
    recogniserPhone.say('I would like');
    await clock.advance(500);
    recogniserPhone.say({ error: 'busy' });
    await clock.advance(500);
    recogniserPhone.say('a room with a view');
    await clock.advance(300);
    capture.stop();
    await clock.advance(10);
    expect(told).toEqual(['stop: I would like a room with a view', 'done']);
  });

  test.each([
    ['the network goes', { error: 'network' }],
    ['the phone hears nobody for a while', { error: 'no-speech' }],
  ])('keeps half a sentence when %s', async (_, interruption) => {
    models('museum please');
    const { capture, told, started } = press();
    await clock.advance(600);
    await started;
    recogniserPhone.say('take me to the old and beautiful');
    await clock.advance(620);
    recogniserPhone.say(interruption);
    await clock.advance(400);
    if (interruption.error === 'no-speech') recogniserPhone.say('museum please');
    await clock.advance(4100);
    capture.stop();
    await clock.advance(10);
    expect(told).toEqual(['stop: take me to the old museum please', 'done']);
  });

  test('ends quietly when it is released at once, and tells nobody once it is dropped', async () => {
    const short = press();
    short.capture.stop();
    expect(short.told).toEqual(['nothing']);
    await clock.advance(600);
    await short.started;

    const dropped = press();
    await clock.advance(600);
    await dropped.started;
    recogniserPhone.say('never mind');
    await clock.advance(200);
    dropped.capture.cancel();
    await clock.advance(5000);
    expect(dropped.told).toEqual([]);
  });

  test('nobody is told to speak while a model still loads', async () => {
    models('hello');
    jest.spyOn(ownModels, 'initSherpaStt').mockImplementation(async () => {
      if (clock.running() < loaded) await clock.wait(loaded - clock.running());
      return true;
    });
    const loaded = clock.running() + 3000;
    const before = played.times;
    const { capture, started } = press({ profile: 'translation' });
    await clock.advance(2900);
    expect([played.times, microphone.isOn]).toEqual([before, false]);
    await clock.advance(500);
    await started;
    expect([played.times, microphone.isOn]).toEqual([before + 1, true]);
    capture.cancel();
  });
});
