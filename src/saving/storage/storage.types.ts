import type { AssistantModel } from '@/assistant/assistantModels';
import type { TripKind } from '@/records/trip';
import type { SpeechModelId } from '@/hearing/models/speechModelFiles';
import type { tripPath } from '@/trips/facts/tripPath';

/** In the order in which they are listed. */
export const STORAGE_KINDS = ['trip', 'assistant', 'speech', 'photo', 'voices'] as const;
export type StorageKind = (typeof STORAGE_KINDS)[number];

interface Stored {
  id: string;
  bytes: number;
  /** What its removal gives back, where others need some of it too. */
  frees?: number;
  /** Its download is under way: it can't be removed now. */
  busy?: boolean;
  /** Its download has ended half-way: how much has arrived, in percent. */
  stoppedAt?: number;
}

export interface StoredTrip extends Stored {
  kind: 'trip';
  tripId: number;
  /** Null for the maps, streets and pictures of a trip whose copy is gone. */
  tripType: TripKind | null;
  name: string | null;
  fromDate: string | null;
  toDate: string | null;
  dayCount: number | null;
  /** The screen that shows it. */
  path?: ReturnType<typeof tripPath>;
  /** Its alarms would ring no more without it. */
  mayRing?: boolean;
  /** It holds changes that the backend doesn't know yet. */
  hasUnsent?: boolean;
}

export interface StoredAssistant extends Stored {
  kind: 'assistant';
  model: AssistantModel;
  name: string;
  /** Of the other model, when that is here too. */
  otherName?: string;
}

export interface StoredSpeech extends Stored {
  kind: 'speech';
  model: SpeechModelId;
  languages: string[];
}

/** All of one kind together. */
export interface StoredLanguages extends Stored {
  kind: 'photo' | 'voices';
  languages: string[];
}

export type StorageItem = StoredTrip | StoredAssistant | StoredSpeech | StoredLanguages;

export interface StorageSection {
  kind: StorageKind;
  items: StorageItem[];
  bytes: number;
}

export interface StorageInventory {
  sections: StorageSection[];
  totalBytes: number;
  /** Null when the phone doesn't say it. */
  freeBytes: number | null;
}

/** What is listed of one kind of downloads, and how it goes. */
export interface StorageShelf<T extends StorageItem = StorageItem> {
  /** Without `details`, only sizes count. */
  items(options: { details: boolean }): T[] | Promise<T[]>;
  /** As it is at this moment. */
  isBusy(item: T): boolean;
  /** The owner of the files removes them. */
  remove(item: T): Promise<void>;
}
