import type { Place, TripStop } from '@/records/trip';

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
