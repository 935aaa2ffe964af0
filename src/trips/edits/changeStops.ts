import { failureOf } from '@/core/client/failure';
import { presentUser } from '@/core/outbox/presentUser';
import { newWaiting } from '@/core/outbox/newWaiting';
import { randomUUID } from '@/platform/storage/uuid';
import { network } from '@/platform/network/network';
import type { DayItinerary, Place, TripStop } from '@/records/trip';

import { rowIdsOf } from '../facts/dayStay';
import { positionOf } from '../facts/position';
import { isOwnPlace, stopKeyOf } from '../facts/stopKey';
import { applyEntriesToDay, applyPlaceChanges } from './applyEntries';
import { sleepStopIndex, stopIndexOfRow, stopsOf } from './dayEnds';
import { changedStops } from './editNews';
import { isPendingStopKey, pendingStopKeyFor } from './pendingStop';
import {
  type PlaceQueueEntry,
  type OwnPlace,
  PlaceSaveError,
  type PlaceWriteRequest,
  type PlaceWriteResult,
  type ShownDay,
  StopChangedError,
  type StayScope,
} from './placeEdit.types';
import { placeOutbox } from './placeOutbox';
import { hideQueued, placeQueue, showQueued } from './placeQueue';
import { flushPlaceQueue } from './placeSync';
import { dayFromResponse, settleWrite } from './settleWrite';
import { orderOf } from './stopOrder';
import { lookAtDay } from './takeDays';

/** On a slow network the change shows at once, and goes on to the backend by itself. */
const PATIENCE_MS = 1500;

const sendSoon = (): void =>
  void flushPlaceQueue().catch((error) => console.warn('[Places] Sending failed:', error));

function errorOf(error: unknown): Error {
  const { status, data } = failureOf(error);
  if (status === 409)
    return new StopChangedError(dayFromResponse(data.user_day_itinerary as DayItinerary | null));
  return new PlaceSaveError(status, typeof data.error === 'string' ? data.error : null);
}

/** A change of the day as it waits on the phone. */
export function entryFor({ trip, day }: ShownDay, request: PlaceWriteRequest): PlaceQueueEntry {
  if (presentUser() === null) throw new PlaceSaveError(401, 'signed_out');
  const key = randomUUID();
  const makesPlace = 'place' in request && request.place;
  return {
    ...newWaiting(key),
    tripId: trip.id,
    tripType: trip.type,
    dayIndex: day.day_index ?? null,
    request,
    ...(makesPlace && { pendingStopKey: pendingStopKeyFor(key) }),
  };
}

/** Goes to the backend while the traveller waits, or stays on the phone until it can. */
async function save(
  shown: ShownDay,
  request: PlaceWriteRequest,
  stop?: TripStop,
): Promise<PlaceWriteResult> {
  const { day, offline } = shown;
  const entry: PlaceQueueEntry = {
    ...entryFor(shown, request),
    previousPoint: positionOf(stop),
    ...(isPendingStopKey(stopKeyOf(stop)) && { follows: stop?.client_key ?? undefined }),
  };
  const { client_key: key } = entry;
  let isSending = false;
  if (!offline && network.state().online) {
    hideQueued(key);
    const delivery = await placeOutbox.deliver(entry, PATIENCE_MS).finally(() => showQueued(key));
    isSending = delivery.kind === 'sending';
    if (delivery.kind === 'refused') {
      // On the day as it was, the same would be refused each time.
      if (!failureOf(delivery.error).data.user_day_itinerary) await lookAtDay(shown.trip, day.id);
      throw errorOf(delivery.error);
    }
    if (delivery.kind === 'sent')
      return { pending: false, day: settleWrite([day], entry, delivery.answer)[0] ?? day };
  } else await placeOutbox.put(entry);
  tellPending(shown);
  return { pending: true, isSending, day: applyEntriesToDay(day, [entry]) };
}

export function tellPending({ trip, day }: ShownDay): void {
  changedStops.tell({ trip, dayIds: [day.id], isPending: true });
  sendSoon();
}

/** The waiting change that shows this stop: the backend may not know its place yet. */
const isShownBy =
  (stop: TripStop) =>
  ({ client_key, pendingStopKey }: PlaceQueueEntry): boolean =>
    !!pendingStopKey && (pendingStopKey === stop.stop_key || client_key === stop.client_key);

/** One of the nights that a waiting change is for. */
const isOneOfItsNights = ({ request }: PlaceQueueEntry, scope?: StayScope): boolean =>
  scope === 'night' && request.kind === 'set_place' && request.scope !== 'night';

