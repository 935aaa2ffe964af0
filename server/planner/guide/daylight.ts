import { clockOffset } from './clocks';
import type { DayFrame, Window } from './openHours';
import type { CityRecord } from './places.types';

const kept = new Map<string, Window>();

/** From sunrise to nightfall on the clocks of the city, good to a quarter of an hour. */
export function daylight(city: CityRecord, day: DayFrame): Window {
  const month = Number(day.monthDay.slice(0, 2));
  const key = `${city.id} ${month}`;
  const known = kept.get(key);
  if (known) return known;
  const degrees = Math.PI / 180;
  const tilt = -23.4 * Math.cos(((month - 1) * 30.4 + 25) * (360 / 365) * degrees);
  const cosine = -Math.tan(city.lat * degrees) * Math.tan(tilt * degrees);
  const half = (Math.acos(Math.max(-1, Math.min(1, cosine))) / degrees / 15) * 60;
  const middle = new Date(Date.UTC(2025, month - 1, 15, 12));
  const noon = (12 + clockOffset(city.timezone, middle) - city.lng / 15) * 60;
  const toFive = (minutes: number) => Math.round(minutes / 5) * 5;
  const light: Window = [toFive(noon - half), toFive(noon + half + 20)];
  kept.set(key, light);
  return light;
}
