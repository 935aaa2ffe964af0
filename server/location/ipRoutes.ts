import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';

/** Every phone that asks here is in this room. The app is told a city, as such services do. */
const PLACE = {
  country: 'GB',
  country_code: 'GB',
  country_name: 'United Kingdom',
  region: 'England',
  city: 'London',
  latitude: 51.507,
  longitude: -0.128,
};

export const ipRoutes = new Hono<ServerEnv>();

ipRoutes.get('/ip/location', (call) => call.json(PLACE));
ipRoutes.get('/user_location', (call) => call.json(PLACE));
ipRoutes.get('/ip/country', (call) => call.json({ country: PLACE.country }));
