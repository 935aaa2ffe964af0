import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { useOnReturn } from '@/core/ui/useOnReturn';
import type { DayItinerary, Place } from '@/records/trip';
import type { DayWeather } from '@/trips/copies/tripBundle';
import { fetchWeatherForDay } from '@/trips/weather/fetchWeather';
import { nightPlace } from '@/trips/weather/nightPlace';

import type { Overview } from '../overview.types';
import type { DayAtHand } from './daysAtHand';
import { foreseenIn, keepWeather, savedWeather } from './savedWeather';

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
  near: DayAtHand[],
): Record<number, DayWeather | null> {
  const [weather, setWeather] = useState<Record<number, DayWeather | null>>({});
  const load = useEffectEvent(async (isCurrent: () => boolean) => {
    const ref = { id: trip.id, type: tripType };
    let saved: ReturnType<typeof savedWeather> | undefined;
    const fromCopy = async (id: number) => (await (saved ??= savedWeather(ref))).get(id) ?? null;
    const learned = await Promise.all(
      near.map(async (atHand) => {
        const { day } = atHand;
        const live = offline ? null : await fetchNight(day);
        const found = live ?? (await fromCopy(day.id));
        // A lost answer takes no forecast away that was there.
        const kept = (known?: DayWeather | null) => found ?? (known ? foreseenIn(known) : null);
        if (isCurrent()) setWeather((all) => ({ ...all, [day.id]: kept(all[day.id]) }));
        return live ? [{ atHand, weather: live }] : [];
      }),
    );
    // Half of it would take the place of all that is saved.
    if (learned.every(({ length }) => length)) await keepWeather(ref, learned.flat());
  });
  const [looks, setLooks] = useState(0);
  useOnReturn(() => setLooks(looks + 1));
  const nights = near.map(({ day }) => [day.id, day.date, placeOf(nightPlace(day))]);
  const asked = JSON.stringify([trip.id, tripType, offline, nights, looks]);
  useEffect(() => whileCurrent((isCurrent) => void load(isCurrent)), [asked]);
  return weather;
}
