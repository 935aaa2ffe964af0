/*
 * Holds the command history to its rules on order, length, what stays after a traveller leaves,
 * and storage that is damaged or cannot be read. A history answers from memory at once and writes
 * to kv on the side, so the tests await settled before they look at what was stored.
 */
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import { COMMAND_HISTORY_KEY as KEY, createCommandHistory } from './commandHistory';

const turn = (text: string) => ({ text, command: 'AnswerQuestion', success: true });
/**
 * Position tells the age here, not time: old 0 stands first, as the newest, although its timestamp
 * is the lowest.
 */
const old = (count: number) =>
  Array.from({ length: count }, (_, i) => ({ ...turn(`old ${i}`), id: `${i}`, timestamp: i }));
const stored = async () => JSON.parse((await kv.get(KEY)) ?? 'null') as { text: string }[];
const settled = () => clock.advance(0);

test('a turn that comes before the past was read stands before it, and pushes out the oldest', async () => {
  await kv.set(KEY, JSON.stringify(old(100)));
  const history = createCommandHistory();
  const ids = [history.add(turn('first')), history.add(turn('second'))];
  expect(new Set(ids).size).toBe(2);
  expect(history.store.state.entries.map(({ text }) => text)).toEqual(['second', 'first']);
  await history.load();
  await settled();
  // 100 old turns and 2 new ones make 102, so old 98 and old 99 fall off the end, in memory as in
  // kv.
  for (const entries of [history.store.state.entries, await stored()]) {
    expect(entries).toHaveLength(100);
    expect(entries.slice(0, 3).map(({ text }) => text)).toEqual(['second', 'first', 'old 0']);
  }
});

test('the next traveller finds only what they have signed in for', async () => {
  const login = (text: string) =>
    ({ text, command: 'PlanTrip', success: false, needsLogin: true }) as const;
  const history = createCommandHistory();
  history.add(login('Translate “I have a heart condition”'));
  history.endWait();
  history.add({ text: 'A hotel near the clinic', command: 'SearchHotels', success: true });
  history.add(login('Open my trip'));
  await settled();
  history.forget();
  await settled();
  // The first turn needed a login too, but endWait closed its wait; the last one still waits when
  // forget runs.
  for (const entries of [history.store.state.entries, await stored()])
    expect(entries.map(({ text }) => text)).toEqual(['Open my trip']);
  history.endWait();
  history.forget();
  expect(history.store.state.entries).toEqual([]);
});

// An object instead of a list, text that is no JSON, and a list without a full turn; loaded
// becomes true all the same.
test.each(['{"id":"1"}', 'no list', '[null, 5, {"id": "1"}]'])(
  'what is no conversation counts as none: %s',
  async (value) => {
    await kv.set(KEY, value);
    const history = createCommandHistory();
    await history.load();
    expect(history.store.state).toEqual({ entries: [], loaded: true });
  },
);

test('a past that could not be read is not written over', async () => {
  await kv.set(KEY, JSON.stringify(old(2)));
  const log = jest.spyOn(console, 'error').mockImplementation();
  // Fails a single time, so a later read can still find the two stored turns and the new one goes
  // before them.
  jest.spyOn(kv, 'get').mockRejectedValueOnce(new Error('busy'));
  const history = createCommandHistory();
  await history.load();
  expect(history.store.state).toEqual({ entries: [], loaded: true });
  expect(log).toHaveBeenCalledWith('Error loading command history:', expect.any(Error));
  history.add(turn('new'));
  await settled();
  expect((await stored()).map(({ text }) => text)).toEqual(['new', 'old 0', 'old 1']);
});
