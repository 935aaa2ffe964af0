import type { Waiting } from '@/core/outbox/outbox.types';
import { folder } from '@/core/tools/folder';
import { storedValue } from '@/core/tools/stored';

/** A recorded film on its way to the backend. Its files are named after its key. */
export interface VideoEntry extends Waiting {
  tripId: number;
  seconds: number;
  /** It is as small as it gets, and has its picture. */
  isPrepared?: boolean;
  isUploaded?: boolean;
  /** Of the picture, once the backend has that. */
  thumbnailKey?: string;
  /** The backend has refused it once, so it was begun anew. */
  isSecondTry?: boolean;
  /** How often the store has not taken it. */
  unstored?: number;
}

export const storedVideos = storedValue<VideoEntry[]>({
  key: 'trip_videos_waiting',
  read: (stored) => (Array.isArray(stored) ? (stored as VideoEntry[]) : null),
});

export const videosFolder = (): string => folder('documents/trip_videos');
export const videoFile = (key: string): string => `${videosFolder()}/${key}.mp4`;
export const pictureFile = (key: string): string => `${videosFolder()}/${key}.jpg`;
