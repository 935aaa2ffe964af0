import type { Account, Backend } from '../core/backend';
import { notificationsOf } from '../notifications/notifications';
import { isOutdated, priceHistory } from './priceHistory';
import { titleOf } from './titleOf';
import { watchesOf } from './watches';

const WORTH_TELLING_PERCENT = 5;

/** Each drop is told once: the next one counts from the price that was told last. */
export function tellOfDrops(backend: Backend, { id }: Account): void {
  const now = backend.now();
  for (const watch of watchesOf(backend).ofOwner(id)) {
    if (isOutdated(watch, now)) continue;
    const prices = priceHistory(watch, now).map(({ price }) => price);
    const [before, price] = [watch.noticed ?? prices[0], prices.at(-1)];
    if (!before || !price) continue;
    const percent = Math.round((100 * (before - price)) / before);
    if (percent < WORTH_TELLING_PERCENT) continue;
    backend.database.together(() => {
      watchesOf(backend).put({ ...watch, noticed: price });
      notificationsOf(backend).add(id, {
        title: (words) => words.say('price_dropped', { percent }),
        body: (words) => titleOf(watch.watched, words),
        data: { screen: `${watch.watched.kind}_tracking`, price_tracking_id: watch.id },
      });
    });
  }
}
