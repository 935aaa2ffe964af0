import { ASSISTANT_MODELS, assistantName } from '@/assistant/assistantModels';
import { isTransientKind } from '@/core/downloads/downloadError';

import type { TripDownloadEntry } from '../download/tripDownloads';
import type { SyncPorts } from './syncPorts';

/** A screen that shows a trip has this long to tell of the end of its download. */
export const CLAIM_GRACE_MS = 1500;

const hasFailed = ({ result }: TripDownloadEntry): boolean =>
  !!result && !result.success && !result.cancelled && !isTransientKind(result.errorKind);

function followTrips(
  { appState, clock, downloads, report }: SyncPorts,
  ended: () => void,
): () => void {
  const seen = new Set<string>();
  const waits = new Set<() => void>();

  function tell({ tripId, tripType, tripName }: TripDownloadEntry): void {
    const result = downloads.take({ id: tripId, type: tripType })?.result;
    if (!result) return;
    const { success, cancelled, errorKind = 'unknown', error, bytesNeeded, bytesFree } = result;
    const name = tripName || result.tripName;
    if (!success && !cancelled)
      void report({ of: 'trip', name, kind: errorKind, message: error, bytesNeeded, bytesFree });
    ended();
  }

  function look(): void {
    for (const entry of downloads.all()) {
      const end = `${entry.key} ${entry.finishedAt}`;
      if (!entry.finishedAt || seen.has(end)) continue;
      seen.add(end);
      // Behind another app no screen can tell of it, and timers stand still.
      if (hasFailed(entry) && !appState.isActive()) {
        tell(entry);
        continue;
      }
      const cancel = clock.after(CLAIM_GRACE_MS, () => {
        waits.delete(cancel);
        tell(entry);
      });
      waits.add(cancel);
    }
  }

  const stop = downloads.onChange(look);
  // One may have failed while the app was still starting.
  look();
  return () => [stop, ...waits].forEach((end) => end());
}

function followAssistant({ assistant, report }: SyncPorts, ended: () => void): () => void {
  const busyNow = () =>
    ASSISTANT_MODELS.find((model) => assistant.state()[`${model}State`] === 'downloading');
  let busy = busyNow();
  return assistant.onChange((state) => {
    const model = busy;
    busy = busyNow();
    if (!model || busy) return;
    const { errorKind: kind } = state;
    if (state[`${model}State`] === 'ready') ended();
    else if (kind) void report({ of: 'assistant', name: assistantName(model), kind });
  });
}

/** Tells of downloads that have failed while nobody watched, and hears when something has arrived. */
export function followEndedDownloads(ports: SyncPorts, ended: () => void): () => void {
  const stop = [followTrips(ports, ended), followAssistant(ports, ended)];
  return () => stop.forEach((end) => end());
}
