import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import type { DayItinerary, Place } from '@/records/trip';
import type { DayWeather } from '@/trips/copies/tripBundle';
import { fetchWeatherForDay } from '@/trips/weather/fetchWeather';
import { nightPlace } from '@/trips/weather/nightPlace';

import type { Overview } from '../overview.types';
import { savedWeather } from './savedWeather';

const placeOf = (place: Place | string | null | undefined) =>
  place && typeof place === 'object'
    ? {
        latitude: place.latitude,
        longitude: place.longitude,
        name: place.name || place.place_name,
      }
    : null;

async function fetchNight(day: DayItinerary): Promise<DayWeather | null> {
  const answer = await fetchWeatherForDay({
    arrival: placeOf(nightPlace(day)),
    departure: placeOf(day.location_to_start),
  });
  return answer?.arrival ? { arrival: answer.arrival, departure: answer.departure ?? null } : null;
}

/** The weather where each day ends, by its id: nothing while it is awaited, null where there is none. */
export function useDayWeather(
  { trip, tripType, offline }: Overview,
  days: DayItinerary[],
): Record<number, DayWeather | null> {
  const [weather, setWeather] = useState<Record<number, DayWeather | null>>({});
  const load = useEffectEvent((isCurrent: () => boolean) => {
    let saved: ReturnType<typeof savedWeather> | undefined;
    const fromCopy = async (id: number) =>
      (await (saved ??= savedWeather({ id: trip.id, type: tripType }))).get(id) ?? null;
    for (const day of days)
      void (async () => {
        const found = (!offline && (await fetchNight(day))) || (await fromCopy(day.id));
        // A lost answer takes nothing away that was there.
        if (isCurrent()) setWeather((all) => ({ ...all, [day.id]: found ?? all[day.id] ?? null }));
      })();
  });
  const nights = days.map((day) => [day.id, day.date, placeOf(nightPlace(day))]);
  const asked = JSON.stringify([trip.id, tripType, offline, nights]);
  useEffect(() => whileCurrent((isCurrent) => load(isCurrent)), [asked]);
  return weather;
}
