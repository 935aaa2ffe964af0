import { failureOf } from '@/core/client/failure';
import { withTimeout } from '@/core/client/networkErrors';
import { tripApi } from '@/core/client/tripApi';
import { isRefusal } from '@/core/outbox/sendingRules';
import type { DayItinerary, TripStop } from '@/records/trip';

import { positionOf } from '../facts/position';
import { changesArrived } from './changesArrived';
import { baseKeyOf, rowOf } from './changeStops';
import { stopIndexOfRow, stopsOf } from './dayEnds';
import { changedStops } from './editNews';
import {
  type DayWriteReply,
  type ShownDay,
  type StayScope,
  StopChangedError,
} from './placeEdit.types';
import { dayFromResponse } from './settleWrite';
import { dayNow, lookAtDay, takeDays, takeTextLater } from './takeDays';

const TIMEOUT_MS = 15_000;

/** The hotels that were asked for at a night since its last answer: one of them may be there. */
const unanswered = new Map<string, string[]>();

/**
 * Puts a hotel of the place search where the night's stay is. Only the backend knows where it
 * stands, so this can't wait on the phone.
 */
export async function setStayHotel(
  shown: ShownDay,
  stay: TripStop,
  { placeId, scope }: { placeId: string; scope?: StayScope },
): Promise<void> {
  const { trip, day } = shown;
  await changesArrived();
  const row = rowOf(shown, stay);
  // One that was meant for other nights is no answer to this press.
  const meant = `${row} ${scope}`;
  const asked = [...(unanswered.get(meant) ?? []), placeId];
  unanswered.set(meant, asked);
  const put = (seen: TripStop) =>
    withTimeout(
      tripApi.setTonightHotel(day.id, row, placeId, { scope, baseStopKey: baseKeyOf(seen) }),
      TIMEOUT_MS,
    ) as Promise<DayWriteReply>;
  try {
    const reply = await put(stay).catch((error: unknown) => {
      const now = dayOfConflict(error);
      const there = now && stopsOf(now)[stopIndexOfRow(now, row)];
      // An earlier press has put it there, and its answer was lost: nobody else has changed the night.
      if (there?.place_id && asked.includes(there.place_id)) return put(there);
      throw error;
    });
    unanswered.delete(meant);
    const ids = (reply.affected_days ?? []).map(({ id }) => id).filter((id) => id !== day.id);
    const others = await Promise.all(ids.map((id) => dayNow(id, trip.type)));
    await takeDays(trip, [dayFromResponse(reply), ...others]);
    takeTextLater(trip, reply);
    const previousPoint = positionOf(stay);
    changedStops.tell({ trip, dayIds: [day.id, ...ids], isPending: false, previousPoint });
  } catch (error) {
    const server = dayOfConflict(error);
    if (!server) {
      if (isRefusal(error)) await lookAtDay(trip, day.id);
      throw error;
    }
    unanswered.delete(meant);
    await takeDays(trip, [server]);
    throw new StopChangedError(server);
  }
}

/** The day as it is now, where a change was made for another one. */
function dayOfConflict(error: unknown): DayItinerary | null {
  const { status, data } = failureOf(error);
  return status === 409 ? dayFromResponse(data.user_day_itinerary as DayWriteReply | null) : null;
}
