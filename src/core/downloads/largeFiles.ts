/*
 * Brings large files to the phone one after another, resuming what has partly arrived. `fetchAll`
 * checks the space and adds up progress, `fromAnySource` moves from mirror to mirror, and
 * `fromSource` repeats one mirror after lost connections and rests on costly networks. One stop
 * button and one `Errand` go through all these layers. A stop surfaces as `DownloadPaused`, which
 * each layer passes on without another try.
 */
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';

import { seriesByKey } from '../tools/series';
import {
  classifyDownloadError,
  DownloadError,
  isOutOfRoomKind,
  isTransientKind,
} from './downloadError';
import { DownloadPaused, stopButton, type StopButton } from './downloadPaused';
import { assertFreeSpace } from './freeSpace';
import type { LargeDownload, LargeDownloadOptions, LargeFile } from './largeFiles.types';
import { arrivalOf, arrivedBytes, sizeOf, transferFile } from './transferFile';
import { isOnCostlyNetwork, untilUnmeteredWifi } from './unmeteredWifi';

const RETRY_DELAYS = [2000, 5000, 10_000];

/** Whoever wants a file that is on its way waits for it, also for one that is just being stopped. */
const oneAtATime = seriesByKey();

const total = (sizes: number[]) => sizes.reduce((sum, size) => sum + size, 0);

/**
 * Size is enough here because a download moves a file to its place only after its checks.
 */
const isInPlace = async ({ to, bytes }: LargeFile) => (await sizeOf(to)) === bytes;

/** Those that aren't in their place in their exact size. */
export async function missingFiles(list: readonly LargeFile[]): Promise<LargeFile[]> {
  const present = await Promise.all(list.map(isInPlace));
  return list.filter((_, i) => !present[i]);
}

/** For files that nobody wants any more: removes what has arrived of them. */
export async function discardArrived(list: readonly LargeFile[]): Promise<void> {
  await Promise.all(list.map((file) => oneAtATime(file.to, () => files.remove(arrivalOf(file)))));
}

type Errand = LargeDownloadOptions & {
  overMobile: boolean;
  stop: StopButton;
  onArrived: (bytes: number) => void;
};

const mustRest = ({ overMobile }: Errand) => !overMobile && isOnCostlyNetwork();

/**
 * A stop also ends the wait. `onRest(false)` is told even then, and the stop is noticed when the
 * transfer begins.
 */
async function restWhereItCosts(errand: Errand): Promise<void> {
  if (!mustRest(errand)) return;
  console.log(`${errand.tag} waits for Wi-Fi`);
  errand.onRest?.(true);
  await untilUnmeteredWifi(errand.stop);
  errand.onRest?.(false);
}

async function fromSource(file: LargeFile, url: string, errand: Errand): Promise<void> {
  const { stop, tag, retryDelays = RETRY_DELAYS } = errand;
  for (let drops = 0; ;) {
    await restWhereItCosts(errand);
    try {
      return await transferFile(file, { ...errand, url });
    } catch (error) {
      const kind = classifyDownloadError(error);
      if (error instanceof DownloadPaused || !isTransientKind(kind)) throw error;
      // Leaving Wi-Fi is no fault of the source, so it uses up none of the retries.
      if (mustRest(errand)) continue;
      if (drops >= retryDelays.length) throw error;
      const wait = retryDelays[drops++];
      console.log(
        `${tag} ${file.name} interrupted (${kind}), retry ${drops}/${retryDelays.length}`,
      );
      // Whichever comes first, the delay or a stop, ends the wait. After a stop the loop goes
      // round once more, and `transferFile` throws before it fetches anything.
      await new Promise<void>((goOn) => {
        const endWait = clock.after(wait, goOn);
        void stop.pressed.then(() => (endWait(), goOn()));
      });
    }
  }
}

async function fromAnySource(file: LargeFile, errand: Errand): Promise<void> {
  errand.stop.check();
  // Somebody else may have fetched it while this download waited.
  if (await isInPlace(file)) return;
  for (const [i, { mirror, url }] of file.sources.entries()) {
    try {
      return await fromSource(file, url, errand);
    } catch (error) {
      const kind = classifyDownloadError(error);
      const next = file.sources[i + 1];
      // More room won't come from another mirror, so a full phone ends the search.
      if (error instanceof DownloadPaused || isOutOfRoomKind(kind) || !next) throw error;
      console.log(
        `${errand.tag} ${file.name} failed on ${mirror} (${kind}), trying ${next.mirror}`,
      );
    }
  }
  throw new DownloadError('unknown', `Nobody offers ${file.name}`);
}

async function fetchAll(
  list: readonly LargeFile[],
  options: LargeDownloadOptions,
  stop: StopButton,
): Promise<void> {
  // Settled once at the start, so that a later change of network can't turn into consent.
  const overMobile = options.overMobile ?? isOnCostlyNetwork();
  const missing = await missingFiles(list);
  const size = total(missing.map(({ bytes }) => bytes));
  const arrived = await Promise.all(missing.map(arrivedBytes));
  // With 300 MiB missing, 120 of them arrived and 50 in reserve, this asks for 230, to which the
  // check adds its headroom.
  if (missing.length)
    await assertFreeSpace(size - total(arrived) + Math.max(0, options.reserveBytes ?? 0));

  let done = 0;
  let percent = 0;
  // With files of 100 and 300 bytes, 100 bytes of the second give (100 + 100) / 400, or 0.5. Since
  // `percent` begins at 0, a fraction below 0.01 isn't told at first.
  const report = (bytes: number) => {
    const fraction = Math.min(1, (done + bytes) / size);
    if (Math.floor(fraction * 100) === percent) return;
    percent = Math.floor(fraction * 100);
    options.onProgress?.(fraction);
  };
  for (const [i, file] of missing.entries()) {
    stop.check();
    // The phone may tell of a file's progress after its end.
    let isCurrent = true;
    const onArrived = (bytes: number) => void (isCurrent && report(bytes));
    await files.makeDirectory(file.to.slice(0, file.to.lastIndexOf('/')));
    report(arrived[i]);
    // The queue goes by destination, so two downloads never write the same arrival at once.
    await oneAtATime(file.to, () =>
      fromAnySource(file, { ...options, overMobile, stop, onArrived }),
    );
    isCurrent = false;
    done += file.bytes;
    options.onFile?.(file);
  }
}

/** Fetches what is missing of the files, one after another. */
export function downloadFiles(
  list: readonly LargeFile[],
  options: LargeDownloadOptions,
): LargeDownload {
  const stop = stopButton();
  const done = fetchAll(list, options, stop);
  return {
    done,
    async stop() {
      stop.press();
      // The failure belongs to whoever awaits `done`; here only the end matters.
      await done.catch(() => undefined);
    },
  };
}
