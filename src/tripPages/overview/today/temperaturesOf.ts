import { formatTemperature, type WeatherSummary } from '@/trips/weather/weatherSummary';

/** "12°C–22°C"; what it is just now, where the day has no forecast yet. */
export const temperaturesOf = ({ temp, tempLow, tempHigh }: WeatherSummary): string =>
  tempLow == null || tempHigh == null
    ? formatTemperature(temp)
    : `${formatTemperature(tempLow)}–${formatTemperature(tempHigh)}`;
