import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';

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

function requestOf(request: PlaceWriteRequest, client_key: string) {
  const { dayId } = request;
  switch (request.kind) {
    case 'add':
      return {
        method: 'POST',
        path: apiPath`/user_day_itineraries/${dayId}/stops`,
        body: {
          custom_place: newPlace(request.place, client_key),
          client_key,
          position: request.rowPosition,
          base_trip_day_destination_ids: request.baseTddIds,
        },
      };
    case 'set_place': {
      const { tripDayDestinationId: row, place, customPlaceId, scope, baseStopKey } = request;
      return {
        method: 'PUT',
        path: apiPath`/user_day_itineraries/${dayId}/stops/${row}/place`,
        body: {
          ...(customPlaceId == null
            ? { custom_place: place && newPlace(place, client_key) }
            : { custom_place_id: customPlaceId }),
          client_key,
          scope,
          base_stop_key: baseStopKey,
        },
      };
    }
    case 'remove':
      return {
        method: 'DELETE',
        path: apiPath`/user_day_itineraries/${dayId}/stops/${request.tripDayDestinationId}`,
        body: { base_stop_key: request.baseStopKey },
      };
    case 'update_place':
      return {
        method: 'PATCH',
        path: apiPath`/custom_places/${request.customPlaceId}`,
        body: { custom_place: placeBody(request.changes) },
      };
  }
}

/** Sends one change. An answer that is no record counts as none. */
export async function sendPlaceRequest(
  request: PlaceWriteRequest,
  clientKey: string,
): Promise<DayWriteReply> {
  const { method, path, body } = requestOf(request, clientKey);
  const options = { method, body: JSON.stringify(body), timeoutMs: TIMEOUT_MS };
  const reply = await apiFetchJSON<DayWriteReply | null>(path, options);
  if (!reply || typeof reply !== 'object') throw new Error('The answer to a change is no record');
  return reply;
}
