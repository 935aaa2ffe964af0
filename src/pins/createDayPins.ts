/*
 * Holds the pins of one day in a store and keeps them fresh while a screen shows them. Opening
 * loads the day, sends what waits, and follows sync results, the network, the app's return to the
 * front and page loads until the returned function is called. What the traveller does changes the
 * held pins directly and is counted, so that a read begun earlier notices and starts over. Queued
 * photos are stored beside the pins and merged in when the pins are asked for. Pending photos set
 * a timer that reads the day again.
 */
import type { SendOptions } from '@/core/outbox/outbox.types';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import { MAX_PHOTOS_PER_PIN, MAX_PINS_PER_DAY } from '@/records/pin';
import type { Position } from '@/trips/facts/position';
import { pageLoads } from '@/trips/open/pageLoads';

import { pickPinPhotos } from './photos/pickPinPhotos';
import {
  type DayMapPin,
  type DaySyncCounts,
  type PickedPinPhoto,
  PinLimitError,
  type PinPhoto,
  PinPhotoError,
  type PinPhotoSource,
} from './pin.types';
import { addDayMapPin, removeDayMapPin, updateDayMapPinNote } from './store/changePins';
import { isSamePhoto, isSamePin } from './store/dayPinCache';
import { loadDayMapPins } from './store/dayPins';
import type { PinPhotoQueueEntry } from './store/photoOutbox';
import {
  mergeQueuedPhotos,
  queuedPhotosForDay,
  queuePinPhotos,
  removePinPhoto,
  reportPinPhoto,
} from './store/pinPhotos';
import { syncDayMapPins } from './store/pinSync';
import { dismissRemovedPhotos } from './store/removedPhotos';
import { subscribePinSync } from './store/syncCounts';

/** While the backend looks at new photos, the day is read again after these waits. */
const REVIEW_DELAYS_MS = [2, 3, 5, 5, 10, 10, 15, 15, 30, 30].map((seconds) => seconds * 1000);

interface DayPinsState {
  held: DayMapPin[];
  queue: PinPhotoQueueEntry[];
  isLoading: boolean;
  arrived: DaySyncCounts | null;
}

const EMPTY: DayPinsState = { held: [], queue: [], isLoading: false, arrived: null };

/**
 * A key for the set of pending photos. Sorting makes it independent of the order of pins: 9 and 12
 * give "12,9" either way, as they sort as strings. It is empty when nothing is pending.
 */
const inReview = (pins: DayMapPin[]): string =>
  pins
    .flatMap((pin) => pin.photos ?? [])
    .filter(({ status }) => status === 'pending')
    .map(({ id, client_key }) => String(id ?? client_key))
    .sort()
    .join(',');

