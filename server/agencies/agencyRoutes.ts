import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';

/** What the app asks about agencies at its start. No agency works with the local backend. */
export const agencyRoutes = new Hono<ServerEnv>();

agencyRoutes.post('/api/mobile/departure_claims/claim', (call) => call.json({}));
agencyRoutes.get('/api/mobile/guide_departures', (call) => call.json({ departures: [] }));
agencyRoutes.get('/api/mobile/agency_conversations', (call) => call.json({ conversations: [] }));
