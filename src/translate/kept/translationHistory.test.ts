/*
 * Checks the history service against the app's own storage, files and clock: grouping by day, how
 * long records are kept, what clearing and failing reads do, and which photo files go. Time passes
 * only by advancing the clock, which decides both the order of saves and what is too old. Every
 * test starts at a later noon with an empty history, so the order of the steps inside a test
 * matters, but not what an earlier one saved.
 */
import { folder } from '@/core/tools/folder';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';

import type { LiveTranslationSession, TranslationTurn } from './liveSession.types';
import type { PictureTranslationResult } from './pictureResult.types';
import {
  setRetentionDays,
  translationHistoryService as history,
} from './translationHistoryService';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/**
 * The timestamp of 1 lies far before any start used here, so a conversation's age follows from its
 * start unless a test gives a turn a later time.
 */
const turn = (id: string, change: Partial<TranslationTurn> = {}): TranslationTurn => ({
  id,
  originalText: 'Where is the station?',
  translatedText: '駅はどこですか？',
  sourceLanguage: 'en',
  targetLanguage: 'ja',
  speaker: 'user',
  timestamp: 1,
  ...change,
});

const talk = (id: string, startedAt: number, turns = [turn('1')]): LiveTranslationSession => ({
  id,
  startedAt,
  endedAt: startedAt + 60_000,
  userLanguage: 'en',
  otherLanguage: 'ja',
  turns,
});

/**
 * The ids only, one inner list for each day, in the order the service gives them.
 */
const shown = async () =>
  (await history.getLiveHistory()).map(({ items }) => items.map(({ id }) => id));

/** Each a moment after the one before. */
async function save(...talks: LiveTranslationSession[]): Promise<void> {
  // One after the other, and with a millisecond between them: entries are sorted by when they were
  // saved, and equal times would leave the order open.
  for (const one of talks) {
    await clock.advance(1);
    await history.saveLiveSession(one);
  }
}

beforeEach(async () => {
  // Noon of the next day, so the few milliseconds that saves add can't cross midnight. From Monday
  // 15:00 the clock goes to Tuesday 12:00.
  const noon = new Date(clock.now() + DAY).setHours(12, 0, 0, 0);
  await clock.advance(noon - clock.now());
  await history.clearAllHistory();
});
afterEach(() => jest.restoreAllMocks());

test('conversations stand under their day, the last one saved first', async () => {
  const now = clock.now();
  const told = jest.fn();
  const stop = history.onHistoryChange(told);
  // The second save of "a" replaces the first and moves it before "b", yet it is told like the
  // others, which makes four.
  await save(talk('old', now - DAY), talk('a', now), talk('b', now), talk('a', now));
  expect(await shown()).toEqual([['a', 'b'], ['old']]);
  expect(told).toHaveBeenCalledTimes(4);
  // A conversation without turns is neither kept nor told. The clearing below isn't counted
  // either, as the listener has left by then.
  await save(talk('empty', now, []));
  stop();
  await history.clearLiveHistory();
  expect(told).toHaveBeenCalledTimes(4);
  expect(await shown()).toEqual([]);
});

test('ten days and today are kept, from midnight on', async () => {
  const midnight = new Date(clock.now());
  midnight.setHours(0, 0, 0, 0);
  midnight.setDate(midnight.getDate() - 10);
  // On the 20th the oldest day is the 10th: its first millisecond is still in time, while the one
  // before belongs to the 9th and goes.
  await save(talk('in time', midnight.getTime()), talk('too old', midnight.getTime() - 1));
  expect(await shown()).toEqual([['in time']]);
  // NaN fails every comparison, so it is refused only because the check asks whether the number is
  // inside the range.
  for (const days of [0, 366, NaN])
    expect(() => setRetentionDays(days)).toThrow('Retention days must be between 1 and 365');
  // Reading applies the limit too, so the shorter time counts at once, without another save.
  setRetentionDays(9);
  expect(await shown()).toEqual([]);
  // The setting belongs to the module and would otherwise reach the tests that follow.
  setRetentionDays(10);
});

test('a conversation that goes on days later is kept as long as what was said last', async () => {
  const begun = talk('a', clock.now());
  await clock.advance(9 * DAY);
  await save({ ...begun, turns: [turn('1'), turn('2', { timestamp: clock.now() })] });
  // Day 19 since the start, and 10 days after the last turn: still kept, but listed under the day
  // on which it began. One day more and it is gone.
  await clock.advance(10 * DAY);
  await save(talk('b', clock.now()));
  expect(await shown()).toEqual([['b'], ['a']]);
  await clock.advance(DAY);
  expect(await shown()).toEqual([['b']]);
});

