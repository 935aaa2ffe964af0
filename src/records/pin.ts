/** What travellers drop on the map of a day. The backend holds to the same limits. */
export const MAX_PINS_PER_DAY = 30;
export const MAX_PHOTOS_PER_PIN = 5;

export interface SentPinPhoto {
  id: number;
  client_key: string;
  /** Pending until the backend has looked at it. */
  status: 'pending' | 'approved';
  width: number;
  height: number;
  taken_at: string | null;
  created_at: string;
  display_url: string;
  thumb_url: string;
}

export interface SentPin {
  id: number;
  /** Made by the phone. The same key never makes a second pin. */
  client_key: string;
  icon_key: string;
  latitude: number;
  longitude: number;
  note: string | null;
  photos: SentPinPhoto[];
  /** Photos that the backend has taken away and the owner hasn't been told of. */
  removed_photos_count: number;
  created_at: string;
}
