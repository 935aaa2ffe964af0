import { clock } from '@/platform/clock/clock';
import { fileDigest } from '@/platform/files/fileDigest';
import { files } from '@/platform/files/files';

import { failureOf } from '../client/failure';
import { DownloadError, type DownloadErrorKind } from './downloadError';
import type { StopButton } from './downloadPaused';
import type { LargeFile } from './largeFiles.types';
import { onCostlyNetwork } from './unmeteredWifi';

/** Browsers name themselves, and ask the other side first whether they may say something else. */
const HEADERS =
  typeof document === 'undefined' ? { 'User-Agent': 'velmora-mobile-app' } : undefined;

/** A connection can die without a word. */
const SILENCE_MS = 45_000;

const WRONG_RANGE = 416;

/** Who is busy or broken now is asked again, as after a lost connection. */
function kindOf(status: number): DownloadErrorKind {
  if (status === 401 || status === 403) return 'auth';
  return status === 408 || status === 429 || status >= 500 ? 'network' : 'unknown';
}

/** Where a file grows until it's whole. */
export const arrivalOf = ({ to }: LargeFile): string => `${to}.download`;

export async function sizeOf(path: string): Promise<number> {
  const { exists, size } = await files.info(path).catch(() => ({ exists: false, size: 0 }));
  return exists ? size : 0;
}

/** How much of a file has arrived. More than there can be is as good as nothing. */
export async function arrivedBytes(file: LargeFile): Promise<number> {
  const size = await sizeOf(arrivalOf(file));
  return size > file.bytes ? 0 : size;
}

interface Transfer {
  url: string;
  stop: StopButton;
  /** It ends where it may cost something. */
  overMobile: boolean;
  onArrived: (bytes: number) => void;
}

/**
 * Adds what is missing, behind what is there. Runs only while the app does: the background downloader
 * can't begin in the middle of a file, and after the app's end it may add the same bytes twice.
 */
async function continueArrival(file: LargeFile, transfer: Transfer): Promise<void> {
  const { url, stop, overMobile, onArrived } = transfer;
  const arrival = arrivalOf(file);
  const before = await arrivedBytes(file);
  if (!before) await files.remove(arrival);
  if (before === file.bytes) return;

  let arrived = before;
  let heard = -1;
  const { done, pause } = files.download({
    url,
    to: arrival,
    headers: HEADERS,
    resumeAt: before,
    onProgress: (bytes) => onArrived((arrived = bytes)),
  });
  // It may have ended by itself.
  const end = () => pause().catch(() => undefined);
  void stop.pressed.then(end);
  const endWatch = clock.every(SILENCE_MS, () => {
    if (arrived === heard) void end();
    heard = arrived;
  });
  const endCostWatch = overMobile ? () => {} : onCostlyNetwork(() => void end());
  const answer = await done
    .catch((error: unknown) => {
      if (failureOf(error).kind === 'full') throw error;
      return null;
    })
    .finally(() => {
      endWatch();
      endCostWatch();
    });

  stop.check();
  if (!answer) throw new DownloadError('network', `Download of ${file.name} was interrupted`);
  const { status } = answer;
  if (status >= 200 && status < 300) return;
  // Any other refusal says nothing about what is there already.
  if (status === WRONG_RANGE) await files.remove(arrival);
  throw new DownloadError(kindOf(status), `Download of ${file.name} failed (HTTP ${status})`);
}

async function checkArrival(file: LargeFile, stop: StopButton): Promise<void> {
  const { name, bytes, sha256 } = file;
  const arrival = arrivalOf(file);
  const refuse = async (reason: string) => {
    await files.remove(arrival);
    return new DownloadError('unknown', `${name} ${reason}`);
  };
  const size = await sizeOf(arrival);
  if (size !== bytes) throw await refuse(`is ${size} bytes, expected ${bytes}`);
  if (!sha256) return;
  const digest = (await stop.orStop(fileDigest(arrival))).toLowerCase();
  if (digest !== sha256.toLowerCase())
    throw await refuse(`failed its SHA-256 check (got ${digest})`);
}

/** One attempt at one source. Only a file that has passed its checks gets its name. */
export async function transferFile(file: LargeFile, transfer: Transfer): Promise<void> {
  const { stop } = transfer;
  stop.check();
  await continueArrival(file, transfer);
  await checkArrival(file, stop);
  stop.check();
  await files.move(arrivalOf(file), file.to);
}
