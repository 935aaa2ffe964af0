import type { Place, TripStop } from '@/records/trip';

import type { OwnPlace } from './placeEdit.types';
import { ownPlaceTexts } from './ownPlaceTexts';

/** A place that the backend has made is known by "c:" and a number. */
const PENDING_STOP_KEY_PREFIX = 'c:p-';

export const pendingStopKeyFor = (clientKey: string): string => PENDING_STOP_KEY_PREFIX + clientKey;

export const isPendingStopKey = (key: unknown): key is string =>
  typeof key === 'string' && key.startsWith(PENDING_STOP_KEY_PREFIX);

export const trimmedName = (name: unknown): string | null =>
  (typeof name === 'string' && name.trim()) || null;

export const nameOrUnnamed = (name: string | null) => ({
  name: name ?? ownPlaceTexts.t('own_place.unnamed_place'),
  unnamed: name === null,
});

/** What belongs to a row of the day, and stays when another place is put there. */
const ROW_FIELDS = [
  'trip_day_destination_id',
  'trip_day_destination_ids',
  'booking',
  'visit',
  'creator_recommended',
  'creator_note',
  'sleep',
  'start',
] as const;

export const rowFieldsOf = (stop: TripStop): Partial<TripStop> =>
  Object.fromEntries(ROW_FIELDS.flatMap((field) => (field in stop ? [[field, stop[field]]] : [])));

/** Shows a place that waits on the phone, in the row of the stop that it replaces. */
export function pendingPlaceStop(
  place: OwnPlace,
  clientKey: string,
  replaced: TripStop | null = null,
  fallbackName: string | null = null,
): TripStop {
  const { latitude, longitude, icon_key, source, accuracy_m = null, note = null } = place;
  return {
    ...(replaced && rowFieldsOf(replaced)),
    id: null,
    stop_key: pendingStopKeyFor(clientKey),
    stop_kind: 'custom',
    custom_place_id: null,
    ...nameOrUnnamed(trimmedName(place.name) ?? trimmedName(fallbackName)),
    region: null,
    place_id: null,
    place_name: null,
    latitude,
    longitude,
    icon_key,
    source,
    accuracy_m,
    note,
    types: [],
    photos_with_attribution: [],
    focus_tags: [],
    is_airport: false,
    has_details: false,
    pending_sync: true,
    client_key: clientKey,
  };
}

/** Whether the backend's place is another than the one that is entered. */
export function placeDiffers(saved: Place | null | undefined, entered?: OwnPlace): boolean {
  if (!saved || !entered) return false;
  const isOff = (field: 'latitude' | 'longitude') =>
    Math.abs(Number(saved[field]) - entered[field]) >= 1e-7;
  return (
    isOff('latitude') ||
    isOff('longitude') ||
    saved.icon_key !== entered.icon_key ||
    (saved.note ?? null) !== (entered.note ?? null) ||
    (saved.unnamed ? null : (saved.name ?? null)) !== trimmedName(entered.name)
  );
}