test('what was still being translated has ended when it is read', async () => {
  const turns = [
    turn('1', { translationState: 'streaming', captureState: 'verifying' }),
    turn('2', { translationState: 'pending', translatedText: '' }),
    turn('3'),
  ];
  // The check that ends open turns runs on saving as well as on reading. Half a translation is
  // emptied, and a turn without a state stays as it is.
  await save(talk('a', clock.now(), turns));
  const [read] = (await history.getLiveHistory())[0].items;
  expect(
    read.turns.map((one) => [one.translationState, one.captureState, one.translatedText]),
  ).toEqual([
    ['unavailable', undefined, ''],
    ['unavailable', undefined, ''],
    [undefined, undefined, '駅はどこですか？'],
  ]);
});

test('a later save of the same conversation doesn’t bring back what was cleared', async () => {
  const first = talk('a', clock.now());
  await save(first);
  await history.updateLiveSession({ ...first, turns: [turn('1'), turn('2')] });
  expect((await history.getLiveHistory())[0].items[0].turns).toHaveLength(2);
  // Both wait in the same queue, the clearing first, so the update finds nothing under its id and
  // writes nothing.
  await Promise.all([history.clearLiveHistory(), history.updateLiveSession(first)]);
  expect(await shown()).toEqual([]);
});

test('a store that fails takes nothing away, and says so', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await save(talk('a', clock.now()));
  const read = jest.spyOn(kv, 'get').mockRejectedValue(new Error('busy'));
  // Saving needs no read of other records. Only the removal of old ones fails afterwards, and that
  // is a warning, not a failed save.
  await save(talk('b', clock.now()));
  await expect(history.getLiveHistory()).rejects.toThrow('busy');
  read.mockRestore();
  // A failed write does reach the caller, and what was stored before stays.
  jest.spyOn(kv, 'set').mockRejectedValueOnce(new Error('SQLITE_FULL'));
  await expect(history.saveLiveSession(talk('c', clock.now()))).rejects.toThrow('SQLITE_FULL');
  expect(await shown()).toEqual([['b', 'a']]);
});

const photoResult = (own: Pick<PictureTranslationResult, 'id' | 'imageUri'>) => ({
  ...own,
  detectedText: '',
  translatedText: '',
  sourceLanguage: 'auto',
  targetLanguage: 'en',
  textBlocks: [],
  imageWidth: 1,
  imageHeight: 1,
  hasBoundingBoxes: false,
  timestamp: clock.now(),
});

test('photos go with their results, and never others than our own copies', async () => {
  const copies = folder('documents/translation-images');
  await files.makeDirectory(copies);
  // Answers the path once the file is written, so the results below can name it.
  const photo = async (path: string) => (await files.write(path, 'photo'), path);
  const [old, recent, own] = await Promise.all(
    [`${copies}/1.jpg`, `${copies}/2.jpg`, `${files.documents}own.jpg`].map(photo),
  );
  const isThere = () =>
    Promise.all([old, recent, own].map(async (path) => (await files.info(path)).exists));
  const result = (id: string, imageUri: string) => photoResult({ id, imageUri });
  // The app's folder had another place when this one was saved.
  await history.savePictureTranslation(result('1', '/before/translation-images/1.jpg'));
  await history.savePictureTranslation(result('own', own));
  await clock.advance(11 * DAY);
  // Time alone removes no file; the next save does.
  expect(await isThere()).toEqual([true, true, true]);
  await history.savePictureTranslation(result('2', recent));
  // Only the name "1.jpg" was taken from the outdated path and looked up in today's folder. The
  // record of the traveller's own photo went as well, but its file lies outside that folder and
  // stays.
  expect(await isThere()).toEqual([false, true, true]);
  await history.clearPictureHistory();
  expect(await isThere()).toEqual([false, false, true]);
  expect(await history.getPictureHistory()).toEqual([]);
});

test('records without what they need are refused', async () => {
  const timestamp = clock.now();
  const fine = photoResult({ id: '1', imageUri: 'a.jpg' });
  const wrong = { id: 'id', timestamp: 'timestamp', imageUri: 'imageUri' };
  // Leaves out one required field at a time, so each message can come only from the field it
  // names.
  for (const field of Object.values(wrong))
    await expect(history.savePictureTranslation({ ...fine, [field]: undefined })).rejects.toThrow(
      `Invalid translation result: missing or invalid ${field}`,
    );
  await expect(history.saveLiveSession({ ...talk('', timestamp) })).rejects.toThrow(
    'Invalid session: missing or invalid id',
  );
});
