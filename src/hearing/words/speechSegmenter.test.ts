import { clock } from '@/platform/clock/clock';
import { findSmartCutIndex, splitAtSentenceBoundaries } from './cutPoints';
import { appendDictation, joinChunks, joinTextParts } from './joinText';
import { remainderAfterConsumed } from './remainderAfterConsumed';
import { ContinuousSpeechSegmenter, HELD_SPEECH, type SegmenterOptions } from './speechSegmenter';

function listening(options: Partial<SegmenterOptions> = {}) {
  const given: string[] = [];
  const segmenter = new ContinuousSpeechSegmenter({
    ...HELD_SPEECH,
    ...options,
    onSegment: (text, reason) => given.push(`${reason}: ${text}`),
  });
  return { segmenter, given };
}

test.each([
  ['hello world', 'Hello, world. How are', 'How are'],
  ['hello world', 'Hello worldwide tour', 'tour'],
  ['hello world', 'hello worldwide tour', 'tour'],
  ['I will take the mark', 'I will take the market street', 'street'],
  ['twenty five euros', '25 euros and then we go', 'and then we go'],
  ['it costs 5', 'it costs five and a half', 'and a half'],
  ['我想去', '我想去。北京', '北京'],
  ['我想', '我想去北京', '去北京'],
  ['a b', 'a', ''],
])('after %p, of %p remains %p', (consumed, text, rest) => {
  expect(remainderAfterConsumed(text, consumed)).toBe(rest);
});

test('texts are cut where a speaker pauses, and joined as their script wants', () => {
  const market = 'Okay, so we went to the market and bought';
  expect(market.slice(findSmartCutIndex(market))).toBe(' bought');
  const parts = splitAtSentenceBoundaries('One two three four. '.repeat(25), 220);
  expect(parts.every((part) => part.length <= 220 && part.endsWith('.'))).toBe(true);
  expect(splitAtSentenceBoundaries('x'.repeat(500), 220).map(({ length }) => length)).toEqual([
    220, 220, 60,
  ]);
  expect(joinChunks('你好', '世界')).toBe('你好世界');
  expect(joinChunks('안녕', '세계')).toBe('안녕 세계');
  expect(appendDictation('Note ', '  ')).toBe('Note ');
  expect(joinTextParts(['a ', '', ' b'], 'zh-CN')).toBe('ab');
});

test('a sentence is given out once it is sure, and not again when its words are rewritten', () => {
  const { segmenter, given } = listening({ sentenceFlushChars: 5 });
  segmenter.handlePartial('I arrived at the hotel. The room');
  expect(given).toEqual([]);
  segmenter.handlePartial('I arrived at the hotel. The room is quite fine');
  expect(given).toEqual(['sentence: I arrived at the hotel.']);
  segmenter.handlePartial('I arrived at the Hotel. The room is quite fine, thanks');
  expect(segmenter.getPendingText()).toBe('The room is quite fine thanks');
  segmenter.handleFinal('I arrived at the Hotel. The room is quite fine, thanks.');
  expect(given.slice(1)).toEqual(['sentence: The room is quite fine thanks.']);
});

test('silence, length and time cut what has no end', async () => {
  const { segmenter, given } = listening({ pauseMs: 2500 });
  segmenter.handlePartial('a'.repeat(59) + '.');
  await clock.advance(600);
  expect(given).toEqual([]);
  await clock.advance(100);
  expect(given.pop()).toMatch(/^soft_pause/);

  segmenter.reset();
  segmenter.handlePartial('short');
  await clock.advance(2500);
  expect(given.pop()).toBe('pause: short');

  segmenter.reset();
  segmenter.handlePartial('word '.repeat(80) + 'last');
  expect(given.pop()).toMatch(/^size/);
  expect(segmenter.getPendingText()).toBe('last');

  segmenter.reset();
  for (let second = 0; second < 10; second++) {
    segmenter.handlePartial('on and on '.repeat(second + 1).trim());
    await clock.advance(1000);
  }
  expect(given.pop()).toMatch(/^time/);
});

test('what is left at the end is handed over, a restart in between included', async () => {
  const { segmenter, given } = listening();
  segmenter.handlePartial('we would like');
  segmenter.noteUtteranceRestart();
  segmenter.handlePartial('two beds');
  expect(segmenter.drain()).toBe('we would like two beds');
  await clock.advance(60_000);
  expect([segmenter.getPendingText(), given]).toEqual(['', []]);
});
