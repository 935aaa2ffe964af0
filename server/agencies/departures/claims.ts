import { Hono } from 'hono';
import type { ServerEnv } from '../../core/backend';
import { once } from '../../core/once';
import { stateOf } from '../../core/stateOf';

/** The code of a departure whose link was followed before the app was on the phone. */
export const claimsOf = stateOf(() => ({ waiting: null as string | null }));

export const claimRoutes = new Hono<ServerEnv>();

claimRoutes.post('/api/mobile/departure_claims/claim', once, (call) => {
  const claims = claimsOf(call.get('backend'));
  const { waiting } = claims;
  claims.waiting = null;
  return call.json(waiting ? { short_token: waiting } : {});
});
