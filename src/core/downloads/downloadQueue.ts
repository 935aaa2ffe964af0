import { series } from '../tools/series';
import { classifyDownloadError, type DownloadErrorKind, type SpaceNeeded } from './downloadError';
import { DownloadPaused } from './downloadPaused';
import { downloadFiles } from './largeFiles';
import type { LargeDownload, LargeFile } from './largeFiles.types';
import { isOnCostlyNetwork } from './unmeteredWifi';

/** How far a model, a voice or a pack has come. */
export interface DownloadState extends SpaceNeeded {
  status: 'missing' | 'downloading' | 'ready' | 'error';
  /** From 0 to 1, while it's downloading. */
  progress?: number;
  error?: string;
  errorKind?: DownloadErrorKind;
}

export interface QueuedDownload {
  files: readonly LargeFile[];
  reserveBytes?: number;
  /** Hears of every change, from the place in the queue to the end. */
  follow: (state: DownloadState) => void;
  onFile?: (file: LargeFile) => void;
}

function failed(error: unknown): DownloadState {
  const { message, bytesNeeded, bytesFree } = Object(error) as Partial<Error> & SpaceNeeded;
  return {
    status: 'error',
    error: message || 'Download failed',
    errorKind: classifyDownloadError(error),
    ...(bytesNeeded !== undefined && { bytesNeeded }),
    ...(bytesFree !== undefined && { bytesFree }),
  };
}

/** Downloads that run one after another and are stopped together. Each has a name. */
export function downloadQueue(tag: string) {
  const inTurn = series();
  const underWay = new Map<string, Promise<void>>();
  let running: LargeDownload | null = null;
  let queued = { isStopped: false };

  async function fetch(
    name: string,
    download: QueuedDownload,
    mine: typeof queued,
    overMobile: boolean,
  ) {
    const { files, reserveBytes, follow, onFile } = download;
    let bytes = 0;
    try {
      if (mine.isStopped) throw new DownloadPaused();
      running = downloadFiles(files, {
        tag,
        reserveBytes,
        overMobile,
        onProgress: (progress) => follow({ status: 'downloading', progress }),
        onFile(file) {
          bytes += file.bytes;
          onFile?.(file);
        },
      });
      await running.done;
      console.log(`${tag} ${name} ready (${bytes} bytes fetched)`);
      follow({ status: 'ready' });
    } catch (error) {
      if (error instanceof DownloadPaused) follow({ status: 'missing' });
      else {
        const state = failed(error);
        console.warn(`${tag} ${name} download failed (${state.errorKind}):`, error);
        follow(state);
      }
      throw error;
    } finally {
      running = null;
      underWay.delete(name);
    }
  }

  return {
    /** Whether it is queued or running. */
    has: (name: string): boolean => underWay.has(name),
    names: (): string[] => [...underWay.keys()],

    /** A second call for what is under way answers the first one's result. */
    add(name: string, download: QueuedDownload): Promise<void> {
      const known = underWay.get(name);
      if (known) return known;
      const mine = queued;
      download.follow({ status: 'downloading', progress: 0 });
      // What was asked for on Wi-Fi may begin only after the phone has left it.
      const asked = isOnCostlyNetwork();
      const result = inTurn(async () => fetch(name, download, mine, await asked));
      // Who asked may come to hear of a failure a moment later.
      result.catch(() => undefined);
      underWay.set(name, result);
      return result;
    },

    /** Ends when nothing is under way any more. What has arrived stays. */
    async stop(): Promise<void> {
      queued.isStopped = true;
      queued = { isStopped: false };
      const ending = [...underWay.values()];
      await running?.stop();
      await Promise.allSettled(ending);
    },
  };
}
