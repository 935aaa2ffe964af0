import { normalizeZhScript, toTraditional, zhScriptForLocale } from './chineseScript';
import { cleanupTranscript, isTooLongForClip } from './cleanupTranscript';
import { collapseRepeats } from './collapseRepeats';
import { expectedScriptShare } from './scriptShare';

const times = (count: number, words: string) => Array(count).fill(words).join(' ');

test.each([
  [times(4, 'go'), 'go', 0],
  [times(3, 'go'), 'go go go', 0],
  [`I want to ${times(8, 'go')} to the station`, 'I want to go to the station', 1],
  ['Hello, hello. Hello! hello', 'Hello,', 0],
  ['谢谢谢谢', '谢', 0],
  [`${times(8, 'x y z')} done`, 'x y z done', 3],
  ['Room 5 5 5 5', 'Room 5 5 5 5', 0],
  ['Call 1 2 1 2 1 2 1 2', 'Call 1 2 1 2 1 2 1 2', 0],
])('%p is heard as %p', (said, text, loopTokens) => {
  expect(collapseRepeats(said)).toMatchObject({ text, loopTokens });
});

test.each([
  ['whisper', 'en-US', '[music] ♪♪', ''],
  ['whisper', 'en-US', '(laughs) Where is the station [applause', 'Where is the station'],
  ['sense_voice', 'en-US', '[sic] so it is', '[sic] so it is'],
  ['whisper', 'en-US', times(8, 'go'), null],
  ['omnilingual', 'hi-IN', 'where is it', null],
  ['omnilingual', 'hi-IN', 'स्टेशन कहाँ है', 'स्टेशन कहाँ है।'],
  ['omnilingual', 'fa-IR', 'ایستگاه کجاست؟”', 'ایستگاه کجاست؟”'],
  ['whisper', 'zh-TW', '车站在哪里', '車站在哪裡'],
  ['sense_voice', 'zh-CN', '車站在哪裡', '车站在哪里'],
] as const)('%s in %s makes of %p: %p', (engine, language, raw, expected) => {
  expect(cleanupTranscript(raw, { engine, language })).toBe(expected);
});

test('nobody says more than fits into the time', () => {
  expect(isTooLongForClip('a'.repeat(192), 'en-US', 4)).toBe(false);
  expect(isTooLongForClip('a'.repeat(193), 'en-US', 4)).toBe(true);
  expect(isTooLongForClip('字'.repeat(97), 'zh-CN', 4)).toBe(true);
  expect(isTooLongForClip('a'.repeat(999), 'en-US')).toBe(false);
});

test('the script of a text tells whether it can be the language', () => {
  expect(expectedScriptShare('hello', 'ja-JP')).toBe(0);
  expect(expectedScriptShare('hello 世界', 'zh-CN')).toBe(1);
  expect(expectedScriptShare('Zdravo', 'sr-RS')).toBe(1);
  expect(expectedScriptShare('1234', 'en-US')).toBeNull();
  expect(expectedScriptShare('שלום', 'he-IL')).toBeNull();
});

test('Chinese is written in the script of the place', () => {
  const scripts = ['zh-Hant-HK', 'zh_TW', 'yue', 'zh-Hans-HK', 'cmn-Hant', 'ja-JP'];
  expect(scripts.map(zhScriptForLocale)).toEqual(['hk', 'tw', 'hk', 'simplified', 'tw', null]);
  // One simplified character stands for several traditional ones: the phrase decides.
  expect(toTraditional('头发和发现')).toBe('頭髮和發現');
  expect(normalizeZhScript('皇后大道', 'zh-TW')).toBe('皇后大道');
  expect(normalizeZhScript('头发', 'en-US')).toBe('头发');
});
