import type { DayItinerary } from '@/records/trip';
import { seaLegPorts, type SeaPorts } from '@/trips/facts/daysAtSea';
import { dayNumberOf } from '@/trips/facts/tripDays';

import type { Film, FilmStop } from './film.types';

export interface StoryStop {
  /** Its place in the film. */
  index: number;
  name: string;
  status: 'done' | 'current' | 'next';
  /** Of a day on which the ship sails. */
  atSea?: SeaPorts;
}

interface FilmStory {
  /** As people count, from 1. */
  dayNumber: number | null;
  dayCount: number;
  dayName: string | null;
  /** Those of the day that plays. */
  stops: StoryStop[];
  current: StoryStop | null;
  firstPlace: string | null;
  lastPlace: string | null;
}

const portsAround = (stops: FilmStop[], index: number): SeaPorts =>
  seaLegPorts(stops, index, ({ name, point }) =>
    name && !point.is_at_sea ? [{ name, city: point.city }] : [],
  );

/** Where a film stands, in words. `stop` is the last one reached, `days` are all of the trip. */
export function filmStory({ stops }: Film, stop: number, days: readonly DayItinerary[]): FilmStory {
  const day = stops[Math.max(stop, 0)]?.day ?? null;
  const ofDay = stops.flatMap(({ name, point, day: own }, index): StoryStop | [] => {
    if (day && own?.id !== day.id) return [];
    const status = index === stop ? 'current' : index < stop ? 'done' : 'next';
    const atSea = point.is_at_sea && { atSea: portsAround(stops, index) };
    return { index, name, status, ...atSea };
  });
  const listed = day && days.find(({ id }) => id === day.id);
  const dayNumber = listed ? dayNumberOf(listed, days) : null;
  return {
    dayNumber,
    // A trip that is shared by one day lists that day alone.
    dayCount: Math.max(days.length, dayNumber ?? 0),
    dayName: day?.name || null,
    stops: ofDay,
    current: ofDay.find(({ status }) => status === 'current') ?? null,
    firstPlace: stops[0]?.name || null,
    lastPlace: stops.at(-1)?.name || null,
  };
}
