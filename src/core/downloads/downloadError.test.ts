/*
 * Pins down how a failed download is sorted into a kind and put into words, and how sizes and free
 * space are reckoned. Free space is mocked on `files`, so the limits can be tested to the byte.
 */
import { setLocale } from '@/core/texts/texts';
import { files } from '@/platform/files/files';

import { classifyDownloadError, DownloadError } from './downloadError';
import { describeDownloadError, formatDownloadBytes } from './downloadTexts';
import {
  assertFreeSpace,
  checkFreeSpace,
  estimateTripDownloadBytes,
  refineOfflineStoreKind,
} from './freeSpace';

const MIB = 1_048_576;
/**
 * The message matches none of the patterns, so only the name can decide.
 */
const named = (name: string) => Object.assign(new Error('x'), { name });

// A known `kind` wins over the words of the message, and those win over what `failureOf` finds:
// "timed out: unauthorised" is `auth`, not `timeout`. "4010" is no 401, as the pattern wants a
// word boundary.
test.each([
  [null, 'unknown'],
  [new DownloadError('busy', '401'), 'busy'],
  [{ kind: 'busy' }, 'busy'],
  [{ kind: 'other', message: 'ENOSPC: write' }, 'storage'],
  [new Error('database or disk is full (code 13)'), 'offlineStore'],
  [new Error('Request timed out: unauthorised'), 'auth'],
  [new Error('HTTP 403'), 'auth'],
  [new Error('room 4010'), 'unknown'],
  [named('TimeoutError'), 'timeout'],
  [new TypeError('Network request failed'), 'network'],
])('%p is a failure of the kind %s', (error, kind) => {
  expect(classifyDownloadError(error)).toBe(kind);
});

// A single byte still reads as 0.1 MB, the decimal goes from 10 upwards, and GB begins at exactly
// 1024 MB: one byte less is rounded to "1024 MB".
test.each([
  [NaN, '0 MB'],
  [-1, '0 MB'],
  [1, '0.1 MB'],
  [MIB, '1.0 MB'],
  [10 * MIB, '10 MB'],
  [1024 * MIB - 1, '1024 MB'],
  [1536 * MIB, '1.5 GB'],
  [10240 * MIB, '10 GB'],
])('%d bytes read %s', (bytes, text) => {
  expect(formatDownloadBytes(bytes)).toBe(text);
});

test.each([
  ['de', '1,5\u00a0GB'],
  ['fr', '1,5\u00a0Go'],
  ['ja', '1.5\u00a0GB'],
] as const)('in %s a size is %s, on one line', (locale, text) => {
  setLocale(locale);
  expect(formatDownloadBytes(1536 * MIB)).toBe(text);
  setLocale('en');
});

test('a download needs its own room and 100 MB beside it', async () => {
  const free = jest.spyOn(files, 'freeSpace').mockResolvedValue(150 * MIB);
  await assertFreeSpace(50 * MIB);
  // 50 MB and the 100 beside it need 150, so one byte less is refused. Rounded, both sizes in the
  // message read 150 MB.
  free.mockResolvedValue(150 * MIB - 1);
  const refusal = await assertFreeSpace(50 * MIB).catch((error) => error);
  expect(refusal).toMatchObject({ kind: 'storage', bytesNeeded: 150 * MIB });
  expect(describeDownloadError(refusal)).toBe(
    'Phone storage is full: this needs about 150 MB and 150 MB is free. Free up space, then try again.',
  );
  expect(await refineOfflineStoreKind('offlineStore')).toBe('offlineStore');
  free.mockResolvedValue(50 * MIB);
  expect(await refineOfflineStoreKind('offlineStore')).toBe('storage');
  // When the phone can't tell its free space, the check lets the download go on.
  free.mockRejectedValue(new Error('no answer'));
  expect(await checkFreeSpace(0)).toEqual({ ok: true, bytesNeeded: 100 * MIB, bytesFree: null });
  // Zero days is a length of its own and not the same as an unknown one.
  expect([0, undefined, 100].map((days) => estimateTripDownloadBytes(days) / MIB)).toEqual([
    45, 105, 480,
  ]);
});

test('an unknown failure speaks for itself', () => {
  expect(describeDownloadError({ kind: 'unknown', message: 'The trip is gone' })).toBe(
    'The trip is gone',
  );
  expect(describeDownloadError({})).toBe('The download didn’t finish. Please try again.');
});
