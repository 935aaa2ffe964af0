/*
 * Speaks to the backend about the pins of a day and their photos, and holds no state. The outboxes
 * call it to send what is queued, while reports and the removal of uploaded photos come straight
 * from the traveller's action. Pins are created, changed and removed under the day's path; photo
 * calls also take a pin reference, which may be an id or a client key. Failures are thrown to the
 * caller, and a refused upload carries its response along, so that the photo queue can read how
 * long to wait.
 */
import { apiFetch, apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { refusal } from '@/core/client/apiError';
import { readJSON } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { appendFileToFormData } from '@/platform/files/formFile';
import type { Position } from '@/trips/facts/position';

import { type DayMapPin, type PinPhoto, PinPhotoError } from '../pin.types';

/**
 * Creating and removing a pin get 8 seconds, the small photo calls 15, and an upload two minutes,
 * as it carries the picture itself. `list` and `setNote` pass no limit of their own.
 */
const PIN_TIMEOUT_MS = 8000;
const PHOTO_TIMEOUT_MS = 15_000;
const UPLOAD_TIMEOUT_MS = 120_000;

interface NewPin extends Position {
  icon_key: string;
  client_key: string;
  note: string | null;
  queued_offline: boolean;
}

interface NewPhoto {
  client_key: string;
  local_uri: string;
  width: number;
  height: number;
  taken_at: string | null;
  queued_offline: boolean;
}

/** The backend finds a pin by its id and by its client key. */
export function pinRef({ id, client_key }: DayMapPin): string | number {
  // With id null and key "k1" the answer is "k1". With neither it throws before a path can be
  // built from nothing.
  const ref = id ?? client_key;
  if (!ref) throw new PinPhotoError('no_pin', 'The pin has no id or client_key');
  return ref;
}

export const pinApi = {
  async list(dayId: number): Promise<DayMapPin[]> {
    const answer = await apiFetchJSON<{ pins?: DayMapPin[] } | null>(
      apiPath`/user_day_itineraries/${dayId}/map_pins.json`,
    );
    // A null body or one without `pins` reads as a day without pins; a failed request still
    // throws.
    return answer?.pins ?? [];
  },

  async create(dayId: number, pin: NewPin): Promise<DayMapPin> {
    const path = apiPath`/user_day_itineraries/${dayId}/map_pins.json`;
    const request = { ...repeatable('POST', { map_pin: pin }), timeoutMs: PIN_TIMEOUT_MS };
    return (await apiFetchJSON<{ pin: DayMapPin }>(path, request)).pin;
  },

  // A null note is sent as null and not left out, so the request can also say that there is no
  // note.
  async setNote(dayId: number, pinId: number, note: string | null): Promise<DayMapPin> {
    const path = apiPath`/user_day_itineraries/${dayId}/map_pins/${pinId}.json`;
    return (
      await apiFetchJSON<{ pin: DayMapPin }>(path, repeatable('PATCH', { map_pin: { note } }))
    ).pin;
  },

  remove: (dayId: number, pinId: number): Promise<void> =>
    apiSend(apiPath`/user_day_itineraries/${dayId}/map_pins/${pinId}.json`, {
      method: 'DELETE',
      timeoutMs: PIN_TIMEOUT_MS,
    }),

  /** Null when the backend has taken the photo without saying more. */
  async uploadPhoto(
    dayId: number,
    ref: string | number,
    photo: NewPhoto,
  ): Promise<PinPhoto | null> {
    // The photo queue passes its whole entry, so the fields are picked by hand. What concerns only
    // the queue, such as `retry_reason`, stays on the phone.
    const { client_key, local_uri, width, height, taken_at, queued_offline } = photo;
    const form = new FormData();
    const file = { uri: local_uri, type: 'image/jpeg', name: `${client_key}.jpg` };
    await appendFileToFormData(form, 'photo[image]', file);
    const fields = { client_key, width, height, taken_at, queued_offline };
    // Form fields are text: a width of 1280 becomes "1280" and false becomes "false". Only null is
    // left out, as it would otherwise arrive as the word "null".
    for (const [name, value] of Object.entries(fields))
      if (value !== null) form.append(`photo[${name}]`, String(value));

    const answer = await apiFetch(
      apiPath`/user_day_itineraries/${dayId}/map_pins/${ref}/photos.json`,
      { ...repeatable('POST', form), timeoutMs: UPLOAD_TIMEOUT_MS },
    );
    // Read before the status is checked, since a refusal is built from the body too. A body that
    // can't be read becomes null, so a successful upload with an odd answer still counts as taken
    // and is not sent again.
    const body = await readJSON<{ photo?: PinPhoto } | null>(answer).catch(() => null);
    // The wait that the backend asks for stands in a header.
    if (!answer.ok) throw Object.assign(refusal(answer, body), { response: answer });
    return body?.photo ?? null;
  },

  removePhoto: (dayId: number, ref: string | number, photoId: number): Promise<void> =>
    apiSend(apiPath`/user_day_itineraries/${dayId}/map_pins/${ref}/photos/${photoId}.json`, {
      method: 'DELETE',
      timeoutMs: PHOTO_TIMEOUT_MS,
    }),

  reportPhoto: (
    dayId: number,
    ref: string | number,
    photoId: number,
    reason?: string,
  ): Promise<void> =>
    apiSend(apiPath`/user_day_itineraries/${dayId}/map_pins/${ref}/photos/${photoId}/report.json`, {
      ...repeatable('POST', reason ? { reason } : {}),
      timeoutMs: PHOTO_TIMEOUT_MS,
    }),

  dismissRemoved: (dayId: number, ref: string | number): Promise<void> =>
    apiSend(apiPath`/user_day_itineraries/${dayId}/map_pins/${ref}/photos/dismiss_removed.json`, {
      ...repeatable('POST'),
      timeoutMs: PHOTO_TIMEOUT_MS,
    }),
};
