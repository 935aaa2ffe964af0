/*
 * Flattens a place's weather into the few figures a view shows, and turns single values into short
 * texts. getWeatherSummary reads the present weather as it stands and lets forecastOf pick the day
 * that gives highs, lows, chances and sun times. The summary does not carry its unit, so
 * formatTemperature has to be given the same one.
 */
import type { DayForecast, PlaceForecast } from '@/records/weather';

export type TemperatureUnit = 'c' | 'f';

export interface WeatherSummary {
  temp?: number;
  feelsLike?: number;
  conditionText?: string;
  conditionIcon?: string;
  humidity?: number;
  uv?: number;
  tempHigh?: number;
  tempLow?: number;
  chanceOfRain?: number;
  chanceOfSnow?: number;
  forecastConditionText?: string;
  forecastConditionIcon?: string;
  sunrise?: string;
  sunset?: string;
}

type Forecast = PlaceForecast | null | undefined;

/** The forecast of a date, or the first one when none is named. */
export const forecastOf = (weather: Forecast, date?: string | null): DayForecast | undefined =>
  date ? weather?.forecast?.find((day) => day.date === date) : weather?.forecast?.[0];

export function getWeatherSummary(
  weather: Forecast,
  date?: string | null,
  unit: TemperatureUnit = 'c',
): WeatherSummary | null {
  if (!weather) return null;
  const { current } = weather;
  // A date outside the forecast leaves both undefined, so only the present weather fills the
  // summary.
  const { day, astro } = forecastOf(weather, date) ?? {};
  const inF = unit === 'f';
  // This text also decides the icon: when it is empty, words and picture both come from the day,
  // never one from each.
  const text = current?.condition?.text;
  const summary: WeatherSummary = {
    temp: inF ? current?.temp_f : current?.temp_c,
    feelsLike: inF ? current?.feelslike_f : current?.feelslike_c,
    conditionText: text || day?.condition?.text,
    conditionIcon: text ? current?.condition?.icon : day?.condition?.icon,
    humidity: current?.humidity,
    uv: current?.uv,
    tempHigh: inF ? day?.maxtemp_f : day?.maxtemp_c,
    tempLow: inF ? day?.mintemp_f : day?.mintemp_c,
    chanceOfRain: day?.daily_chance_of_rain,
    chanceOfSnow: day?.daily_chance_of_snow,
    forecastConditionText: day?.condition?.text,
    forecastConditionIcon: day?.condition?.icon,
    sunrise: astro?.sunrise,
    sunset: astro?.sunset,
  };
  // Humidity or sun times alone are no summary. A temperature of 0 does count, since only null and
  // undefined equal null here.
  return summary.temp == null && summary.tempHigh == null ? null : summary;
}

export const formatTemperature = (
  degrees: number | null | undefined,
  unit: TemperatureUnit = 'c',
): string =>
  // Adding 0 turns a rounded -0 into 0.
  degrees == null ? '' : `${Math.round(degrees) + 0}°${unit === 'f' ? 'F' : 'C'}`;

// The first word that fits counts: "light rain with thunder" is a thunderstorm.
const EMOJI: [RegExp, string][] = [
  [/sunny|clear/, '☀️'],
  [/partly cloudy/, '⛅'],
  [/cloudy|overcast/, '☁️'],
  [/mist|fog/, '🌫️'],
  [/snow|sleet|blizzard/, '❄️'],
  [/thunder/, '⛈️'],
  [/heavy rain|torrential/, '🌧️'],
  [/rain|drizzle/, '🌦️'],
];

export function getWeatherEmoji(condition: string | null | undefined): string {
  if (!condition) return '';
  // The patterns are in lower case, hence the lowering.
  return EMOJI.find(([words]) => words.test(condition.toLowerCase()))?.[1] ?? '🌤️';
}
