import type { DayItinerary, TripStop } from '@/records/trip';
import { tonightNumbering } from '@/trips/facts/dayStay';
import { stopKeyOf } from '@/trips/facts/stopKey';

/** A stop, and what its day tells of it. */
export interface ShownStop {
  stop: TripStop;
  /** Left out in lists that mix the stops of several days. */
  place?: {
    dayId: number | null | undefined;
    /** "YYYY-MM-DD", on a trip with dates. */
    date?: string | null;
    index: number;
    count: number;
    /** Without the night's stay, which has no number. */
    number: number;
    /** The day, when the stop is its night's stay. */
    tonight: DayItinerary | null;
  };
}

/** What a card goes by: the stop, and its row in the day. Neither changes when stops change places. */
export const stopCardKey = (stop: TripStop): string =>
  `${stopKeyOf(stop) ?? stop.name}-${stop.trip_day_destination_id ?? ''}`;

/** The stops of a day with their places, as on its map. */
export function stopsOfDay(day: DayItinerary): (Required<ShownStop> & { key: string })[] {
  const stops = day.destinations ?? [];
  const { tonightIndex, numberOf } = tonightNumbering(day, stops);
  return stops.map((stop, index) => ({
    key: stopCardKey(stop) + (stop.trip_day_destination_id ? '' : index),
    stop,
    place: {
      dayId: day.id,
      date: day.date,
      index,
      count: stops.length,
      number: numberOf(index),
      tonight: index === tonightIndex ? day : null,
    },
  }));
}

export const textOf = ({ description, editorial_summary, review_summary }: TripStop) =>
  description || editorial_summary || review_summary;