/** The pins of one day, for as long as a screen shows it. */
export function createDayPins(dayId: number, { offlineFirst = false } = {}) {
  const store = createStateStore(EMPTY, { name: 'dayPins' });
  const reads = latest();
  // Pins on their way to being added. They count towards the limit before they are held.
  let adding = 0;
  let changes = 0;
  let reviewed = '';
  let cancelReview = () => {};

  const warn = (what: string) => (error: unknown) =>
    console.warn(`[useDayMapPins] ${what} failed:`, error);

  function hold(change: (pins: DayMapPin[]) => DayMapPin[]): void {
    store.setState({ held: change(store.state.held) });
    followReview();
  }

  /** What the traveller has done is shown at once, and no older answer takes it back. */
  function change(rule: (pins: DayMapPin[]) => DayMapPin[]): void {
    changes++;
    hold(rule);
  }

  /** Each new photo is looked after anew, ten times at most. */
  function followReview(): void {
    const photos = inReview(store.state.held);
    // Each read ends up here. Without this check, one that finds the same photos pending would
    // start the waits again at 2 seconds, and they would never run out.
    if (photos === reviewed) return;
    reviewed = photos;
    cancelReview();
    if (photos) lookLater(0);
  }

  // `times` picks the wait: 2 seconds at 0, 30 at 9, and 10 ends it, after 125 seconds of waits in
  // all.
  function lookLater(times: number): void {
    if (times >= REVIEW_DELAYS_MS.length) return;
    cancelReview = clock.after(REVIEW_DELAYS_MS[times], async () => {
      const photos = reviewed;
      const isSeen = appState.isActive();
      if (isSeen) await read(false);
      // In the background nothing is read and the same wait is repeated, so no look is used up. If
      // the read found other photos pending, followReview has begun a new round, and this one must
      // stop.
      if (photos && photos === reviewed) lookLater(isSeen ? times + 1 : times);
    });
  }

  async function read(fromPhone = offlineFirst): Promise<void> {
    const isCurrent = reads.begin();
    const before = changes;
    try {
      const [held, queue] = await Promise.all([
        loadDayMapPins(dayId, { offlineFirst: fromPhone }),
        queuedPhotosForDay(dayId),
      ]);
      if (!isCurrent()) return;
      // Something was changed while this answer was on its way, so it may lack that change. With
      // `changes` at 4 before and 5 now, it is dropped and the day is read again.
      if (before !== changes) return await read(fromPhone);
      store.setState({ queue });
      // Not through change(): counting an answer as a change would make other reads start over.
      hold(() => held);
    } catch (error) {
      // Failures end here, so load() always gets to clear isLoading, and removePin can await a
      // read and still throw its own error.
      warn('Reading the pins')(error);
    }
  }

  async function readQueue(): Promise<void> {
    const queue = await queuedPhotosForDay(dayId);
    store.setState({ queue });
  }

  /** Sends what waits, and shows what has become of it. */
  const sync = (options?: SendOptions): Promise<void> =>
    syncDayMapPins(options)
      .then(() => read())
      .catch(warn('Sync'));

  async function load(): Promise<void> {
    store.setState({ isLoading: true });
    await read(false);
    store.setState({ isLoading: false });
    await sync();
  }

  const replace = (pin: DayMapPin, rule: (known: DayMapPin) => DayMapPin): void =>
    change((pins) => pins.map((known) => (isSamePin(known, pin) ? rule(known) : known)));

  const dropPhoto = (pin: DayMapPin, photo: PinPhoto): void =>
    replace(pin, (known) => ({
      ...known,
      photos: known.photos?.filter((one) => !isSamePhoto(one, photo)),
    }));

  const shown = (): DayMapPin[] => mergeQueuedPhotos(store.state.held, store.state.queue);
  // With one place left and one pin being added, a second is refused at once.
  const isFull = (): boolean => store.state.held.length + adding >= MAX_PINS_PER_DAY;
  // A screen may pass an older copy of a pin. The one shown now is used instead, with its queued
  // photos, or the given one if it is no longer held.
  const present = (pin: DayMapPin): DayMapPin =>
    shown().find((known) => isSamePin(known, pin)) ?? pin;

  async function addPickedPhotos(pin: DayMapPin, picked: PickedPinPhoto[]): Promise<PinPhoto[]> {
    if (!picked.length) return [];
    const queued = await queuePinPhotos(dayId, present(pin), picked);
    await readQueue();
    // Not awaited: the photos are queued and shown by now, and sending them may take its time.
    void sync();
    return queued;
  }

  return {
    store,
    shown,
    reload: () => read(),

    /** Until the answered function is called. */
    open(): () => void {
      void load();
      const endings = [
        subscribePinSync(({ days }) => {
          const arrived = days[dayId];
          if (!arrived) return;
          // Counts of zero raise no toast, but the day is still read again below.
          if (arrived.pins + arrived.photos > 0) store.setState({ arrived });
          void read();
        }),
        network.onChange(({ online }, before) => {
          if (online && !before.online) void sync({ force: true });
        }),
        appState.onChange((active) => {
          if (active) void sync();
        }),
        // Another phone may have changed them, too.
        pageLoads.listen(() => void read()),
      ];
      return () => {
        endings.forEach((end) => end());
        reads.cancel();
        cancelReview();
        // Stops a look that is still reading from planning another, and lets the same pending
        // photos start a new round when the day is opened again.
        reviewed = '';
      };
    },

    async addPin(iconKey: string, point: Position, note?: string | null): Promise<DayMapPin> {
      if (isFull()) throw new PinLimitError();
      adding++;
      try {
        const existingPins = store.state.held;
        const pin = await addDayMapPin(dayId, iconKey, point, { note, offlineFirst, existingPins });
        // A read may have brought the new pin already, so a known copy is taken out before it is
        // added.
        change((pins) => [...pins.filter((known) => !isSamePin(known, pin)), pin]);
        if (pin.pending && network.state().online) void sync();
        return pin;
      } finally {
        adding--;
      }
    },

    async removePin(pin: DayMapPin): Promise<{ pending: boolean }> {
      const without = (pins: DayMapPin[]) => pins.filter((known) => !isSamePin(known, pin));
      change(without);
      try {
        const result = await removeDayMapPin(dayId, pin, { offlineFirst });
        // A read that began after the first change may have put the pin back while it was being
        // removed.
        change(without);
        if (result.pending) void sync();
        else void readQueue();
        return result;
      } catch (error) {
        await read();
        throw error;
      }
    },

    async updatePinNote(pin: DayMapPin, note: string | null): Promise<DayMapPin> {
      try {
        const changed = await updateDayMapPinNote(dayId, present(pin), note);
        // Only the note is taken from the answer, as the held pin's photos may have changed in the
        // meantime.
        replace(pin, (known) => ({ ...known, note: changed.note }));
        return changed;
      } catch (error) {
        await read();
        throw error;
      }
    },

    addPickedPhotos,

    async addPhotos(pin: DayMapPin, source: PinPhotoSource): Promise<PinPhoto[]> {
      // Queued photos take up room too, since present() has them merged in.
      const room = MAX_PHOTOS_PER_PIN - (present(pin).photos?.length ?? 0);
      if (room <= 0) throw new PinPhotoError('photo_limit_reached');
      return addPickedPhotos(pin, await pickPinPhotos(source, room));
    },

    async removePhoto(pin: DayMapPin, photo: PinPhoto): Promise<void> {
      await removePinPhoto(dayId, present(pin), photo);
      // Dropped only after the removal went through, so a failure leaves the photo shown.
      dropPhoto(pin, photo);
      await readQueue();
    },

    async reportPhoto(pin: DayMapPin, photo: PinPhoto): Promise<void> {
      await reportPinPhoto(dayId, present(pin), photo);
      dropPhoto(pin, photo);
    },

    async dismissRemoved(pin: DayMapPin): Promise<void> {
      replace(pin, (known) => ({ ...known, removed_photos_count: 0 }));
      await dismissRemovedPhotos(dayId, pin);
    },

    dismissSyncToast: () => store.setState({ arrived: null }),
  };
}
