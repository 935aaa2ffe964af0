import { Hono } from 'hono';
import type { CruiseSailingsResponse } from '../../src/records/cruiseSailing';
import { adding } from '../core/adding';
import type { Account, Backend, ServerEnv } from '../core/backend';
import { notificationsOf } from '../notifications/notifications';
import { tripWords } from '../planner/words/tripWords';
import { isOutdated, priceHistory } from './priceHistory';
import { titleOf } from './titleOf';
import { watchesOf } from './watches';

/** What watches add to the answers of other topics. Stands before their routes. */
export const addingRoutes = new Hono<ServerEnv>();

const WORTH_TELLING_PERCENT = 5;

/** Each drop is told once: the next one counts from the price that was told last. */
function tellOfDrops(backend: Backend, { id, user }: Account): void {
  const now = backend.now();
  for (const watch of watchesOf(backend).ofOwner(id)) {
    if (isOutdated(watch, now)) continue;
    const prices = priceHistory(watch, now).map(({ price }) => price);
    const [before, price] = [watch.noticed ?? prices[0], prices.at(-1)];
    if (!before || !price) continue;
    const percent = Math.floor((100 * (before - price)) / before);
    if (percent < WORTH_TELLING_PERCENT) continue;
    backend.database.together(() => {
      watchesOf(backend).put({ ...watch, noticed: price });
      notificationsOf(backend).add(id, {
        title: tripWords(user.preferred_language ?? 'en').say('price_dropped', { percent }),
        body: titleOf(watch.watched),
        data: { screen: `${watch.watched.kind}_tracking`, price_tracking_id: watch.id },
      });
    });
  }
}

addingRoutes.get('/api/mobile/notifications', async (call, next) => {
  const account = call.get('account');
  if (account && !account.user.anonymous) tellOfDrops(call.get('backend'), account);
  await next();
});

addingRoutes.use(
  '/cruise_sailings',
  adding<CruiseSailingsResponse>((call, answer) => {
    const account = call.get('account');
    const own = account ? watchesOf(call.get('backend')).ofOwner(account.id) : [];
    const cruises = own.flatMap(({ id, watched }) =>
      watched.kind === 'cruise' ? [[watched.sailing_id, id]] : [],
    );
    return { ...answer, tracked: Object.fromEntries(cruises) };
  }),
);
