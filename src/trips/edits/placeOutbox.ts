import { ApiError } from '@/core/client/apiError';
import { failureOf } from '@/core/client/failure';
import { newWaiting } from '@/core/outbox/newWaiting';
import { outbox } from '@/core/outbox/outbox';
import { isStuck } from '@/core/outbox/sendingRules';
import { randomUUID } from '@/platform/storage/uuid';
import type { DayItinerary } from '@/records/trip';
import type { KnownTrip } from '@/records/tripAddress';

import { tripCache } from '../copies/tripCache';
import { rowIdsOf } from '../facts/dayStay';
import { stopKeyOf } from '../facts/stopKey';
import { stopIndexOfRow, stopsOf } from './dayEnds';
import { changedStops, emitPlaceEvent, settledDays, type SettledDays } from './editNews';
import { placeDiffers } from './pendingStop';
import { sendPlaceRequest } from './placeApi';
import type { ConflictReason, DayWriteReply, PlaceQueueEntry } from './placeEdit.types';
import { hideQueued, placeQueue, queuedEdits } from './placeQueue';
import { dayFromResponse, settleWrite, type TakenWrite } from './settleWrite';
import { inOrder, orderOf, positionAfter, withRow } from './stopOrder';
import { asAnswered, askForDay, dayNow, takeTextLater } from './takeDays';

const REFUSED = [400, 403, 404, 422];
/** What was sent doesn't fit the day as the backend has it. */
const isUnfit = (status: number | null) => [400, 409, 422].includes(status ?? 0);

let untold: ConflictReason | null = null;

/** What the traveller has not been told of since the last call. */
export function takeUntoldConflict(): typeof untold {
  const reason = untold;
  untold = null;
  return reason;
}

function tellConflict({ request: { dayId } }: PlaceQueueEntry, reason: ConflictReason): void {
  if (!emitPlaceEvent({ type: 'conflict', reason, dayId })) untold = reason;
}

const tripOf = ({ tripId, tripType, userId }: PlaceQueueEntry): KnownTrip | null =>
  tripId === null ? null : { id: tripId, type: tripType, userId };

/** The day without a stop that had gone before: an answer was lost, or another phone was first. */
async function dayWithoutStop(entry: PlaceQueueEntry): Promise<DayWriteReply> {
  const { request } = entry;
  const day = await askForDay(request.dayId, entry.tripType);
  const row = request.kind === 'remove' ? request.tripDayDestinationId : null;
  // That nothing is there is also said to whoever may no longer change the trip.
  if (stopIndexOfRow(day, row) >= 0) throw new ApiError('The stop is still there', 404);
  return day;
}

/** On the saved copy, and on the pages that are open. */
async function settleDays(entry: PlaceQueueEntry, settle: SettledDays['settle']) {
  const trip = tripOf(entry);
  if (!trip) return;
  const saved = await tripCache
    .updateDays(trip, settle)
    .catch((error) =>
      console.warn(`[Places] Updating the saved copy of trip ${trip.id} failed:`, error),
    );
  hideQueued(entry.client_key);
  settledDays.tell({ trip, settle });
  return saved;
}

/** It may reach nights and mornings of other days. */
const isFarReaching = ({ request }: PlaceQueueEntry): boolean =>
  request.kind === 'update_place' || (request.kind === 'set_place' && request.scope === 'stay');

/** Places go where they were put, also when the day has changed while that waited. */
async function requestNow(entry: PlaceQueueEntry): Promise<PlaceQueueEntry['request']> {
  const { request, client_key } = entry;
  if (request.kind === 'reorder') {
    const stops = stopsOf(await askForDay(request.dayId, entry.tripType));
    const order = orderOf(inOrder(stops, request.order));
    return { ...request, order, baseTddIds: stops.flatMap(rowIdsOf) };
  }
  if (request.kind !== 'add') return request;
  const { baseTddIds, rowsBefore: seen, ...added } = request;
  // Only a traveller who waits for the answer can look at the day again.
  const isAwaited = queuedEdits.state.hidden.includes(client_key);
  if (isAwaited && baseTddIds) return request;
  const day = seen && (await dayNow(request.dayId, entry.tripType));
  if (!day) return added;
  const before = stopsOf(day).slice(0, positionAfter(seen, stopsOf(day)));
  return { ...added, rowPosition: orderOf(before).length };
}

/** Those that wait know an added place by its key, which not every backend repeats in its days. */
const noteRow = (key: string, row: number): Promise<void> =>
  placeOutbox.change((entries) => {
    const noted = entries.map((entry): PlaceQueueEntry => {
      const { request } = entry;
      if (request.kind === 'reorder')
        return { ...entry, request: { ...request, order: withRow(request.order, key, row) } };
      if (request.kind !== 'add' || !request.rowsBefore) return entry;
      const rowsBefore = withRow(request.rowsBefore, key, row);
      return { ...entry, request: { ...request, rowsBefore } };
    });
    return [noted, undefined];
  });

