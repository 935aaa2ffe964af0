import type { NetworkState } from '@/platform/network/network.types';

/** A network that nobody has looked through yet counts as one. */
export const isStateOnline = ({ connected, reachable }: NetworkState): boolean =>
  connected && reachable !== false;
