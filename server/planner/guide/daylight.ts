import { clockOffset } from './clocks';
import type { DayFrame, Window } from './openHours';
import type { CityRecord } from './places.types';

const kept = new Map<string, Window>();

const degrees = Math.PI / 180;

type Spot = Pick<CityRecord, 'lat' | 'lng' | 'timezone'>;

/** For how many minutes before and after noon the sun is up, so many days after the shortest of the year. */
function halfDay({ lat }: Spot, days: number, height = 0): number {
  const tilt = -23.4 * Math.cos(days * (360 / 365) * degrees) * degrees;
  const [here, sun] = [lat * degrees, height * degrees];
  const cosine =
    (Math.sin(sun) - Math.sin(here) * Math.sin(tilt)) / (Math.cos(here) * Math.cos(tilt));
  return (Math.acos(Math.max(-1, Math.min(1, cosine))) / degrees / 15) * 60;
}

const noonOn = ({ timezone, lng }: Spot, date: Date) =>
  (12 + clockOffset(timezone, date) - lng / 15) * 60;

/** The edge of the sun is seen a little longer than its middle. */
const EDGE = -0.83;
const DAY = 86_400_000;

/** When the sun rises and sets on a day, on the clocks of the place and good to a few minutes. */
export function sunOn(
  place: Spot,
  { date, monthDay }: Pick<DayFrame, 'date' | 'monthDay'>,
): Window {
  const day = new Date(`${date ?? `2025-${monthDay}`}T12:00:00Z`);
  const days = (day.getTime() - Date.UTC(day.getUTCFullYear(), 0, 0, 12)) / DAY;
  // By the clock, noon is a quarter of an hour earlier in November than in February.
  const turn = (days - 81) * (360 / 365) * degrees;
  const ahead = 9.9 * Math.sin(2 * turn) - 7.5 * Math.cos(turn) - 1.5 * Math.sin(turn);
  const [noon, half] = [noonOn(place, day) - ahead, halfDay(place, days + 10, EDGE)];
  return [Math.round(noon - half), Math.round(noon + half)];
}

/** From sunrise to nightfall on the clocks of the city, good to a quarter of an hour. */
export function daylight(city: CityRecord, day: DayFrame): Window {
  const month = Number(day.monthDay.slice(0, 2));
  const key = `${city.id} ${month}`;
  const known = kept.get(key);
  if (known) return known;
  const half = halfDay(city, (month - 1) * 30.4 + 25);
  const noon = noonOn(city, new Date(Date.UTC(2025, month - 1, 15, 12)));
  const toFive = (minutes: number) => Math.round(minutes / 5) * 5;
  const light: Window = [toFive(noon - half), toFive(noon + half + 20)];
  kept.set(key, light);
  return light;
}
