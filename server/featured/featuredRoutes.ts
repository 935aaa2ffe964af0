/*
 * Lists the featured trips, with costs in the currency the caller's account prefers, or in dollars
 * without one, and names in English unless a locale is given.
 */
import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { featuredTrips } from './featuredTrips';

export const featuredRoutes = new Hono<ServerEnv>();

featuredRoutes.get('/api/featured_trips', (call) => {
  const backend = call.get('backend');
  const currency = call.get('account')?.user.preferred_currency ?? 'USD';
  const locale = call.req.query('locale') ?? 'en';
  return call.json({
    featured_trips: featuredTrips(backend, currency, locale),
    display_currency: currency,
  });
});
