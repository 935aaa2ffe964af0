/*
 * Runs real downloads of one speech graph from a local server that offers it under two mirrors.
 * Rules sent to the server make a mirror drop, refuse, damage or slow its answers, while spies on
 * `files.download` show how many transfers began and at which byte. The server lives for the whole
 * run; rules, spies and the folder on the phone are cleared after each test. The network state is
 * not, so the test that changes it sets it back itself.
 */
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { setNetwork } from '@/platform/network/network.node';

import type { Misbehaviour } from '../../../server/dev/misbehaviour';
import { hostedModels } from '../../../server/models/hostedModels';
import { openPhone, startTestServer } from '../../../server/testing/phone';
import { discardArrived, downloadFiles, missingFiles } from './largeFiles';
import type { LargeFile } from './largeFiles.types';

const PATH = 'asr/v1/omnilingual-graphs/hi/HLG.fst';
const folder = `${files.documents}large`;
/**
 * Three short delays allow four attempts at each source: the first and three retries.
 */
const options = { tag: '[Test]', retryDelays: [1, 1, 1] };
let server: Awaited<ReturnType<typeof startTestServer>>;
let file: LargeFile;

beforeAll(async () => {
  server = await startTestServer();
  // The mirror's name is part of the path, so that a rule can match one source and spare the
  // other.
  const source = (mirror: string) => ({ mirror, url: `${server.origin}/models/${mirror}/${PATH}` });
  file = {
    ...hostedModels().manifest.speechGraphs.hi,
    name: 'HLG.fst',
    to: `${folder}/HLG.fst`,
    sources: [source('r2'), source('oss')],
  };
});
afterAll(() => server.close());

beforeEach(() => jest.spyOn(console, 'log').mockImplementation());
afterEach(async () => {
  jest.restoreAllMocks();
  await openPhone(server.origin).call('DELETE', '/dev/misbehave');
  await files.remove(folder);
});

/**
 * The rule is spread last, so a `match` of its own replaces the first mirror's.
 */
const misbehave = (rule: Partial<Misbehaviour>) =>
  openPhone(server.origin).post('/dev/misbehave', { match: '/models/r2', ...rule });
/**
 * The folder is gone after each test, and listing it may fail; that counts as empty.
 */
const onPhone = () => files.list(folder).catch(() => []);
const isWhole = async () =>
  Buffer.from(await files.readBytes(file.to)).equals(hostedModels().contents.get(PATH)!);
/**
 * Makes the error a plain value to compare. A download that succeeds gives undefined, which
 * matches no expected failure.
 */
const failureOf = (work: Promise<unknown>) => work.catch((error: unknown) => error);

test('a connection that always drops is enough for a file: each attempt goes on from the last', async () => {
  // Four attempts of a quarter each just cover the file, so this succeeds only if every attempt
  // resumes. One source is passed, so no mirror can help out.
  await misbehave({ breakAfter: Math.ceil(file.bytes / 4) });
  const told: number[] = [];
  const onProgress = (fraction: number) => void told.push(fraction);
  await downloadFiles([{ ...file, sources: [file.sources[0]] }], { ...options, onProgress }).done;
  expect(await isWhole()).toBe(true);
  expect(await onPhone()).toEqual(['HLG.fst']);
  expect(told).toEqual([...told].sort((a, b) => a - b));
  // As many distinct whole percents as calls means that none was told twice.
  expect(new Set(told.map((fraction) => Math.floor(fraction * 100))).size).toBe(told.length);

  // The file now lies in its place in its exact size, so a second download has nothing to fetch.
  const again = jest.spyOn(files, 'download');
  await downloadFiles([file], options).done;
  expect(again).not.toHaveBeenCalled();
});

test.each([503, 403])('a refusal with %s throws nothing away that has arrived', async (status) => {
  // The first transfer breaks halfway, the second is refused, and the third must begin at the same
  // byte as the second. A 503 counts as a network failure and a 403 as one of access, yet neither
  // may cost the half that is there.
  await misbehave({ breakAfter: Math.ceil(file.bytes / 2), times: 1 });
  await misbehave({ status, times: 1 });
  const transfers = jest.spyOn(files, 'download');
  await downloadFiles([file], options).done;
  expect(await isWhole()).toBe(true);
  const begins = transfers.mock.calls.map(([{ resumeAt }]) => resumeAt);
  expect([begins.length, begins[0], begins[2]]).toEqual([3, 0, begins[1]]);
  expect(begins[1]).toBeGreaterThan(0);
});

// Damage keeps the size and is caught by the digest; the five bytes of "Sorry" are caught by the
// size check before it.
test.each<[string, Partial<Misbehaviour>, object]>([
  ['one wrong byte', { damage: true }, { message: expect.stringContaining('SHA-256') }],
  ['a refusal', { status: 403 }, { kind: 'auth', message: expect.stringContaining('HTTP 403') }],
  ['an error page', { status: 200, body: 'Sorry' }, { message: expect.stringContaining('bytes') }],
])('%s is made good by the other mirror, or else leaves nothing', async (_, rule, failure) => {
  await misbehave(rule);
  await downloadFiles([file], options).done;
  expect(await isWhole()).toBe(true);

  // Without this the second download would find the file in place and never meet the rules. The
  // first mirror's rule still holds, so now both fail.
  await files.remove(file.to);
  await misbehave({ match: '/models/oss', ...rule });
  expect(await failureOf(downloadFiles([file], options).done)).toMatchObject(failure);
  expect(await onPhone()).toEqual([]);
});

