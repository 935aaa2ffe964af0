import { Hono } from 'hono';
import type { CruiseSailingsResponse } from '../../src/records/cruiseSailing';
import { adding } from '../core/adding';
import type { ServerEnv } from '../core/backend';
import { tellOfDrops } from './tellOfDrops';
import { trackingsOf } from './trackings';

/** What trackings add to the answers of other topics. Stands before their routes. */
export const addingRoutes = new Hono<ServerEnv>();

addingRoutes.get('/api/mobile/notifications', async (call, next) => {
  const account = call.get('account');
  if (account && !account.user.anonymous) tellOfDrops(call.get('backend'), account);
  await next();
});

addingRoutes.use(
  '/cruise_sailings',
  adding<CruiseSailingsResponse>((call, answer) => {
    const account = call.get('account');
    const own = account ? trackingsOf(call.get('backend')).ofOwner(account.id) : [];
    const cruises = own.flatMap(({ id, tracked }) =>
      tracked.kind === 'cruise' ? [[tracked.sailing_id, id]] : [],
    );
    return { ...answer, tracked: Object.fromEntries(cruises) };
  }),
);
