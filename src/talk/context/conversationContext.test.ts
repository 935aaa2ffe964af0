/*
 * Checks how earlier turns are selected, how a model's answer becomes a resolved command, and what
 * happens when the model is of no use. The model is a mock that is reset before each test and
 * reported as ready, so no initialization runs. Times are counted back from a fixed NOW, which is
 * passed in or put in place of the clock.
 */
import { generateResponse } from '@/assistant/llmInferenceService';
import { modelManager } from '@/assistant/modelManager';
import { clock } from '@/platform/clock/clock';

import type { CommandHistoryEntry } from '../history/commandHistory.types';
import {
  applyConversationContext,
  resolveConversationContext,
  setConversationExchangesFromHistory,
  toConversationExchanges,
} from './conversationContext';

jest.mock('@/assistant/llmInferenceService', () => ({ generateResponse: jest.fn() }));
const model = jest.mocked(generateResponse);
let warn: jest.SpyInstance;
beforeEach(() => {
  model.mockReset();
  jest.spyOn(modelManager, 'isReady').mockReturnValue(true);
  warn = jest.spyOn(console, 'warn').mockImplementation();
});

const NOW = Date.UTC(2027, 4, 10);
/**
 * Minutes count back from NOW, so a negative number gives an entry of the future.
 */
const said = (text: string, minutes: number, more = {}): CommandHistoryEntry => ({
  id: text,
  timestamp: NOW - minutes * 60_000,
  text,
  command: 'AnswerQuestion',
  success: true,
  ...more,
});
const exchanges = toConversationExchanges([said('plan a trip to Kyoto', 1)], { now: NOW });

test('the assistant reads the last four turns of half an hour, the oldest first', () => {
  // 47 times five characters and the 14 that follow make 249, over the limit of 240. The cut keeps
  // 239, which ends in "and ", and the trailing space goes before the ellipsis is added.
  const long = { answer: `${'word '.repeat(47)}and more words` };
  const history = [
    said('from the future', -1),
    said('five', 1, long),
    said(' ', 2),
    said('four', 3, { reply: { text: 'Here you are.' } }),
    said('three', 4),
    said('two', 5),
    said('one', 6),
    said('long ago', 31),
  ];
  // The future entry, the blank one and the one 31 minutes old drop out. Five remain, and the
  // limit of four drops "one", the oldest of them.
  const read = toConversationExchanges(history, { now: NOW });
  expect(read.map(({ text }) => text)).toEqual(['two', 'three', 'four', 'five']);
  expect(read.map(({ reply }) => reply)).toEqual([
    undefined,
    undefined,
    'Here you are.',
    `${'word '.repeat(47)}and…`,
  ]);
});

// The message has 11 characters, so a rewrite may have 3 * 11 + 60 = 93. Thirty times "and " makes
// 119 after trimming and is refused. "And hotels" is refused because it differs only in case and
// punctuation.
test.each([
  ['a rewrite', { needs_context: true, command: ' Hotels  in Kyoto ' }, 'Hotels in Kyoto'],
  ['yes in words', { needs_context: 'true', command: 'Hotels in Kyoto' }, 'Hotels in Kyoto'],
  ['no need', { needs_context: false, command: 'Hotels in Kyoto' }, 'and hotels?'],
  ['the same words', { needs_context: true, command: 'And hotels' }, 'and hotels?'],
  ['far too much', { needs_context: true, command: 'and '.repeat(30) }, 'and hotels?'],
])('%s', async (_, answer, resolvedText) => {
  const summary = 'A trip to Kyoto.';
  // The words around the object make the first JSON.parse fail, so the search for braces is tested
  // too.
  model.mockResolvedValue(`Sure! ${JSON.stringify({ ...answer, summary })}.`);
  expect(await resolveConversationContext(' and hotels? ', exchanges)).toEqual({
    originalText: 'and hotels?',
    resolvedText,
    summary,
  });
  expect(model.mock.calls[0][0]).toContain('Traveller: "plan a trip to Kyoto"\nApp: "Done."');
});

test('a request stays as said when there is nothing before it, or the assistant fails', async () => {
  expect(await resolveConversationContext('and hotels?', [])).toBeNull();
  expect(model).not.toHaveBeenCalled();
  // An answer without JSON gives null silently, while a rejection is caught and logged, hence one
  // warning for two failures.
  model.mockResolvedValueOnce('I do not know').mockRejectedValueOnce(new Error('no memory'));
  expect(await resolveConversationContext('and hotels?', exchanges)).toBeNull();
  expect(await resolveConversationContext('and hotels?', exchanges)).toBeNull();
  expect(warn).toHaveBeenCalledTimes(1);
});

test('what was said is forgotten after half an hour, also when nothing was said since', async () => {
  const now = jest.spyOn(clock, 'now').mockReturnValue(NOW);
  setConversationExchangesFromHistory([said('plan a trip to Kyoto', 1)]);
  model.mockResolvedValue('{}');
  await applyConversationContext('and hotels?');
  // The entry is now 31 minutes old, so no exchanges remain and the model isn't asked a second
  // time.
  now.mockReturnValue(NOW + 30 * 60_000);
  await applyConversationContext('and hotels?');
  now.mockRestore();
  expect(model).toHaveBeenCalledTimes(1);
});

test('nobody waits for a slow assistant, which then makes room for the next request', async () => {
  let signal: AbortSignal | undefined;
  model.mockImplementation((_, options) => {
    signal = options?.signal;
    // This promise never settles, so only the timeout can end the wait.
    return new Promise(() => {});
  });
  expect(await resolveConversationContext('there', exchanges, { timeoutMs: 5 })).toBeNull();
  expect(signal?.aborted).toBe(true);
});
