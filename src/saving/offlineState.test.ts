/*
 * Checks `offlineStatusOf` with a table in which each row names the expected status and just the
 * facts that matter for it. The rows pin down which fact wins: a download under way comes before
 * the copy, and a cached copy before an unfinished download.
 */
import type { DownloadJournalEntry } from './download/downloadJournal';
import type { TripDownloadEntry } from './download/tripDownloads';
import type { TripCacheInfo } from '@/trips/copies/tripCache';

import { offlineStatusOf } from './offlineState';

const EARLY = '2026-05-01T10:00:00Z';
const LATE = '2026-05-02T10:00:00Z';
const none: TripCacheInfo = {
  cached: false,
  sizeBytes: 0,
  downloadedAt: null,
  tripUpdatedAt: null,
  lacks: [],
};
/**
 * Its trip is dated EARLY, so a server date of LATE makes it behind and EARLY leaves it saved.
 */
const saved = { ...none, cached: true, tripUpdatedAt: EARLY };
/**
 * `more` is spread last and may replace the status, as the cancelling row does; that row is queued
 * too, and still must not read as waiting.
 */
const running = (more: object) => ({ status: 'downloading', ...more }) as TripDownloadEntry;
const failed = { status: 'failed' } as DownloadJournalEntry;

test.each([
  ['checking', { copy: null }],
  ['unsaved', { copy: none, serverUpdatedAt: LATE }],
  ['unfinished', { copy: none, unfinished: failed }],
  ['waiting', { copy: none, download: running({ queued: true }) }],
  ['saving', { copy: saved, download: running({}) }],
  ['stalled', { copy: saved, download: running({}), online: false }],
  ['cancelling', { copy: none, download: running({ status: 'cancelling', queued: true }) }],
  ['saved', { copy: saved, serverUpdatedAt: EARLY }],
  ['saved', { copy: saved, unfinished: failed }],
  ['behind', { copy: saved, serverUpdatedAt: LATE }],
  ['saved', { copy: saved, serverUpdatedAt: LATE, online: false }],
  ['saved', { copy: { ...saved, isEdited: true }, serverUpdatedAt: LATE }],
  ['behind', { copy: { ...saved, lacks: ['photos'] as const } }],
])('a trip is %s', (status, facts) => {
  // The row's facts are spread over these, so a row without `online` counts as having a network.
  const usual = { download: null, unfinished: null, online: true };
  expect(offlineStatusOf({ ...usual, ...facts })).toBe(status);
});
