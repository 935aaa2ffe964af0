/*
 * Makes up weather from a place, a date and a hash, so the same question gets the same answer
 * without asking a weather service. The moment is first turned into the place's own date and hour.
 * Then each day is built by itself from a seasonal mean, a hashed sky and a swing around that
 * mean. The current weather is picked out of the first day's hours, so the two agree.
 */
import type { DayForecast, HourForecast, PlaceForecast } from '../../src/records/weather';
import { addDays } from '../planner/guide/calendar';
import { sunOn } from '../planner/guide/daylight';

export interface WeatherPlace {
  name: string;
  latitude: number;
  longitude: number;
  timezone: string;
}

const DAY = 86_400_000;
/**
 * The bounds must rise, since the first one that fits the draw is taken: 0.7 passes 0.35 and 0.65
 * and gives Cloudy. The last has to be 1 so that every draw finds a sky.
 */
const SKIES = [
  { upTo: 0.35, text: 'Sunny', night: 'Clear', rain: 0 },
  { upTo: 0.65, text: 'Partly cloudy', night: 'Partly cloudy', rain: 10 },
  { upTo: 0.8, text: 'Cloudy', night: 'Cloudy', rain: 25 },
  { upTo: 0.93, text: 'Light rain', night: 'Light rain', rain: 70 },
  { upTo: 1, text: 'Heavy rain', night: 'Heavy rain', rain: 90 },
];

const fahrenheit = (celsius: number) => Math.round(celsius * 1.8 + 32);
const temperature = (celsius: number) => ({
  temp_c: Math.round(celsius),
  temp_f: fahrenheit(celsius),
});

/** The same place and date always have the same chance. */
function chance(...of: (string | number)[]): number {
  let hash = 2166136261;
  for (const character of of.join('|')) {
    hash = Math.imul(hash ^ character.charCodeAt(0), 16777619);
  }
  // The unsigned shift leaves a whole number from 0 to 2³² − 1, so the result can be 0 but stays
  // below 1.
  return ((hash ^ (hash >>> 15)) >>> 0) / 2 ** 32;
}

const clockText = (minutes: number) => {
  // Minutes below zero, down to a day, wrap into the day before. 1210 is hour 20 and becomes 08:10
  // PM; hours 0 and 12 both read 12.
  const inDay = (Math.round(minutes) + 1440) % 1440;
  const hour = Math.floor(inDay / 60);
  const two = (value: number) => String(value).padStart(2, '0');
  return `${two(hour % 12 || 12)}:${two(inDay % 60)} ${hour < 12 ? 'AM' : 'PM'}`;
};

/** Warm near the equator and in summer, which comes half a year later in the south. */
function meanTemperature(latitude: number, dayOfYear: number): number {
  const distance = Math.abs(latitude);
  const yearly = 27 - Math.max(0, distance - 15) * 0.42;
  const summer = Math.cos(((dayOfYear - 200) / 365) * 2 * Math.PI) * Math.sign(latitude || 1);
  return yearly + summer * Math.min(12, distance * 0.22);
}

function localClock(time: number, timeZone: string) {
  // Swedish writes 2027-01-11 07:00, year first and with 24 hours, and the slices below rely on
  // these positions.
  const text = new Intl.DateTimeFormat('sv-SE', {
    timeZone,
    dateStyle: 'short',
    timeStyle: 'short',
  }).format(time);
  return { date: text.slice(0, 10), hour: Number(text.slice(11, 13)) };
}

function dayForecast(place: WeatherPlace, date: string): DayForecast {
  const { latitude, longitude, timezone } = place;
  const dayOfYear = (Date.parse(date) - Date.parse(`${date.slice(0, 4)}-01-01`)) / DAY + 1;
  const where = `${latitude.toFixed(1)},${longitude.toFixed(1)}`;
  // Coordinates are rounded to one decimal first, so points close together share their sky.
  const draw = chance(where, date);
  const sky = SKIES.find(({ upTo }) => draw <= upTo)!;
  const mean = meanTemperature(latitude, dayOfYear) + (chance(where, date, 'warm') - 0.5) * 4;
  const swing = sky.rain > 50 ? 2.5 : 5;
  // Below a mean of 1 °C the word rain becomes snow, and the day's chance moves from rain to snow.
  const snows = mean < 1;
  const words = (text: string) => (snows ? text.replace('rain', 'snow') : text);
  const spot = { lat: latitude, lng: longitude, timezone };
  const [sunrise, sunset] = sunOn(spot, { date, monthDay: date.slice(5) });

  // The cosine peaks at 15:00 and is lowest at 03:00, so the hours reach the same maximum and
  // minimum as the day.
  const hours = Array.from({ length: 24 }, (_, hour): HourForecast => {
    const light = hour * 60 > sunrise && hour * 60 < sunset;
    return {
      time: `${date} ${String(hour).padStart(2, '0')}:00`,
      ...temperature(mean + swing * Math.cos(((hour - 15) / 12) * Math.PI)),
      condition: { text: words(light ? sky.text : sky.night) },
      chance_of_rain: snows ? 0 : Math.round(sky.rain * (0.6 + 0.4 * chance(where, date, hour))),
    };
  });
  return {
    date,
    day: {
      maxtemp_c: Math.round(mean + swing),
      maxtemp_f: fahrenheit(mean + swing),
      mintemp_c: Math.round(mean - swing),
      mintemp_f: fahrenheit(mean - swing),
      daily_chance_of_rain: snows ? 0 : sky.rain,
      daily_chance_of_snow: snows ? sky.rain : 0,
      condition: { text: words(sky.text) },
    },
    astro: { sunrise: clockText(sunrise), sunset: clockText(sunset) },
    hours,
  };
}

/** A believable forecast from the place's today on. */
export function placeForecast(place: WeatherPlace, now: number, days: number): PlaceForecast {
  const clock = localClock(now, place.timezone);
  const forecast = Array.from({ length: days }, (_, index) =>
    dayForecast(place, addDays(clock.date, index)),
  );
  // Needs at least one day, or there is no first day to read the hour from.
  const { temp_c = 0, condition } = forecast[0].hours![clock.hour];
  const wet = /rain|snow/i.test(condition?.text ?? '');
  const daylight = condition?.text === 'Sunny' || condition?.text === 'Partly cloudy';
  return {
    location: { name: place.name },
    current: {
      ...temperature(temp_c),
      feelslike_c: temp_c - (wet ? 2 : 0),
      feelslike_f: fahrenheit(temp_c - (wet ? 2 : 0)),
      condition,
      humidity: wet ? 85 : 55,
      uv: daylight ? Math.max(1, Math.round(9 - Math.abs(place.latitude) / 10)) : 1,
    },
    forecast,
  };
}
