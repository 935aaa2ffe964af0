import type { Position } from '@/trips/facts/position';
import { MAX_PINS_PER_DAY, type SentPin, type SentPinPhoto } from '@/records/pin';

/** A photo of the backend, or one that still waits on the phone: that one is "queued" and has no id. */
export interface PinPhoto extends Partial<Omit<SentPinPhoto, 'status'>> {
  status: 'queued' | SentPinPhoto['status'];
  /** The photo's file on the phone. */
  local_uri?: string;
}

/** A pin of the backend, or one that still waits on the phone: that one is `pending` and has no id. */
export interface DayMapPin
  extends
    Pick<SentPin, 'icon_key' | 'latitude' | 'longitude'>,
    Partial<Pick<SentPin, 'removed_photos_count' | 'created_at'>> {
  id?: number | null;
  client_key?: string | null;
  note?: string | null;
  photos?: PinPhoto[];
  pending?: boolean;
}

/** A photo that is ready to be sent. Its file belongs to whoever holds this. */
export interface PickedPinPhoto {
  client_key: string;
  local_uri: string;
  width: number;
  height: number;
  taken_at: string | null;
}

export type PinPhotoSource = 'camera' | 'library';

/** What has reached the backend of one day's pins. */
export interface DaySyncCounts {
  /** Pins that had waited. */
  pins: number;
  /** Photos that had waited for a network. */
  photos: number;
  /** All of them. */
  uploaded: number;
}

export interface PinSyncResult {
  days: Record<number, DaySyncCounts>;
  /** When something is tried next, or null when nothing waits. */
  nextAttemptAt: number | null;
}

/** What `useDayMapPins` gives to a screen. */
export interface DayMapPins {
  /** In the order in which they were made, each with the photos that still wait. */
  pins: DayMapPin[];
  isLoading: boolean;
  limitReached: boolean;
  /** Photos of this day that wait for a network. */
  queuedPhotoCount: number;
  /** What waited and has arrived, to be told once. */
  syncToast: { dayNumber: number; pinsCount: number; photosCount: number } | null;
  dismissSyncToast: () => void;
  /** Fails with a `PinLimitError`, or with the backend's refusal. Null without a day. */
  addPin: (iconKey: string, point: Position, note?: string | null) => Promise<DayMapPin | null>;
  removePin: (pin: DayMapPin) => Promise<{ pending: boolean } | null>;
  /** A pin that the backend has can't get a note without a network: the failure's code is "offline". */
  updatePinNote: (pin: DayMapPin, note: string | null) => Promise<DayMapPin | null>;
  reload: () => Promise<void>;
  /** Lets the traveller take or choose photos. Fails with a `PinPhotoError`. */
  addPhotos: (pin: DayMapPin, source: PinPhotoSource) => Promise<PinPhoto[]>;
  addPickedPhotos: (pin: DayMapPin, photos: PickedPinPhoto[]) => Promise<PinPhoto[]>;
  removePhoto: (pin: DayMapPin, photo: PinPhoto) => Promise<void>;
  reportPhoto: (pin: DayMapPin, photo: PinPhoto) => Promise<void>;
  /** The traveller has seen that photos were taken away. */
  dismissRemoved: (pin: DayMapPin) => Promise<void>;
}

/** The day has as many pins as it may. */
export class PinLimitError extends Error {
  override name = 'PinLimitError';
  readonly code = 'pin_limit_reached';
  constructor() {
    super(`Maximum of ${MAX_PINS_PER_DAY} pins per day map reached`);
  }
}

export class PinPhotoError extends Error {
  override name = 'PinPhotoError';
  constructor(
    readonly code: 'no_pin' | 'photo_limit_reached' | 'offline' | 'not_synced',
    message: string = code,
  ) {
    super(message);
  }
}
