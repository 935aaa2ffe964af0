import { use, useEffect, useRef, useState } from 'react';

import { KeepWindow } from '@/core/ui/keepWindow';
import { MAX_PHOTOS_PER_PIN } from '@/records/pin';

import { discardPickedPhoto } from '../photos/photoFiles';
import { pickPinPhotos } from '../photos/pickPinPhotos';
import type { PickedPinPhoto, PinPhotoSource } from '../pin.types';

const discard = (photos: PickedPinPhoto[]) => photos.forEach((one) => void discardPickedPhoto(one));

/** Photos for a pin that is still to be made. Those that nobody takes are deleted from the phone. */
export function usePickedPhotos() {
  const [photos, setPhotos] = useState<PickedPinPhoto[]>([]);
  const [busy, setBusy] = useState(false);
  /** What an answer that comes late has to fit in. Null when the form is gone. */
  const held = useRef<PickedPinPhoto[] | null>(null);
  const keepWindow = use(KeepWindow);
  useEffect(() => {
    held.current = [];
    return () => {
      discard(held.current ?? []);
      held.current = null;
    };
  }, []);
  const hold = (next: PickedPinPhoto[]) => {
    held.current = next;
    keepWindow();
    setPhotos(next);
  };

  return {
    photos,
    busy,

    async add(source: PinPhotoSource): Promise<void> {
      const room = MAX_PHOTOS_PER_PIN - photos.length;
      if (busy || room <= 0) return;
      setBusy(true);
      try {
        const picked = await pickPinPhotos(source, room);
        const before = held.current;
        const free = before ? MAX_PHOTOS_PER_PIN - before.length : 0;
        discard(picked.slice(free));
        if (before) hold([...before, ...picked.slice(0, free)]);
      } catch (error) {
        console.warn('[MapPinSheet] Picking photos failed:', error);
      } finally {
        setBusy(false);
      }
    },

    remove(photo: PickedPinPhoto): void {
      if (!held.current?.includes(photo)) return;
      hold(held.current.filter((one) => one !== photo));
      discard([photo]);
    },

    /** Hands them over, with their files, and takes them back when they couldn't be stored. */
    async handOver(store: (taken: PickedPinPhoto[]) => Promise<boolean>): Promise<void> {
      const taken = held.current ?? [];
      held.current = [];
      if (await store(taken)) return;
      if (held.current) held.current = taken;
      else discard(taken);
    },
  };
}
