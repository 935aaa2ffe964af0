/*
 * Answers with the forecast for an arrival and, if one is given, a departure, whose query names
 * start with start_. Coordinates are tried first and take their clocks from the nearest known
 * city; without usable ones the city's name is looked up. An arrival that can't be found is
 * refused, while such a departure is just left out.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { notFound } from '../core/refusal';
import { kilometres } from '../planner/guide/distance';
import { allCities } from '../planner/guide/places';
import { findNamed } from '../planner/reading/gazetteer';
import { placeForecast, type WeatherPlace } from './forecast';

const MOST_DAYS = 14;
/** Farther away than this, a place keeps the clocks of its longitude. */
const SAME_CLOCKS_KM = 300;

export const weatherRoutes = new Hono<ServerEnv>();

const clocksOf = (longitude: number) => {
  const hours = Math.round(longitude / 15);
  // Etc zones count the other way round: longitude 151 gives 10 hours and so Etc/GMT-10, which is
  // ten hours ahead of UTC.
  return hours === 0 ? 'UTC' : `Etc/GMT${hours > 0 ? '-' : '+'}${Math.abs(hours)}`;
};

function placeAsked(call: Call, prefix: string): WeatherPlace | null {
  const asked = (name: string) => call.req.query(`${prefix}${name}`);
  // A missing parameter becomes NaN, which fails the range check and leads on to the city's name.
  const [latitude, longitude] = [Number(asked('latitude')), Number(asked('longitude'))];
  if (asked('latitude') && Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180) {
    const near = allCities()
      .map((city) => ({ city, away: kilometres(city, { lat: latitude, lng: longitude }) }))
      .sort((a, b) => a.away - b.away)[0];
    const known = near && near.away < SAME_CLOCKS_KM ? near.city : null;
    return {
      name: known?.city ?? '',
      latitude,
      longitude,
      timezone: known?.timezone ?? clocksOf(longitude),
    };
  }
  const named = findNamed(asked('city')?.split(/[,،、，]/)[0] ?? '');
  if (named?.type !== 'city') return null;
  const { city } = named;
  return { name: city.city, latitude: city.lat, longitude: city.lng, timezone: city.timezone };
}

weatherRoutes.get('/weather/forecast', (call) => {
  const now = call.get('backend').now();
  // Missing, zero or unreadable gives 2 days, -4 gives 1 and 40 gives 14.
  const days = Math.min(Math.max(Math.trunc(Number(call.req.query('days'))) || 2, 1), MOST_DAYS);
  const arrival = placeAsked(call, '');
  if (!arrival) throw notFound('Place');
  const departure = placeAsked(call, 'start_');
  return call.json({
    weather: {
      arrival: placeForecast(arrival, now, days),
      ...(departure && { departure: placeForecast(departure, now, days) }),
    },
  });
});
