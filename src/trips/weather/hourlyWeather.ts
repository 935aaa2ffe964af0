import type { HourForecast, PlaceForecast } from '@/records/weather';

import { forecastOf, getWeatherEmoji, type TemperatureUnit } from './weatherSummary';

interface Item {
  key: string;
  /** The time as a fraction of hours. */
  sortOrder: number;
  label: string;
  emoji: string;
}

interface HourItem extends Item {
  type: 'hour';
  hour: number;
  temp: number;
  conditionText: string;
  chanceOfRain: number;
}

export type HourlyForecastItem = HourItem | (Item & { type: 'sunrise' | 'sunset' });

/** An item of a travel day, with the place whose weather it tells. */
type PlacedForecastItem = HourlyForecastItem & {
  location: 'departure' | 'arrival';
  locationName: string;
};

type Forecast = PlaceForecast | null | undefined;

const readClock = (text: string | null | undefined) => {
  const parts = /^(\d{1,2}):(\d{2})\s*(AM|PM)$/i.exec(text ?? '');
  if (!parts) return null;
  const hour = (Number(parts[1]) % 12) + (parts[3].toUpperCase() === 'PM' ? 12 : 0);
  return { hour, minutes: parts[2] };
};

/** "06:45 AM" as 6.75. */
export function parseAstroTime(text: string | null | undefined): number | null {
  const time = readClock(text);
  return time && time.hour + Number(time.minutes) / 60;
}

/** "07:30 PM" as "19:30". */
export function formatAstroLabel(text: string | null | undefined): string {
  const time = readClock(text);
  return time ? `${time.hour}:${time.minutes}` : (text ?? '');
}

export const formatHourLabel = (hour: number): string =>
  `${hour % 12 || 12}${hour >= 12 && hour < 24 ? 'PM' : 'AM'}`;

function hourItem(entry: HourForecast, unit: TemperatureUnit): HourItem {
  const hour = parseInt(entry.time.split(' ')[1] ?? '0', 10) || 0;
  const conditionText = entry.condition?.text ?? '';
  return {
    type: 'hour',
    key: `h${hour}`,
    hour,
    sortOrder: hour,
    label: formatHourLabel(hour),
    temp: Math.round((unit === 'f' ? entry.temp_f : entry.temp_c) ?? 0) + 0,
    conditionText,
    emoji: getWeatherEmoji(conditionText),
    chanceOfRain: parseInt(String(entry.chance_of_rain), 10) || 0,
  };
}

const inOrder = <T extends Item>(items: T[]): T[] =>
  items.sort((a, b) => a.sortOrder - b.sortOrder);

/** The hours of a day with its sunrise and sunset between them. */
export function getHourlyForecast(
  weather: Forecast,
  date?: string | null,
  unit: TemperatureUnit = 'c',
): HourlyForecastItem[] {
  const day = forecastOf(weather, date);
  if (!day?.hours) return [];
  const sun = (['sunrise', 'sunset'] as const).flatMap((type): HourlyForecastItem[] => {
    const text = day.astro?.[type];
    const sortOrder = parseAstroTime(text);
    if (sortOrder === null) return [];
    const emoji = type === 'sunrise' ? '🌅' : '🌇';
    return [{ type, key: type, sortOrder, label: formatAstroLabel(text), emoji }];
  });
  return inOrder([...day.hours.map((entry) => hourItem(entry, unit)), ...sun]);
}

const SAMPLE_HOURS = [6, 9, 12, 15, 18, 21];

/** The hours of a travel day: where it starts until the hour of arrival, then where it ends. */
export function getSplitHourlyForecast({
  arrivalWeather,
  departureWeather,
  dateStr,
  unit,
  transitionHour,
  departureName = '',
  arrivalName = '',
}: {
  arrivalWeather: Forecast;
  departureWeather?: Forecast;
  dateStr?: string | null;
  unit?: TemperatureUnit;
  transitionHour?: number | null;
  departureName?: string;
  arrivalName?: string;
}): PlacedForecastItem[] {
  const placed = (location: PlacedForecastItem['location']) => (item: HourlyForecastItem) => ({
    ...item,
    location,
    locationName: location === 'arrival' ? arrivalName : departureName,
  });
  const arrival = getHourlyForecast(arrivalWeather, dateStr, unit).map(placed('arrival'));
  if (!departureWeather || transitionHour == null) return arrival;
  const departure = getHourlyForecast(departureWeather, dateStr, unit).map(placed('departure'));
  if (!departure.length) return arrival;
  if (!arrival.length) return departure;

  const at = (items: PlacedForecastItem[], hour: number) =>
    items.findLast((item) => item.type === 'hour' && item.hour === hour);
  const hours = SAMPLE_HOURS.flatMap(
    (hour) =>
      (hour < transitionHour ? at(departure, hour) : undefined) ??
      at(arrival, hour) ??
      at(departure, hour) ??
      [],
  );
  const sunOf = (items: PlacedForecastItem[]) => items.filter((item) => item.type !== 'hour');
  const sun = sunOf(arrival).length ? sunOf(arrival) : sunOf(departure);
  return inOrder([
    ...hours,
    ...sun.map((item) => placed(item.sortOrder < transitionHour ? 'departure' : 'arrival')(item)),
  ]);
}
