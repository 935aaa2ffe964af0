import type { DaySyncCounts, PinSyncResult } from '../pin.types';

type Listener = (result: PinSyncResult) => void;

const listeners = new Set<Listener>();
let days: PinSyncResult['days'] = {};
let isRefused = false;

/** Counts what has reached the backend of a day since the last announcement. */
export function countSynced(dayId: number, sent: Partial<DaySyncCounts>): void {
  const { pins, photos, uploaded } = days[dayId] ?? { pins: 0, photos: 0, uploaded: 0 };
  days[dayId] = {
    pins: pins + (sent.pins ?? 0),
    photos: photos + (sent.photos ?? 0),
    uploaded: uploaded + (sent.uploaded ?? 0),
  };
}

/** Something that the traveller believed to be saved will never be. */
export const noteRefusal = (): void => void (isRefused = true);

/**
 * Tells what was counted since the last call, when anything was uploaded. Answers whether something
 * was refused.
 */
export function announceSynced(nextAttemptAt: number | null): boolean {
  const result: PinSyncResult = { days, nextAttemptAt };
  const told = isRefused;
  days = {};
  isRefused = false;
  if (Object.values(result.days).some(({ uploaded }) => uploaded > 0))
    for (const listener of [...listeners])
      try {
        listener(result);
      } catch (error) {
        console.warn('[DayMapPinPhotos] Sync listener failed:', error);
      }
  return told;
}

export function subscribePinSync(listener: Listener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
