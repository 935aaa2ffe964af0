import { network } from '@/platform/network/network';
import type { NetworkState } from '@/platform/network/network.types';

import type { StopButton } from './downloadPaused';

const isFree = ({ online, wifi, metered }: NetworkState) => online && wifi && !metered;
const isCostly = (state: NetworkState) => state.online && !isFree(state);

/** Whether large downloads cost the traveller nothing. */
export const isOnUnmeteredWifi = (): boolean => isFree(network.state());

/** Whether they may cost something. Without a network they don't. */
export const isOnCostlyNetwork = (): boolean => isCostly(network.state());

/** Tells that large downloads may cost something from now on. */
export const onCostlyNetwork = (tell: () => void): (() => void) =>
  network.onChange((state) => void (isCostly(state) && tell()));

/** Ends on Wi-Fi that costs nothing, or with the download that waits for it. */
export async function untilUnmeteredWifi(stop: Pick<StopButton, 'pressed'>): Promise<void> {
  let forget = () => {};
  const free = new Promise<void>((done) => {
    forget = network.onChange((state) => void (isFree(state) && done()));
  });
  await Promise.race([free, stop.pressed]);
  forget();
}
