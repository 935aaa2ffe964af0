import { apiFetchJSON, type ApiOptions } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';

import { PLACE_FIELDS } from './applyEntries';
import { trimmedName } from './pendingStop';
import type { DayWriteReply, OwnPlace, PlaceWriteRequest } from './placeEdit.types';

const TIMEOUT_MS = 10_000;

const placeBody = (place: Partial<OwnPlace>) =>
  Object.fromEntries(
    PLACE_FIELDS.flatMap((field) => {
      if (!(field in place)) return [];
      return [[field, field === 'name' ? trimmedName(place.name) : (place[field] ?? null)]];
    }),
  );

const newPlace = (place: OwnPlace, client_key: string) => ({
  accuracy_m: null,
  note: null,
  ...placeBody(place),
  client_key,
});

/** What is sent twice bears the same key, or names what it changes. */
function requestOf(request: PlaceWriteRequest, client_key: string): [string, ApiOptions] {
  const { dayId } = request;
  const stops = apiPath`/user_day_itineraries/${dayId}/stops`;
  switch (request.kind) {
    case 'add': {
      const body = {
        custom_place: newPlace(request.place, client_key),
        client_key,
        position: request.rowPosition,
        base_trip_day_destination_ids: request.baseTddIds,
      };
      return [stops, repeatable('POST', body)];
    }
    case 'set_place': {
      const { tripDayDestinationId: row, place, customPlaceId, scope, baseStopKey } = request;
      const body = {
        ...(customPlaceId == null
          ? { custom_place: place && newPlace(place, client_key) }
          : { custom_place_id: customPlaceId }),
        client_key,
        scope,
        base_stop_key: baseStopKey,
      };
      return [stops + apiPath`/${row}/place`, repeatable('PUT', body)];
    }
    case 'remove': {
      const body = JSON.stringify({ base_stop_key: request.baseStopKey });
      return [stops + apiPath`/${request.tripDayDestinationId}`, { method: 'DELETE', body }];
    }
    case 'update_place': {
      const body = { custom_place: placeBody(request.changes) };
      return [apiPath`/custom_places/${request.customPlaceId}`, repeatable('PATCH', body)];
    }
    case 'reorder': {
      const body = {
        trip_day_destination_ids: request.order,
        base_trip_day_destination_ids: request.baseTddIds,
        client_key,
        source: 'mobile_sync',
      };
      const path = apiPath`/user_day_itineraries/${dayId}/reorder_destinations`;
      return [path, repeatable('PATCH', body)];
    }
  }
}

/**
 * Sends one change. An answer that is no record counts as none; but a stop that is to go and isn't there
 * comes without one, and answers null.
 */
export async function sendPlaceRequest(
  request: PlaceWriteRequest,
  clientKey: string,
): Promise<DayWriteReply | null> {
  const [path, sent] = requestOf(request, clientKey);
  const reply = await apiFetchJSON<DayWriteReply | null>(path, { ...sent, timeoutMs: TIMEOUT_MS });
  if (reply === null && request.kind === 'remove') return null;
  if (!reply || typeof reply !== 'object') throw new Error('The answer to a change is no record');
  return reply;
}
