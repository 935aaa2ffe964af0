import type { Account, Backend } from '../core/backend';
import { notificationsOf } from '../notifications/notifications';
import { isOutdated, priceHistory } from './priceHistory';
import { titleOf } from './titleOf';
import { trackingsOf } from './trackings';

const WORTH_TELLING_PERCENT = 5;

/** Each drop is told once: the next one counts from the price that was told last. */
export function tellOfDrops(backend: Backend, { id }: Account): void {
  const now = backend.now();
  for (const tracking of trackingsOf(backend).ofOwner(id)) {
    if (isOutdated(tracking, now)) continue;
    const prices = priceHistory(tracking, now).map(({ price }) => price);
    const [before, price] = [tracking.noticed ?? prices[0], prices.at(-1)];
    if (!before || !price) continue;
    const percent = Math.round((100 * (before - price)) / before);
    if (percent < WORTH_TELLING_PERCENT) continue;
    backend.database.together(() => {
      trackingsOf(backend).put({ ...tracking, noticed: price });
      notificationsOf(backend).add(id, {
        title: (words) => words.say('price_dropped', { percent }),
        body: (words) => titleOf(tracking.tracked, words),
        data: { screen: `${tracking.tracked.kind}_tracking`, price_tracking_id: tracking.id },
      });
    });
  }
}
