import { withTimeout } from '@/core/client/networkErrors';
import { network } from '@/platform/network/network';

import { flushPlaceQueue } from './placeSync';

const PATIENCE_MS = 4000;

/**
 * Before the backend makes something of a traveller's own trip, or changes it otherwise: their changes
 * of its days come first. Nobody waits for long, and without a network not at all.
 */
export async function changesArrived(): Promise<void> {
  if (!network.state().online) return;
  await withTimeout(flushPlaceQueue({ force: true }), PATIENCE_MS, 'Sending changes').catch(
    (error) => console.warn('[Places] Changes are still on their way:', error),
  );
}
