import { failureOf } from '@/core/client/failure';
import { withRetry } from '@/core/client/networkErrors';
import { getCurrentLocale } from '@/core/texts/texts';
import type { KnownTrip } from '@/records/tripAddress';

import type { CopyPart, StaleParts } from '@/trips/copies/tripBundle';
import type { DownloadStage, TripDownloadOptions } from './tripDownload.types';

const NOT_NOW = [429, 502, 503];

/** What is refused, or broken at the other end, won't come later either: the copy is whole without it. */
export function mayComeLater(error: unknown): boolean {
  const { kind, status } = failureOf(error);
  return ['network', 'timeout', 'full'].includes(kind) || NOT_NOW.includes(status ?? 0);
}

const cancellation = () => Object.assign(new Error('Download cancelled'), { name: 'AbortError' });

/** One download under way: what it was asked for, its progress and its cancellation. */
export function tripDownload(address: KnownTrip, options: TripDownloadOptions) {
  const { signal, onProgress } = options;
  const stale: StaleParts = { days: [], details: [] };
  const lacks = new Set<CopyPart>();

  function checkCancelled(): void {
    if (signal?.aborted) throw cancellation();
  }

  /** Stops waiting at once when the download is cancelled: an answer may take a minute. */
  function orCancelled<T>(work: Promise<T>): Promise<T> {
    if (!signal) return work;
    return new Promise((resolve, reject) => {
      const stop = () => reject(cancellation());
      signal.addEventListener('abort', stop);
      work.then(resolve, reject).finally(() => signal.removeEventListener('abort', stop));
    });
  }

  return {
    address,
    options,
    /** The texts come in the language of the time when they are asked for. */
    locale: getCurrentLocale(),
    stale,
    lacks,
    checkCancelled,

    report(stage: DownloadStage, stageProgress: number, overall: number, currentItem: string) {
      onProgress?.({
        stage,
        stageProgress: Math.round(stageProgress),
        overallProgress: Math.round(overall),
        currentItem,
      });
    },

    /** Asks the backend, again when the network fails. */
    ask<T>(
      request: () => Promise<T>,
      { retries = 2, delay = 500 }: { retries?: number; delay?: number } = {},
    ): Promise<T> {
      checkCancelled();
      return orCancelled(withRetry(request, { maxRetries: retries, retryDelayMs: delay }));
    },

    /** For something without which the trip is saved all the same. Only a cancellation fails. */
    async optional<T>(what: string, work: () => Promise<T>, part?: CopyPart): Promise<T | null> {
      checkCancelled();
      try {
        return await work();
      } catch (error) {
        checkCancelled();
        if (part && mayComeLater(error)) lacks.add(part);
        console.warn(`[DownloadManager] ${what} failed, the trip is saved without:`, error);
        return null;
      }
    },
  };
}

export type TripDownload = ReturnType<typeof tripDownload>;
