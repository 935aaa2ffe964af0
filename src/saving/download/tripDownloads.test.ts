/*
 * Drives the download registry while the manager's downloadTrip is mocked. Each mocked download is
 * added to a list when it starts, and the test ends it by hand or lets the abort signal do so. The
 * registry and the journal keep their state between tests, so both are emptied before each one.
 * Downloads begin in a queue, which is why the tests advance the clock by 0 before they look at
 * what has started.
 */
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import * as screen from '@/platform/screen/keepAwake';
import type { KnownTrip } from '@/records/tripAddress';

import {
  getJournalEntries,
  getJournalEntry,
  recordCopyBefore,
  recordDownloadProgress,
  removeJournalEntry,
} from './downloadJournal';
import { downloadManager } from './downloadManager';
import type { TripDownloadOptions, TripDownloadResult } from './tripDownload.types';
import {
  acknowledgeTripDownload,
  cancelTripDownload,
  getAllTripDownloads,
  getTripDownload,
  pauseTripDownload,
  resetDownloadRegistry,
  resumeTripDownload,
  startTripDownload,
} from './tripDownloads';
import { CANCELLED, unsavedResult } from './unsavedResult';

// The last test makes a download throw, which the registry logs as an error.
jest.spyOn(console, 'error').mockImplementation(() => {});

type End = (outcome: Partial<TripDownloadResult>) => void;
/**
 * In order of start, not by trip id. Ended downloads stay in it, so its length counts the starts.
 */
let running: { trip: KnownTrip; options: TripDownloadOptions; end: End }[] = [];
const plain = (id: number) => ({ id, type: 'trip' }) as const;

/** Each download runs until the test ends it, or until it is cancelled. */
const downloadTrip = jest
  .spyOn(downloadManager, 'downloadTrip')
  .mockImplementation((trip, options = {}) => {
    return new Promise((resolve) => {
      const end: End = (outcome) => resolve(unsavedResult(1, outcome));
      running.push({ trip, options, end });
      // A promise settles once, so whichever comes first, the abort or the test's own end, decides
      // the outcome.
      options.signal?.addEventListener('abort', () => end(CANCELLED));
    });
  });

beforeEach(async () => {
  // Flights must end before the journal is emptied, and their promises settle through the abort
  // listener. Failed and paused records outlive the reset, so they are removed by hand afterwards.
  await resetDownloadRegistry();
  getJournalEntries().forEach(({ key }) => removeJournalEntry(key));
  running = [];
  downloadTrip.mockClear();
});

test('trips download one at a time, in turn, and each only once', async () => {
  const first = startTripDownload({ id: 1, type: 'user_trip' });
  const second = startTripDownload(plain(2), { tripName: 'Rome' });
  // The second start joins the flight under way and gets the very same promise.
  expect(startTripDownload(plain(2))).toBe(second);
  await clock.advance(0);
  expect(running.map(({ trip }) => trip.id)).toEqual([1]);
  // A waiting trip already has the status of a running one; only the queued flag tells them apart.
  expect(getTripDownload(plain(2))).toMatchObject({ queued: true, status: 'downloading' });

  running[0].end({ success: true });
  expect(await first).toMatchObject({ success: true });
  await clock.advance(0);
  expect(running.map(({ trip }) => trip.id)).toEqual([1, 2]);
  expect(getTripDownload(plain(2))).toMatchObject({ queued: false });
  // An entry that still runs can't be taken away.
  expect(acknowledgeTripDownload(plain(2))).toBeNull();
  running[1].end({ success: true });
  await second;
  expect(getJournalEntries()).toEqual([]);

  const seen = getAllTripDownloads();
  // The same array, not just an equal one: a caller that compares by identity sees no change.
  expect(getAllTripDownloads()).toBe(seen);
  // One millisecond past the five minutes. The entry is then hidden from a lookup but not deleted,
  // so acknowledging still finds it.
  await clock.advance(300_001);
  expect(getTripDownload(plain(2))).toBeNull();
  expect(acknowledgeTripDownload(plain(2))).toMatchObject({ status: 'complete' });
});