/** Changes of a day's stops, in the order in which they were made on that day. */
export const placeOutbox = outbox<PlaceQueueEntry, TakenWrite>({
  name: 'Places',
  stored: placeQueue,
  called: ({ request }) => (request.kind === 'add' ? 'stop' : 'change'),
  lane: ({ request }) => request.dayId,
  follows: ({ follows }) => follows,
  waitsFor(entry, older) {
    const reach = [older, entry].filter(isFarReaching).length;
    // Two of them may be for the same night.
    return older.tripId === entry.tripId && reach > (isStuck(older) ? 1 : 0);
  },

  async send(entry) {
    const { request, client_key, sentAs = client_key } = entry;
    const asked = await requestNow(entry);
    const reply = (await sendPlaceRequest(asked, sentAs)) ?? (await dayWithoutStop(entry));
    const row = reply.trip_day_destination_id;
    // An app that is closed now sends the addition again, and hears the same. In `sent` it would be too
    // late: that is a change of the queue itself.
    if (request.kind === 'add' && row != null) await noteRow(client_key, row);
    const ids = (reply.affected_days ?? []).map(({ id }) => id);
    const others = await Promise.all(
      ids.filter((id) => id !== request.dayId).map((id) => dayNow(id, entry.tripType)),
    );
    return { reply, others: others.filter((day) => day !== null) };
  },

  async sent(entry, taken) {
    const { request, previousPoint, pendingStopKey: from } = entry;
    const { reply, others } = taken;
    const to = stopKeyOf(reply.custom_place);
    await settleDays(entry, (days) => settleWrite(days, entry, taken));
    const trip = tripOf(entry);
    const place = 'place' in request ? request.place : undefined;
    if (trip && request.kind !== 'update_place') {
      takeTextLater(trip, reply);
      changedStops.tell({
        trip,
        dayIds: [request.dayId, ...others.map(({ id }) => id)],
        isPending: false,
        previousPoint,
        newPoint: place,
        ...(from && to && { renamed: { from, to } }),
      });
    }
    emitPlaceEvent({ type: 'synced', dayId: request.dayId });

    // It was changed while it was on its way, or an earlier try has told the former one.
    const made = reply.custom_place;
    if (!entry.rewrittenAfterSend || !made?.custom_place_id || !placeDiffers(made, place)) return;
    const { userId, guestId, tripId, tripType, dayIndex } = entry;
    return [
      {
        ...newWaiting(randomUUID()),
        userId,
        guestId,
        tripId,
        tripType,
        dayIndex,
        request: {
          kind: 'update_place',
          dayId: request.dayId,
          customPlaceId: made.custom_place_id,
          changes: place!,
        },
      },
    ];
  },

  async refused(entry, error, isAwaited) {
    const { status, data } = failureOf(error);
    const { dayId } = entry.request;
    const told = dayFromResponse(data.user_day_itinerary as DayItinerary | null);
    // Who is told to look at the day is to see it as it is.
    const server =
      told ?? (isAwaited ? null : dayFromResponse(await dayNow(dayId, entry.tripType)));
    if (server) await settleDays(entry, asAnswered([server]));
    const trip = tripOf(entry);
    if (trip) changedStops.tell({ trip, dayIds: [dayId], isPending: false });
    if (!isAwaited) tellConflict(entry, status === 409 ? 'stale' : 'refused');
  },

  /** Sent once more, an addition tells the row that an earlier try has made. */
  async undo(entry) {
    const { request, client_key } = entry;
    const row = (await sendPlaceRequest(request, client_key))?.trip_day_destination_id;
    if (row == null) return;
    const removal = { kind: 'remove', dayId: request.dayId, tripDayDestinationId: row } as const;
    const day = dayFromResponse(await sendPlaceRequest(removal, client_key));
    if (day) await settleDays(entry, asAnswered([day]));
  },

  /** A key stands for what has been sent with it, and the backend has said no to that. */
  retried: ({ request }, error) =>
    request.kind === 'reorder' && isUnfit(failureOf(error).status) ? { sentAs: randomUUID() } : {},

  isRefusal(error, { request, client_key, attempts }) {
    const { status, data } = failureOf(error);
    const isAwaited = queuedEdits.state.hidden.includes(client_key);
    // Each try of an order is for the day as it is by then.
    if (request.kind === 'reorder' && isUnfit(status) && (status === 409 || attempts === 1))
      return false;
    // The traveller has not waited for the answer: the next try doesn't mind what else has changed.
    if (status === 409 && request.kind === 'add' && attempts === 1 && !isAwaited) return false;
    // While the backend writes the day anew it takes no changes.
    if (status === 409) return data.error !== 'regenerating' && data.retryable !== true;
    return REFUSED.includes(status ?? 0);
  },
});
