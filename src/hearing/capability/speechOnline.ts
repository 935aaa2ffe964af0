import { isStateOnline } from '@/core/client/isStateOnline';
import { network } from '@/platform/network/network';
import type { NetworkState } from '@/platform/network/network.types';

let last: NetworkState | null = null;

/** For speech, a network that nobody can tell of counts as there: it is tried, then done without. */
export async function speechNetworkOnline(): Promise<boolean> {
  if (!last) {
    network.onChange((state) => (last = state));
    last ??= await network.state().catch(() => null);
  }
  return last ? isStateOnline(last) : true;
}
