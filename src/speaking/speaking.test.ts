import { audioModes } from '@/platform/sound/audioMode.node';
import { clock } from '@/platform/clock/clock';
import { speechPieces } from '@/platform/speaking/speechPieces';
import { systemVoice } from '@/platform/speaking/systemVoice';
import { utterances } from '@/platform/speaking/systemVoice.node';
import type { SystemVoiceInfo } from '@/platform/speaking/systemVoice.types';
import { setLocale } from '@/core/texts/texts';
import * as guide from './audioGuide';
import { pickBestSystemVoice } from './bestSystemVoice';
import { ttsProvider } from './ttsProvider';

const said = () => utterances.map(({ text }) => text);
const settle = () => clock.advance(0);

beforeEach(() => {
  utterances.length = 0;
  jest.spyOn(console, 'error').mockImplementation();
});
afterEach(async () => {
  jest.restoreAllMocks();
  await ttsProvider.stop();
});

test('without downloaded voices the phone speaks, with its best voice for the language', async () => {
  const events: string[] = [];
  const spoken = ttsProvider.speak('Guten Tag', {
    language: 'de-AT',
    voiceId: 'af_nova',
    rate: 3,
    onStart: () => events.push('start'),
    onDone: () => events.push('done'),
  });
  await settle();
  expect(ttsProvider.getActiveBackend()).toBe('system');
  expect(audioModes.at(-1)).toBe('playback');
  await clock.advance(1000);
  await spoken;
  expect(utterances).toMatchObject([{ text: 'Guten Tag', voice: 'calm-de', rate: 3, pitch: 1 }]);
  expect(events).toEqual(['start', 'done']);
  expect(ttsProvider.isSpeaking()).toBe(false);
});

test('only the newest text is heard, and who waits for an older one hears of its end', async () => {
  const ends: string[] = [];
  const speak = (text: string) =>
    ttsProvider.speak(text, { onStopped: () => ends.push(text) }).then(() => ends.push(`${text}.`));
  void speak('never begun');
  void speak('cut off');
  await settle();
  void speak('heard');
  await settle();
  expect(said()).toEqual(['cut off', 'heard']);
  expect(ttsProvider.isSpeaking()).toBe(true);
  await clock.advance(1000);
  expect(ends).toEqual(['never begun.', 'cut off', 'cut off.', 'heard.']);

  // A stop also reaches what is still on its way to the synthesiser.
  void speak('stopped in time');
  await ttsProvider.stop();
  await clock.advance(1000);
  expect(said()).toEqual(['cut off', 'heard']);
});

test('a synthesiser that fails says why, and the next text is spoken', async () => {
  const onError = jest.fn();
  jest.spyOn(systemVoice, 'speak').mockRejectedValueOnce(new Error(''));
  await expect(ttsProvider.speak('Hello', { onError })).rejects.toThrow('System TTS error');
  expect(onError).toHaveBeenCalledTimes(1);
  expect(ttsProvider.isSpeaking()).toBe(false);
  void ttsProvider.speak('Again');
  await settle();
  expect(said()).toEqual(['Again']);
});

describe('a guide', () => {
  test('speaks the language of the app, and stops where it cannot pause', async () => {
    setLocale('fr');
    void guide.speak('Bonjour');
    await settle();
    expect(utterances).toMatchObject([{ language: 'fr-FR', rate: 1.1 }]);
    await guide.pause();
    await clock.advance(5000);
    expect(guide.isPausedState()).toBe(true);
    expect(ttsProvider.isSpeaking()).toBe(true);
    await guide.resume();
    jest.spyOn(systemVoice, 'pause').mockRejectedValueOnce(new Error('not here'));
    jest.spyOn(console, 'warn').mockImplementation();
    await guide.pause();
    expect(ttsProvider.isSpeaking()).toBe(false);
    expect(guide.isPausedState()).toBe(false);
    setLocale('en');
  });

  test('leaves out empty sections', () => {
    const sections = { History: 'Old.', Food: '  ', Tips: 'Go early.' };
    expect(guide.buildFullGuideScript('Rome', sections)).toBe(
      'Welcome to Rome. ... History. Old. ... Tips. Go early.',
    );
  });
});

const voice = (identifier: string, language: string, quality = 'Default'): SystemVoiceInfo => ({
  identifier,
  name: identifier,
  language,
  quality,
});

test.each([
  [
    'the accent among equals',
    'en_US',
    'plain-us',
    [voice('plain-gb', 'en-GB'), voice('plain-us', 'en-us')],
  ],
  [
    'the sound before the accent',
    'en-US',
    'x.premium',
    [voice('us', 'en-US'), voice('x.premium', 'en_GB')],
  ],
  ['enhanced before plain', 'en', 'b', [voice('a', 'en'), voice('b', 'en', 'Enhanced')]],
  [
    'none that needs a network',
    'de',
    undefined,
    [voice('de-x-network', 'de-DE'), voice('en', 'en')],
  ],
])('the best voice of the phone: %s', (_, language, best, voices) => {
  expect(pickBestSystemVoice(voices, language)).toBe(best);
});

test('a long text is cut between sentences, else between words, and nothing is lost', () => {
  const text = `One. Two three. ${'word '.repeat(5)}${'x'.repeat(25)}`;
  const pieces = speechPieces(text, 20);
  expect(pieces.join('')).toBe(text);
  expect(pieces[0]).toBe('One. Two three. ');
  expect(pieces[1]).toBe('word word word word ');
  expect(Math.max(...pieces.map((piece) => piece.length))).toBe(20);
});
