import type { TripRef } from '@/records/tripAddress';
import type { DayWeather } from '@/trips/copies/tripBundle';
import { tripCache } from '@/trips/copies/tripCache';
import { savedDaysNear } from '@/trips/timing/daysNear';
import { forecastOf } from '@/trips/weather/weatherSummary';

import type { DayAtHand } from './daysAtHand';

/** Later on, what the weather was at that moment says nothing any more. */
export const foreseenIn = ({ arrival, ...weather }: DayWeather): DayWeather => ({
  ...weather,
  arrival: { ...arrival, current: undefined },
});

/**
 * The forecasts in a trip's saved copy, by the id of the day. What was "tomorrow" when it was saved
 * may be today by now.
 */
export async function savedWeather(trip: TripRef): Promise<Map<number, DayWeather>> {
  const copy = await tripCache.getTrip(trip).catch((error: unknown) => {
    console.warn('[TodaySection] The saved weather could not be read:', error);
    return null;
  });
  const saved = copy?.weatherData;
  if (!copy || !saved?.days) return new Map();
  const then = savedDaysNear(copy, new Date(saved.fetchedAt));
  return new Map(
    (['today', 'tomorrow', 'upcoming'] as const).flatMap((key) => {
      const [day, weather] = [then[key], saved.days[key]];
      if (!day || !weather?.arrival) return [];
      return [[day.id, { ...foreseenIn(weather), departure: null }]];
    }),
  );
}

/**
 * A trip is often saved before anybody can foresee its weather. What its page learns since goes into the
 * copy, where the assistant finds it too when the network is gone.
 */
export async function keepWeather(
  trip: TripRef,
  learned: { atHand: DayAtHand; weather: DayWeather }[],
): Promise<void> {
  const foreseen = learned.filter(({ atHand, weather }) =>
    forecastOf(weather.arrival, atHand.day.date),
  );
  if (!foreseen.length) return;
  const saved = await savedWeather(trip);
  const isKnown = ({ atHand: { day } }: (typeof learned)[number]) =>
    !!forecastOf(saved.get(day.id)?.arrival, day.date);
  if (foreseen.every(isKnown)) return;
  const days = Object.fromEntries(learned.map(({ atHand, weather }) => [atHand.when, weather]));
  await tripCache
    .keepWeather(trip, days)
    .catch((error: unknown) => console.warn('[TodaySection] The weather was not saved:', error));
}
