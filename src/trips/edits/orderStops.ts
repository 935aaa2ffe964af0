import { network } from '@/platform/network/network';
import type { TripStop } from '@/records/trip';

import { entryFor, tellPending } from './changeStops';
import { stopsOf } from './dayEnds';
import { emitPlaceEvent } from './editNews';
import type { ShownDay } from './placeEdit.types';
import { placeOutbox } from './placeOutbox';
import { orderOf } from './stopOrder';

/** Keeps the stops of a day in this order. It shows at once, and nobody waits for the backend. */
export async function orderStops(shown: ShownDay, stops: TripStop[]): Promise<void> {
  const order = orderOf(stops);
  if (order.join() === orderOf(stopsOf(shown.day)).join()) return;
  await placeOutbox.put(entryFor(shown, { kind: 'reorder', dayId: shown.day.id, order }));
  tellPending(shown);
  if (!network.state().online)
    emitPlaceEvent({ type: 'saved_offline', dayId: shown.day.id, action: 'order' });
}