/** Changes a place that still waits. Null when it has been sent, or stays for other nights. */
async function rewritePendingPlace(
  shown: ShownDay,
  stop: TripStop,
  changes: Partial<OwnPlace>,
  scope?: StayScope,
): Promise<PlaceWriteResult | null> {
  const waiting = (await placeQueue.get())?.find(isShownBy(stop));
  const entry =
    waiting &&
    !isOneOfItsNights(waiting, scope) &&
    (await placeOutbox.edit(waiting.client_key, (now) => {
      const { request, attempts, rewrittenAfterSend } = now;
      if (!('place' in request) || !request.place) return now;
      return {
        ...now,
        request: { ...request, place: { ...request.place, ...changes } },
        rewrittenAfterSend: rewrittenAfterSend || attempts > 0,
      };
    }));
  if (!entry) return null;
  tellPending(shown);
  const isMeant = (place: Place) => stopKeyOf(place) === stopKeyOf(stop);
  return { pending: true, day: applyPlaceChanges(shown.day, isMeant, changes) ?? shown.day };
}

/** The stop as the traveller saw it, for the backend to compare. */
export const baseKeyOf = (stop: TripStop): string | undefined => {
  const key = stopKeyOf(stop);
  return key && !isPendingStopKey(key) ? key : undefined;
};

/** The night's stay is the last of a stop's rows: the others pass it by day. */
export function rowOf({ day }: ShownDay, stop: TripStop): number {
  const rows = rowIdsOf(stop);
  const named = Number(day.stay?.trip_day_destination_id);
  const isNight = stopIndexOfRow(day, rows[0]) === sleepStopIndex(day);
  const row = rows.includes(named) ? named : rows.at(isNight ? -1 : 0);
  if (row === undefined) throw new PlaceSaveError(null, 'stop_not_found');
  return row;
}

/** `position` is that among the shown stops; without one the place goes before the last stop. */
export async function addOwnPlace(
  shown: ShownDay,
  { place, position }: { place: OwnPlace; position?: number },
): Promise<PlaceWriteResult> {
  const dayId = shown.day.id;
  const stops = stopsOf(shown.day);
  const rowsOf = (list: TripStop[]) => list.flatMap((stop) => rowIdsOf(stop));
  const before = position === undefined ? null : orderOf(stops.slice(0, position));
  const isQueued = (await placeQueue.get())?.some(({ request }) => request.dayId === dayId);
  return save(shown, {
    kind: 'add',
    dayId,
    place,
    ...(before && { position, rowPosition: before.length, rowsBefore: before }),
    ...(!isQueued && { baseTddIds: rowsOf(stops) }),
  });
}

/** Puts another place where a stop is. Of the night's stay `scope` says for which nights. */
export async function setStopPlace(
  shown: ShownDay,
  stop: TripStop,
  { scope, ...what }: { scope?: StayScope } & ({ place: OwnPlace } | { customPlaceId: number }),
): Promise<PlaceWriteResult> {
  const waiting = 'place' in what && (await rewritePendingPlace(shown, stop, what.place, scope));
  if (waiting) return waiting;
  const row = { dayId: shown.day.id, tripDayDestinationId: rowOf(shown, stop) };
  const request = { kind: 'set_place', ...row, ...what, scope, baseStopKey: baseKeyOf(stop) };
  return save(shown, request as PlaceWriteRequest, stop);
}

export async function removeStop(shown: ShownDay, stop: TripStop): Promise<PlaceWriteResult> {
  const [added] = await placeOutbox.takeBack(
    (entry) => entry.request.kind === 'add' && isShownBy(stop)(entry),
  );
  if (added) {
    tellPending(shown);
    const day = applyEntriesToDay(shown.day, [{ ...added, removeAfterSync: true }]);
    return { pending: added.attempts > 0, day };
  }
  const row = { dayId: shown.day.id, tripDayDestinationId: rowOf(shown, stop) };
  return save(shown, { kind: 'remove', ...row, baseStopKey: baseKeyOf(stop) }, stop);
}

/** Changes what is known of an own place, on every day that shows it. */
export async function changeOwnPlace(
  shown: ShownDay,
  stop: TripStop,
  changes: Partial<OwnPlace>,
): Promise<PlaceWriteResult> {
  const waiting = await rewritePendingPlace(shown, stop, changes);
  if (waiting) return waiting;
  const { custom_place_id: customPlaceId } = stop;
  if (!isOwnPlace(stop) || !customPlaceId) throw new PlaceSaveError(null, 'place_not_found');
  return save(shown, { kind: 'update_place', dayId: shown.day.id, customPlaceId, changes });
}
