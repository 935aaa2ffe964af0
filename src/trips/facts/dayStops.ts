import type { DayItinerary, Place, TripStop } from '@/records/trip';

type Stops = Pick<DayItinerary, 'destinations'>;

/** The place of a stop, without what belongs to its row in one day. */
export function placeOfStop(stop: TripStop): Place {
  const {
    trip_day_destination_id: _row,
    trip_day_destination_ids: _rows,
    booking: _booking,
    visit: _visit,
    creator_recommended: _recommended,
    creator_note: _note,
    sleep: _sleep,
    start: _start,
    ...place
  } = stop;
  return place;
}

/** The rows of a day's stops in visit order, as texts. */
export const dayStopIds = (day: Stops): string[] =>
  (day.destinations ?? []).flatMap((stop) =>
    stop.trip_day_destination_id == null ? [] : [String(stop.trip_day_destination_id)],
  );
