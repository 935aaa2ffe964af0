/*
 * Checks that frames survive the way through JSON in the shape the app goes on with, and that
 * everything else is refused. The table pairs what another phone may write with what parseFrame
 * answers, null meaning that the whole line is dropped. The later tests cover the length limit,
 * the written order of the fields, and LineBuffer, which cuts the incoming text into lines before
 * any of it is parsed.
 */
import type { GroupFrame } from './frame.types';
import { encodeFrame, parseFrame } from './frames';
import { MAX_LINE_LENGTH } from './limits';
import { LineBuffer } from './lineBuffer';

const message = { type: 'message', sequence: 3, body: 'Hola', sourceLanguage: 'es', senderId: 0 };
const welcome = { type: 'welcome', hostLanguage: 'en', lastSequence: 0, participantCount: 1 };

test.each<[string, unknown, unknown]>([
  [
    'a join with odd numbers',
    { type: 'join', v: 1, secret: 'A', afterSequence: 3.7, extra: 1 },
    { type: 'join', v: 1, secret: 'A', afterSequence: 3 },
  ],
  [
    'a join with a name that is too long',
    { type: 'join', v: 1, secret: 'A', afterSequence: -5, name: 'x'.repeat(31) },
    { type: 'join', v: 1, secret: 'A', afterSequence: 0 },
  ],
  ['a join of another version', { type: 'join', v: '1', secret: 'A' }, null],
  ['a new name that is too long', { type: 'set_name', name: 'x'.repeat(31) }, null],
  ['a message without its time', message, { ...message, sentAt: 0 }],
  ['a message that says nothing', { ...message, body: '' }, null],
  ['a message without a number', { ...message, sequence: 0 }, null],
  ['a message of nobody', { ...message, senderId: -1 }, null],
  ['a welcome', { ...welcome, clientId: 1, name: '' }, { ...welcome, clientId: 1 }],
  ['a welcome to the guide', { ...welcome, clientId: 0 }, null],
  [
    'half a traveller',
    { type: 'participant_count', count: 2.9 },
    { type: 'participant_count', count: 2 },
  ],
  ['less than nobody', { type: 'participant_count', count: -1 }, null],
  ['an unknown refusal', { type: 'error', code: 'teapot' }, null],
  ['a name that every object has', { type: 'toString' }, null],
  ['a list', ['ping'], null],
  ['nothing', null, null],
])('reads %s', (_, written, read) => {
  expect(parseFrame(JSON.stringify(written))).toEqual(read);
});

// JSON.parse turns 1e400 into Infinity, which no reader accepts as a number. The padded ping is
// valid JSON and fails by its length alone.
test('no number is endless, and no line is', () => {
  expect(parseFrame('{"type":"participant_count","count":1e400}')).toBeNull();
  expect(parseFrame(`{"type":"ping"${' '.repeat(MAX_LINE_LENGTH)}}`)).toBeNull();
  expect(parseFrame('{"type":')).toBeNull();
});

test('writes the fields in their order, and leaves out what is missing', () => {
  // Given back to front on purpose: the order on the wire comes from the field table, not from the
  // object.
  const join: GroupFrame = { name: undefined, afterSequence: 2, secret: 'A', v: 1, type: 'join' };
  expect(encodeFrame(join)).toBe('{"type":"join","v":1,"secret":"A","afterSequence":2}\n');
});

test('lines arrive in pieces, and one that is too long ends it all', () => {
  const lines = new LineBuffer();
  expect(lines.feed('abc')).toEqual([]);
  expect(lines.feed('\na\r\nb\n\nc')).toEqual(['abc', 'a', 'b']);
  const longest = 'x'.repeat(MAX_LINE_LENGTH);
  expect(lines.feed(`\n${longest}\n`)).toEqual(['c', longest]);
  expect(lines.isPoisoned()).toBe(false);
  // No line end follows the long piece yet. The buffer has to give up by length alone, or a line
  // that never ends would grow without limit.
  lines.feed(`x\n${longest}x`);
  expect(lines.isPoisoned()).toBe(true);
  expect(lines.feed('\na\n')).toEqual([]);
  lines.reset();
  expect(lines.feed('a\n')).toEqual(['a']);
  // Here the line end arrives together with the text, and the line is still too long by one
  // character.
  lines.feed(`${longest}x\n`);
  expect(lines.isPoisoned()).toBe(true);
});
