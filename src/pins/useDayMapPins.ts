import { useEffect, useMemo } from 'react';

import { useStore } from '@/core/tools/useStore';
import { MAX_PINS_PER_DAY } from '@/records/pin';

import type { DayMapPins } from './pin.types';
import { sharedDayPins } from './sharedDayPins';
import { mergeQueuedPhotos } from './store/pinPhotos';

interface DayOfPins {
  /** Without one there are no pins, and the operations answer null or nothing. */
  dayId: number | null | undefined;
  enabled?: boolean;
  /** The trip is open in offline mode: the phone's own pins are shown, and changes wait. */
  offlineFirst?: boolean;
  /** For the notice that pins have arrived; none without it. */
  dayNumber?: number | null;
}

const NO_DAY = -1;

/** The pins of one day's map, with what the traveller can do to them. */
export function useDayMapPins({
  dayId,
  enabled = true,
  offlineFirst = false,
  dayNumber,
}: DayOfPins): DayMapPins {
  const id = typeof dayId === 'number' ? dayId : NO_DAY;
  const day = useMemo(() => sharedDayPins(id, { offlineFirst }), [id, offlineFirst]);
  const { held, queue, isLoading, arrived } = useStore(day.store);
  const hasDay = id !== NO_DAY;
  const isActive = enabled && hasDay;
  useEffect(() => (isActive ? day.open() : undefined), [day, isActive]);

  const pins = useMemo(() => mergeQueuedPhotos(held, queue), [held, queue]);
  return {
    pins: isActive ? pins : [],
    isLoading,
    limitReached: held.length >= MAX_PINS_PER_DAY,
    queuedPhotoCount: queue.filter((entry) => entry.queued_offline).length,
    syncToast:
      arrived && dayNumber != null
        ? { dayNumber, pinsCount: arrived.pins, photosCount: arrived.photos }
        : null,
    dismissSyncToast: day.dismissSyncToast,
    reload: async () => (isActive ? day.reload() : undefined),
    addPin: async (...pin) => (hasDay ? day.addPin(...pin) : null),
    removePin: async (pin) => (hasDay ? day.removePin(pin) : null),
    updatePinNote: async (pin, note) => (hasDay ? day.updatePinNote(pin, note) : null),
    addPhotos: async (pin, source) => (hasDay ? day.addPhotos(pin, source) : []),
    addPickedPhotos: async (pin, photos) => (hasDay ? day.addPickedPhotos(pin, photos) : []),
    removePhoto: async (pin, photo) => (hasDay ? day.removePhoto(pin, photo) : undefined),
    reportPhoto: async (pin, photo) => (hasDay ? day.reportPhoto(pin, photo) : undefined),
    dismissRemoved: async (pin) => (hasDay ? day.dismissRemoved(pin) : undefined),
  };
}
