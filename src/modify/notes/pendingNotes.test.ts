/*
 * Follows notes from the joined request and its way back to text, through merging, refusal and
 * older stored forms, to the store on the phone. All but the last test work on plain values. The
 * last one runs several changes through the queue of a trip and compares memory with storage.
 */
import { kv } from '@/platform/storage/kv';

import {
  addTripNote,
  buildCombinedMessage,
  newTripQueryFromNotes,
  NO_NOTES,
  readPendingModifications,
  removeDayNote,
  restoreNotes,
  wishesOfMessage,
  withoutRefused,
} from './pendingNotes';
import { pendingNotes } from './pendingNotesStore';
import { withReturned } from './sentRequests';

/**
 * The fixed timestamp lets whole trays be compared with toEqual.
 */
const note = (message: string) => ({ message, timestamp: 1 });
const add = (type: 'trip' | 'day', message: string, dayNumber?: number) =>
  restoreNotes(NO_NOTES, [{ type, message, dayNumber, timestamp: 1 }]);

test('notes go to the assistant as one request, the trip first and the days in order', () => {
  // Day 10 is written before day 2, yet comes after it in the request: whole numbers as keys are
  // listed in rising order.
  const notes = { trip: note('more art'), days: { 10: note('a late start'), 2: note('no hills') } };
  const message = buildCombinedMessage(notes);
  expect(message).toBe(
    'Update the entire trip with: more art\nUpdate day 2 with: no hills\nUpdate day 10 with: a late start',
  );
  expect(wishesOfMessage(message, (day) => `Tag ${day}`)).toBe(
    'more art\nTag 2: no hills\nTag 10: a late start',
  );
  // The blank note drops out. Of the 11 characters 'more art' takes 8 and the line break 1, which
  // leaves 2 for 'no'.
  expect(newTripQueryFromNotes([note('  '), note(' more art '), note('no hills')], 11)).toBe(
    'more art\nno',
  );
});

test('a second wish for the trip joins the first', () => {
  // The third wish repeats a line that is already there, and so adds nothing.
  const notes = ['more art', 'no hills', 'more art'].reduce(addTripNote, NO_NOTES);
  expect(notes.trip?.message).toBe('more art\nno hills');
});

test('a refused wish for a day gives way to the next', () => {
  const day = { type: 'day' as const, timestamp: 1 };
  const sent = { ...day, dayNumber: 2, message: 'go to the moon' };
  // Day 2 has no newer note, so the returned one takes the slot and is marked as refused. Over a
  // newer wish it would come back without that mark.
  const tray = withReturned(add('day', 'no hills', 3), [sent], true);
  expect(withoutRefused(tray)).toEqual(add('day', 'no hills', 3));
});

test.each([
  ['the older form', { dayModifications: { 0: note('a') }, tripModification: note('b') }, 'ba'],
  ['the present form', { trip: null, days: { 1: note('a') } }, 'a'],
  ['a list', [1], ''],
  ['a number', 4, ''],
])('reads %s', (_, stored, messages) => {
  // The older form counts from 0, so its day 0 is found here under 1.
  const { trip, days } = readPendingModifications(stored);
  expect((trip?.message ?? '') + (days[1]?.message ?? '')).toBe(messages);
});

test('a change made while the stored notes are still being read loses none of them', async () => {
  await kv.set('pending_modifications_7', JSON.stringify({ trip: note('old'), days: {} }));
  // Not awaited, so the next change is queued while this read may still be under way.
  void pendingNotes.load(7);
  // `add` starts from an empty tray and brings `trip: null` along. The trip is therefore set again
  // after the spread, or the old note would be lost.
  void pendingNotes.change(7, (notes) => ({
    ...notes,
    ...add('day', 'first', 3),
    trip: notes.trip,
  }));
  await pendingNotes.change(8, () => add('trip', 'of another trip'));
  // Shares its queue with the calls for trip 7 above, so awaiting it means that they are done as
  // well.
  await pendingNotes.change(7, (notes) => ({
    ...notes,
    days: { ...notes.days, 4: note('second') },
  }));
  const stored = JSON.parse(await kv.get('pending_modifications_7'));
  expect(stored).toEqual({ trip: note('old'), days: { 3: note('first'), 4: note('second') } });
  expect(pendingNotes.of(7)).toEqual(stored);

  // Leaves only day 4. Once that goes too, the tray is empty and its key is removed from storage.
  await pendingNotes.change(7, (notes) => removeDayNote({ ...notes, trip: null }, 3));
  await pendingNotes.change(7, (notes) => removeDayNote(notes, 4));
  expect(await kv.get('pending_modifications_7')).toBeNull();
});