test('a file that cannot be checked is not taken, and not fetched again for the next check', async () => {
  // The digest can't be read, so the bytes arrive in full but never get their final name.
  const reading = jest.spyOn(files, 'chunks').mockImplementation(() => {
    throw new Error('no answer');
  });
  const transfers = jest.spyOn(files, 'download');
  await expect(downloadFiles([file], options).done).rejects.toThrow('no answer');
  expect(await missingFiles([file])).toEqual([file]);
  reading.mockRestore();
  await downloadFiles([file], options).done;
  // One transfer serves both downloads: an arrival of full size goes straight to its check, also
  // when the second mirror has its turn.
  expect(transfers).toHaveBeenCalledTimes(1);
});

test('a full phone: nothing begins without room for what follows, and no other mirror is tried', async () => {
  const MIB = 1_048_576;
  const transfers = jest.spyOn(files, 'download');
  // The 50 MiB in reserve and the 100 MiB of headroom use up all 150, so even a file of one byte
  // has no room.
  jest.spyOn(files, 'freeSpace').mockResolvedValue(150 * MIB);
  const { done } = downloadFiles([file], { ...options, reserveBytes: 50 * MIB });
  expect(await failureOf(done)).toMatchObject({ kind: 'storage', bytesFree: 150 * MIB });
  expect(transfers).not.toHaveBeenCalled();

  // This time the space check passes and the write itself fails. Another mirror would meet the
  // same full phone, hence a single transfer.
  transfers.mockReturnValue({
    done: Promise.reject(new Error('write failed: ENOSPC (No space left on device)')),
    pause: async () => undefined,
  });
  await expect(downloadFiles([file], options).done).rejects.toThrow('ENOSPC');
  expect(transfers).toHaveBeenCalledTimes(1);
});

test('it stops at once while it waits for the network, and goes on where it was', async () => {
  await misbehave({ breakAfter: 20_000, times: 1 });
  // With an hour to wait, only `stop` can end the pause between attempts within the test.
  const download = downloadFiles([file], { ...options, retryDelays: [3_600_000] });
  const waits = jest.spyOn(clock, 'after');
  // The first call of `clock.after` shows that the download has dropped and is waiting to retry.
  while (!waits.mock.calls.length) await new Promise((done) => setTimeout(done, 5));
  await download.stop();
  await expect(download.done).rejects.toThrow('Download paused');
  expect(await onPhone()).toEqual(['HLG.fst.download']);

  const transfers = jest.spyOn(files, 'download');
  await downloadFiles([file], options).done;
  expect(transfers.mock.calls[0][0].resumeAt).toBeGreaterThan(0);
  expect(await isWhole()).toBe(true);
});

test('what was begun on Wi-Fi rests on mobile data, and what was begun there goes on', async () => {
  await misbehave({ bytesPerSecond: 400_000, times: 1 });
  const rests: boolean[] = [];
  const transfers = jest.spyOn(files, 'download');
  const onRest = (isResting: boolean) => void rests.push(isResting);
  // The first progress switches the phone to mobile data in the middle of the file. `leave` may be
  // declared below because no progress is told before the download's first await.
  const download = downloadFiles([file], { ...options, onRest, onProgress: () => leave() });
  let leave = () => setNetwork({ wifi: false, metered: true });
  while (!rests.length) await new Promise((later) => setTimeout(later, 5));
  // Progress after the return to Wi-Fi must not switch the network again.
  leave = () => {};
  // Leaves time for a second transfer to begin wrongly during the rest.
  await new Promise((later) => setTimeout(later, 50));
  expect([transfers.mock.calls.length, await isWhole().catch(() => false)]).toEqual([1, false]);
  setNetwork({ wifi: true, metered: false });
  await download.done;
  expect([rests, transfers.mock.calls.length, await isWhole()]).toEqual([[true, false], 2, true]);

  await files.remove(file.to);
  // Begun on mobile data and without `overMobile`, the download takes that as consent and doesn't
  // rest.
  setNetwork({ wifi: false, metered: true });
  await downloadFiles([file], options).done;
  expect(await isWhole()).toBe(true);
  setNetwork({ wifi: true, metered: false });
});

test('a connection that has gone silent is given up', async () => {
  await misbehave({ hold: true, times: 1 });
  const transfers = jest.spyOn(files, 'download');
  const { done } = downloadFiles([file], options);
  // The watch for silence is set right after the transfer begins; advancing the clock earlier
  // would miss it.
  while (!transfers.mock.calls.length) await new Promise((later) => setTimeout(later, 5));
  // The watch looks every 45 seconds. At 45 it notes the count, at 90 it finds it unchanged and
  // ends the transfer, so 120 covers both looks.
  await clock.advance(120_000);
  await done;
  expect(await isWhole()).toBe(true);
});

test('what is begun again while it stops waits for the end, and a discarded file leaves nothing', async () => {
  await misbehave({ bytesPerSecond: 40_000 });
  let atOnce = 0;
  const send = files.download;
  const transfers = jest.spyOn(files, 'download').mockImplementation((request) => {
    // Fails as soon as a transfer begins before the previous one has settled.
    expect(++atOnce).toBe(1);
    const transfer = send(request);
    return { ...transfer, done: transfer.done.finally(() => atOnce--) };
  });
  const first = downloadFiles([file], options);
  while (!transfers.mock.calls.length) await new Promise((later) => setTimeout(later, 5));
  // Not awaited, so that the second download is asked for while the first is still stopping.
  void first.stop();
  const second = downloadFiles([file], options);
  await expect(first.done).rejects.toThrow('Download paused');
  await new Promise((later) => setTimeout(later, 150));
  await second.stop();
  await expect(second.done).rejects.toThrow('Download paused');
  expect(transfers).toHaveBeenCalledTimes(2);
  await discardArrived([file]);
  expect(await onPhone()).toEqual([]);
});
