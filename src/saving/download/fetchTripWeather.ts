import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';

import { mapPositionOf } from '@/trips/facts/position';
import type { DayWeather, TripWeatherData } from '@/trips/copies/tripBundle';
import { daysNear, type KnownDetails } from '@/trips/timing/daysNear';
import { fetchWeatherForDay } from '@/trips/weather/fetchWeather';
import { nightPlace } from '@/trips/weather/nightPlace';

/** The weather where the next nights are spent, or null when no night is near. */
export async function fetchTripWeather(
  trip: Trip,
  details: KnownDetails,
): Promise<TripWeatherData | null> {
  const near = daysNear(trip, details);
  const found = await Promise.all(
    (['today', 'tomorrow', 'upcoming'] as const).map(async (key) => {
      const day = near[key];
      const night = day && nightPlace(day);
      if (!night) return [];
      const position = mapPositionOf(night);
      const answer =
        position &&
        (await fetchWeatherForDay({
          arrival: { ...position, name: night.name || night.place_name },
        }));
      if (!answer?.arrival) return [];
      const weather: DayWeather = {
        arrival: answer.arrival,
        departure: answer.departure ?? null,
      };
      return [[key, weather] as const];
    }),
  );
  const days = Object.fromEntries(found.flat());
  if (!trip.from_date || !Object.keys(days).length) return null;
  return { days, fetchedAt: clock.today().toISOString(), tripFromDate: trip.from_date };
}
