import { apiFetch } from '@/core/client/apiFetch';
import { readJSON } from '@/core/client/networkErrors';
import type { WeatherForecast } from '@/records/weather';

import { mapPositionOf } from '../facts/position';

interface WeatherPlace {
  latitude?: number | string | null;
  longitude?: number | string | null;
  name?: string | null;
}

const placeFields = (place: WeatherPlace | null | undefined, prefix = ''): [string, string][] => {
  const position = mapPositionOf(place);
  if (position)
    return [
      [`${prefix}latitude`, String(position.latitude)],
      [`${prefix}longitude`, String(position.longitude)],
    ];
  return place?.name ? [[`${prefix}city`, place.name]] : [];
};

/** The forecast where a day ends and, on a travel day, where it starts. Null when there is none. */
export async function fetchWeatherForDay({
  arrival,
  departure,
  days = 2,
}: {
  arrival?: WeatherPlace | null;
  departure?: WeatherPlace | null;
  days?: number;
}): Promise<WeatherForecast | null> {
  const place = placeFields(arrival);
  if (!place.length) return null;
  const query = new URLSearchParams([
    ['days', String(days)],
    ...place,
    ...placeFields(departure, 'start_'),
  ]);
  try {
    const answer = await apiFetch(`/weather/forecast?${query}`);
    if (!answer.ok) return null;
    return (await readJSON<{ weather?: WeatherForecast }>(answer)).weather ?? null;
  } catch {
    return null;
  }
}
