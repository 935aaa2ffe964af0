import type { DayWeather } from '@/trips/copies/tripBundle';
import { estimateTransitionHour } from '@/trips/weather/estimateTransitionHour';
import { getSplitHourlyForecast } from '@/trips/weather/hourlyWeather';

import type { DayAtHand } from './daysAtHand';

/** Other days begin in the morning. */
const MORNING = 6;

/**
 * The forecast of a day hour by hour; on a travel day of both places. `hour` is the present one at
 * the place: what has passed of today is left out.
 */
export function hoursToShow({ when, day }: DayAtHand, weather: DayWeather, hour: number) {
  const { arrival } = weather;
  const from = when === 'today' ? hour : MORNING;
  // Most days start and end in the same town.
  const isTravelDay = weather.departure?.location?.name !== arrival.location?.name;
  const departure = isTravelDay ? weather.departure : null;
  const items = getSplitHourlyForecast({
    arrivalWeather: arrival,
    departureWeather: departure,
    dateStr: day.date,
    transitionHour: departure
      ? estimateTransitionHour(day.destinations, day.transportation_mode)
      : null,
    arrivalName: arrival.location?.name,
    departureName: departure?.location?.name,
  });
  const shown = items.filter(({ sortOrder }) => sortOrder >= from);
  const isSplit = new Set(items.map(({ location }) => location)).size > 1;
  return shown.map((item, i) => ({
    ...item,
    /** A place is named where its weather begins. */
    place:
      isSplit && item.location !== shown[i - 1]?.location && item.locationName
        ? item.locationName
        : null,
  }));
}
