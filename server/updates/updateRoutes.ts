import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';

export const updateRoutes = new Hono<ServerEnv>();

/** No version of the app is too old for the local backend. */
updateRoutes.get('/api/app_update', (call) => call.json({}));