test('the screen stays on while a trip comes that somebody waits for', async () => {
  let isOn = false;
  jest.spyOn(screen, 'keepAwake').mockImplementation(() => {
    isOn = true;
    return () => void (isOn = false);
  });
  void startTripDownload(plain(1), { automatic: true });
  await clock.advance(0);
  expect(isOn).toBe(false);
  // Its turn comes after the other one.
  void startTripDownload(plain(2));
  // No clock step is needed: the entry is listed at once, and a queued one that somebody asked for
  // is enough to hold the screen.
  expect(isOn).toBe(true);
  running[0].end({ success: true });
  await clock.advance(0);
  expect([running.length, isOn]).toEqual([2, true]);

  // A map waits for the network, for as long as that takes.
  setNetwork({ connected: false });
  // The download itself goes on; only the hold on the screen is let go until the network returns.
  expect(isOn).toBe(false);
  setNetwork({ connected: true });
  expect(isOn).toBe(true);
  running[1].end({ error: 'Full' });
  await clock.advance(0);
  expect(isOn).toBe(false);
});

test('what is cancelled in the queue ends at once and never begins', async () => {
  void startTripDownload(plain(1));
  const waiting = startTripDownload(plain(2));
  const next = startTripDownload(plain(3));
  // Trip 2 has not begun, so the registry ends it directly, without the manager.
  cancelTripDownload(plain(2));
  expect(await waiting).toMatchObject({ cancelled: true, error: 'Download cancelled' });
  expect(getJournalEntry('trip:2')).toBeNull();
  cancelTripDownload(plain(1));
  await clock.advance(0);
  // The turn of trip 2 still comes, but finds its signal aborted and passes on to trip 3.
  expect(running.map(({ trip }) => trip.id)).toEqual([1, 3]);
  running[1].end({ success: true });
  expect(await next).toMatchObject({ success: true });
});

test('a new trip that is paused stays on record, and goes on from there', async () => {
  void startTripDownload(plain(6));
  await clock.advance(0);
  // A pause keeps the record only when it says that no copy was there before; otherwise the record
  // is removed.
  recordCopyBefore('trip:6', false);
  running[0].options.onProgress?.({ stage: 'images', stageProgress: 0, overallProgress: 55 });
  pauseTripDownload(plain(6));
  await clock.advance(0);
  expect(getJournalEntry('trip:6')).toMatchObject({ progress: 55 });

  void startTripDownload(plain(6));
  await clock.advance(0);
  running[1].options.onProgress?.({ stage: 'days', stageProgress: 0, overallProgress: 5 });
  // The new run reports 5, but the higher of 5 and the 55 on record is shown, so progress doesn't
  // jump back.
  expect(getTripDownload(plain(6))).toMatchObject({ progress: { overallProgress: 55 } });
  // Unlike the pause, a cancellation removes the record even though there was no copy before.
  cancelTripDownload(plain(6));
  await clock.advance(0);
  expect(getJournalEntry('trip:6')).toBeNull();
});

test('a failed download stays on record and goes on as it was asked for', async () => {
  const trip = { id: 4, type: 'public_trip' } as const;
  const asked = { shareToken: 'token', userId: 7 };
  const failing = startTripDownload({ ...trip, ...asked }, { tripName: 'Rome' });
  await clock.advance(0);
  for (const done of [3, 7, 12, 24, 25]) {
    running[0].options.onProgress?.({ stage: 'days', stageProgress: 0, overallProgress: done });
  }
  running[0].end({ error: 'Full', errorKind: 'storage', bytesNeeded: 9, bytesFree: 1 });
  await failing;
  // Progress that arrives after the failure must not change the record: it stays failed at 25.
  recordDownloadProgress('public_trip:4', 90);
  expect(getJournalEntry('public_trip:4')).toMatchObject({
    status: 'failed',
    progress: 25,
    errorKind: 'storage',
    bytesFree: 1,
  });

  // Called with the bare id and type; the token, the user and the name come back from the journal.
  const resumed = resumeTripDownload(trip);
  const entry = getJournalEntry('public_trip:4');
  expect(entry).toMatchObject({ ...asked, tripName: 'Rome', status: 'running', progress: 25 });
  expect(entry).not.toHaveProperty('errorKind');
  await clock.advance(0);
  expect(running[1].trip).toEqual({ ...trip, ...asked });
  // Trip 4 has already made its call, so this rejection falls to trip 5, the next one in the
  // queue.
  downloadTrip.mockRejectedValueOnce(new Error('Broken'));
  const broken = startTripDownload(plain(5));
  running[1].end({ success: true });
  await resumed;
  // The registry turns the rejection into an unsuccessful result, so callers need no catch.
  expect(await broken).toMatchObject({ success: false });
  // Neither the journal nor the registry knows trip 99, so there is nothing to go on with.
  expect(resumeTripDownload(plain(99))).toBeNull();
});
