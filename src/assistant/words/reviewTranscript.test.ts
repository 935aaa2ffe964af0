/*
 * Checks how the model's verdicts and corrections are read, and what happens when they are of no
 * use. The parsers are tested on raw answers, the two asking functions on a mocked model that
 * gives an answer or fails. The last test looks at the wording of the correction prompts without
 * any request.
 */
import { generateResponse } from '../llmInferenceService';
import {
  correctTranscript,
  parseCompletenessReview,
  parseTranscriptCorrection,
  reviewTranscriptCompleteness,
} from './reviewTranscript';
import { buildTranscriptCorrectionPrompt } from './transcriptPrompts';

jest.mock('../llmInferenceService', () => ({ generateResponse: jest.fn() }));
const model = jest.mocked(generateResponse);
let warn: jest.SpyInstance;
// Mock and spy are renewed before each test, so the checks on calls see only those of their own
// test.
beforeEach(() => {
  model.mockReset();
  warn = jest.spyOn(console, 'warn').mockImplementation();
});

test.each([
  ['{"complete": false}', false],
  ['Complete : TRUE', true],
  ['partial', false],
  [' complete ', true],
  ['maybe', null],
])('whether a thought is complete: %s', (answer, verdict) => {
  expect(parseCompletenessReview(answer)).toBe(verdict);
});

test('speech is held back only when the model says so', async () => {
  const review = (text = 'and then we') => reviewTranscriptCompleteness(text, 'en');
  expect(await review('  ')).toBe(true);
  expect(model).not.toHaveBeenCalled();
  model.mockResolvedValueOnce('{"complete":false}').mockResolvedValueOnce('maybe');
  model.mockRejectedValueOnce(new Error('stopped'));
  // The awaits in the array run from left to right, so the reviews meet the queued answers in
  // order: a clear no, an unclear answer, a failure.
  expect([await review(), await review(), await review()]).toEqual([false, true, true]);
});

// The second answer is cut off, so only its quoted string is parsed. The third has a raw line
// break, which JSON forbids even there, so the text between the quotes is taken as it is.
test.each([
  ['{"text": " Hello. "}', 'Hello.'],
  ['Sure: {"text": "Say \\"hi\\"", ', 'Say "hi"'],
  ['{"text": "two\nlines"}', 'two\nlines'],
  ['{"text": ""}', null],
  ['null', null],
  ['Hello.', null],
])('the text of a correction: %j', (answer, text) => {
  expect(parseTranscriptCorrection(answer)).toBe(text);
});

// Both limits are inclusive: 5 / 10 = 0.5 and 16 / 10 = 1.6 are taken, 4 and 17 letters are not.
test.each([
  [4, false],
  [5, true],
  [16, true],
  [17, false],
])('ten letters corrected to %d', async (length, isTaken) => {
  const correction = 'b'.repeat(length);
  model.mockResolvedValueOnce(JSON.stringify({ text: correction }));
  // The spaces must not count: measured against 12 characters, 17 letters would give about 1.42
  // and pass.
  expect(await correctTranscript(` ${'a'.repeat(10)} `, 'en')).toBe(
    isTaken ? correction : 'a'.repeat(10),
  );
  // What was said is nobody else's business.
  expect(JSON.stringify(warn.mock.calls)).not.toMatch(/aaa|bbb/);
});

test('a failed correction keeps the text', async () => {
  model.mockRejectedValueOnce(new Error('stopped'));
  expect(await correctTranscript(' Hallo ', 'de')).toBe('Hallo');
});

// The bolder prompt needs a language to name, so "auto" gets the ordinary one although `noisy` is
// set.
test('rough speech in a known language is mended more boldly, and a photo is not speech', () => {
  const prompt = (language: string, kind: 'speech' | 'ocr') =>
    buildTranscriptCorrectionPrompt('x', language, kind, { noisy: true });
  expect(prompt('sw', 'speech')).toMatch(/in Swahili from a noisy .*\n\nTranscript: x$/);
  expect(prompt('auto', 'speech')).toMatch(/live speech.* Keep the original language,/);
  expect(prompt('de', 'ocr')).toMatch(/photo.* Keep the German language,.*\n\nText: x$/);
});
