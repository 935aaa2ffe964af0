import { clock } from '@/platform/clock';

import {
  getJournalEntries,
  getJournalEntry,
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
  resetDownloadRegistry,
  resumeTripDownload,
  startTripDownload,
} from './tripDownloads';
import { CANCELLED, unsavedResult } from './unsavedResult';

jest.spyOn(console, 'error').mockImplementation(() => {});

type End = (outcome: Partial<TripDownloadResult>) => void;
let running: { tripId: number; options: TripDownloadOptions; end: End }[] = [];

/** Each download runs until the test ends it, or until it is cancelled. */
const downloadTrip = jest
  .spyOn(downloadManager, 'downloadTrip')
  .mockImplementation((tripId, tripType, options = {}) => {
    return new Promise((resolve) => {
      const end: End = (outcome) => resolve(unsavedResult(tripId, tripType, 1, outcome));
      running.push({ tripId, options, end });
      options.signal?.addEventListener('abort', () => end(CANCELLED));
    });
  });

beforeEach(async () => {
  await resetDownloadRegistry();
  getJournalEntries().forEach(({ key }) => removeJournalEntry(key));
  running = [];
  downloadTrip.mockClear();
});

test('trips download one at a time, in turn, and each only once', async () => {
  const first = startTripDownload(1, 'user_trip');
  const second = startTripDownload(2, 'trip', { tripName: 'Rome' });
  expect(startTripDownload(2, 'trip')).toBe(second);
  await clock.advance(0);
  expect(running.map(({ tripId }) => tripId)).toEqual([1]);
  expect(getTripDownload(2, 'trip')).toMatchObject({ queued: true, status: 'downloading' });

  running[0].end({ success: true });
  expect(await first).toMatchObject({ success: true });
  await clock.advance(0);
  expect(running.map(({ tripId }) => tripId)).toEqual([1, 2]);
  expect(getTripDownload(2, 'trip')).toMatchObject({ queued: false });
  expect(acknowledgeTripDownload(2, 'trip')).toBeNull();
  running[1].end({ success: true });
  await second;
  expect(getJournalEntries()).toEqual([]);

  const seen = getAllTripDownloads();
  expect(getAllTripDownloads()).toBe(seen);
  await clock.advance(300_001);
  expect(getTripDownload(2, 'trip')).toBeNull();
  expect(acknowledgeTripDownload(2, 'trip')).toMatchObject({ status: 'complete' });
});

test('what is cancelled in the queue ends at once and never begins', async () => {
  void startTripDownload(1, 'trip');
  const waiting = startTripDownload(2, 'trip');
  const next = startTripDownload(3, 'trip');
  cancelTripDownload(2, 'trip');
  expect(await waiting).toMatchObject({ cancelled: true, error: 'Download cancelled' });
  expect(getJournalEntry('trip:2')).toBeNull();
  cancelTripDownload(1, 'trip');
  await clock.advance(0);
  expect(running.map(({ tripId }) => tripId)).toEqual([1, 3]);
  running[1].end({ success: true });
  expect(await next).toMatchObject({ success: true });
});

test('a failed download stays on record and goes on as it was asked for', async () => {
  const shared = { tripName: 'Rome', shareToken: 'token', userId: 7 };
  const failing = startTripDownload(4, 'public_trip', shared);
  await clock.advance(0);
  for (const done of [3, 7, 12, 24, 25]) {
    running[0].options.onProgress?.({ stage: 'days', stageProgress: 0, overallProgress: done });
  }
  running[0].end({ error: 'Full', errorKind: 'storage', bytesNeeded: 9, bytesFree: 1 });
  await failing;
  recordDownloadProgress('public_trip:4', 90);
  expect(getJournalEntry('public_trip:4')).toMatchObject({
    status: 'failed',
    progress: 25,
    errorKind: 'storage',
    bytesFree: 1,
  });

  const resumed = resumeTripDownload('public_trip:4');
  const entry = getJournalEntry('public_trip:4');
  expect(entry).toMatchObject({ ...shared, status: 'running', progress: 25 });
  expect(entry).not.toHaveProperty('errorKind');
  await clock.advance(0);
  expect(running[1].options).toMatchObject({ shareToken: 'token', userId: 7 });
  downloadTrip.mockRejectedValueOnce(new Error('Broken'));
  const broken = startTripDownload(5, 'trip');
  running[1].end({ success: true });
  await resumed;
  expect(await broken).toMatchObject({ success: false, error: 'Broken' });
  expect(resumeTripDownload('trip:99')).toBeNull();
});
