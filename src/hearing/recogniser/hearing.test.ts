import { audioModes } from '@/platform/sound/audioMode.node';
import { microphone, spokenSound } from '@/platform/hearing/voiceCapture.node';
import { configureAudioSession, resetAudioSession } from './audioSession';
import { subscribeMicLevel } from './micLevel';
import { normalizeWhisperLang, toSenseVoiceLanguage, toWhisperLanguage } from './modelLanguage';
import { loadErrorDetail } from './modelLoadError';
import { isRecording, startRecording } from './recording';
import { pcmHasSpeech } from './speechPresence';

beforeEach(() => void jest.spyOn(console, 'log').mockImplementation());

test('speech stands out from silence and from a steady noise', () => {
  const frames = (...levels: number[]) =>
    Int16Array.from({ length: levels.length * 480 }, (_, i) => levels[Math.floor(i / 480)]);
  const quiet = Array<number>(30).fill(0);
  expect(pcmHasSpeech(frames(...quiet, 20, 20, 20))).toBe(false);
  expect(pcmHasSpeech(frames(20, ...quiet, 20, ...quiet, 20, 20))).toBe(true);
  expect(pcmHasSpeech(frames(...quiet.map(() => 5000)))).toBe(false);
  expect(pcmHasSpeech(new Int16Array(100))).toBe(false);
});

test.each([
  ['zh-HK', 'yue', 'zh'],
  ['yue-HK', 'yue', 'zh'],
  ['zh_CN', 'auto', 'zh'],
  ['fil-PH', 'auto', 'tl'],
  ['nb-NO', 'auto', 'no'],
  ['en-US', 'en', 'en'],
])('models call %s "%s" and "%s"', (tag, senseVoice, whisper) => {
  expect([toSenseVoiceLanguage(tag), toWhisperLanguage(tag)]).toEqual([senseVoice, whisper]);
});

test('a language is read from what whisper writes', () => {
  expect(['<|sw|>', ' EN', '', 'english'].map(normalizeWhisperLang)).toEqual([
    'sw',
    'en',
    null,
    null,
  ]);
});

test('why a model did not load is short and names no folders', () => {
  expect(loadErrorDetail(new Error('Error:  no (/data/a b/tokens.txt)'))).not.toMatch(/^Error/);
  expect(loadErrorDetail('open "/data/user/0/model.onnx"\n  failed')).toBe(
    'open "model.onnx" failed',
  );
  expect(loadErrorDetail('x'.repeat(200))).toHaveLength(158);
  expect(loadErrorDetail({})).toBe('unknown error');
});

test('a new recording ends the one before, whose owner can no longer stop it', async () => {
  microphone.sounds = [spokenSound, spokenSound];
  const first = await startRecording();
  const second = await startRecording('communication');
  expect(await first.stop()).toBeNull();
  expect([microphone.isOn, isRecording()]).toEqual([true, true]);
  expect(await second.cut()).toMatch(/turnclip-.*\.wav$/);
  expect(await second.stop()).toMatch(/\.wav$/);
  expect([microphone.isOn, isRecording()]).toEqual([false, false]);
});

test('a microphone that is released while it is switched on goes off again', async () => {
  const starting = startRecording();
  const released = starting.then((recording) => recording.cancel());
  await released;
  expect(microphone.isOn).toBe(false);
});

test('the level falls to nothing with the end of a recording', async () => {
  const levels: number[] = [];
  const forget = subscribeMicLevel((level) => levels.push(level));
  const recording = await startRecording();
  microphone.starts.at(-1)!.onLevel!(7);
  await recording.cancel();
  forget();
  expect(levels).toEqual([1, 0]);
});

test('the audio mode is set once until a recording has changed it', async () => {
  resetAudioSession();
  audioModes.length = 0;
  await configureAudioSession();
  await configureAudioSession();
  expect(audioModes).toEqual(['playback']);
  await (await startRecording()).cancel();
  await configureAudioSession();
  expect(audioModes).toEqual(['playback', 'playback']);
});
