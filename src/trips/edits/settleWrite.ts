import type { DayItinerary, Place } from '@/records/trip';

import { mergeServerDay } from '../copies/savedDays';
import { placeOfStop } from '../facts/dayStops';
import { stopKeyOf } from '../facts/stopKey';
import { applyEntryToDays, applyPlaceChanges } from './applyEntries';
import { stopsOf } from './dayEnds';
import { rowFieldsOf } from './pendingStop';
import type { PlaceQueueEntry, DayWriteReply } from './placeEdit.types';

/** What the backend answers to a change. */
export interface TakenWrite {
  reply: DayWriteReply;
  /** Those of the other changed days that could be asked for. */
  others: DayItinerary[];
}

/** The day of an answer. A changed place comes without one. */
export function dayFromResponse(reply: DayWriteReply | null): DayItinerary | null {
  if (typeof reply?.id !== 'number') return null;
  const {
    changed: _changed,
    custom_place: _place,
    trip_day_destination_id: _row,
    affected_days: _days,
    description_regenerates_at: _time,
    ...day
  } = reply;
  return day;
}

/** Puts the place that the backend has made where the waiting one was shown. */
function resolvePendingStop(
  day: DayItinerary,
  pendingKey: string,
  made: Place,
): DayItinerary | null {
  const { client_key: _key, ...place } = placeOfStop({ ...made, pending_sync: false });
  let found = false;
  const resolve = <P extends Place | string | null | undefined>(
    shown: P,
    keep: (shown: Place) => object,
  ): P => {
    if (!shown || typeof shown === 'string' || stopKeyOf(shown) !== pendingKey) return shown;
    found = true;
    return { ...keep(shown), ...place } as P;
  };
  const mark = ({ sleep_marked }: Place) => ({
    ...(sleep_marked !== undefined && { sleep_marked }),
  });
  const next = {
    ...day,
    destinations: stopsOf(day).map((stop) => resolve(stop, rowFieldsOf)),
    location_for_sleep: resolve(day.location_for_sleep, mark),
    location_to_start: resolve(day.location_to_start, mark),
  };
  if (day.stay?.stop_key === pendingKey) {
    const key = stopKeyOf(made);
    next.stay = { ...day.stay, name: made.name, stop_key: key, place_key: key };
  }
  return found ? next : null;
}

/** Those of a trip's days that are others once the backend has taken a change. */
export function settleWrite(
  days: readonly DayItinerary[],
  entry: PlaceQueueEntry,
  { reply, others }: TakenWrite,
): DayItinerary[] {
  const { request, pendingStopKey = '' } = entry;
  const { custom_place: made } = reply;
  if (request.kind === 'update_place') {
    const isMeant = ({ custom_place_id }: Place) => custom_place_id === request.customPlaceId;
    const changes = (made as typeof request.changes | null) ?? request.changes;
    return days.flatMap((day) => applyPlaceChanges(day, isMeant, changes) ?? []);
  }
  const answered = [dayFromResponse(reply), ...others];
  const shown = applyEntryToDays(days, entry);
  return days.flatMap((day) => {
    const server = answered.find((one) => one?.id === day.id);
    const pending = shown.get(day.id);
    // What the answer leaves out, as the alerts, is as the change has left it.
    if (server) return mergeServerDay(pending ?? day, server);
    return (pending && made && resolvePendingStop(pending, pendingStopKey, made)) || [];
  });
}
