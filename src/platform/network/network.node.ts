import type { Network, NetworkState } from './network.types';

let present: NetworkState = {
  connected: true,
  reachable: true,
  wifi: true,
  metered: false,
  wifiName: null,
};
const listeners = new Set<(state: NetworkState) => void>();

export const network = {
  state: async () => present,
  onChange(listener) {
    listeners.add(listener);
    queueMicrotask(() => listener(present));
    return () => void listeners.delete(listener);
  },
} satisfies Network;

/** For tests. */
export function setNetwork(change: Partial<NetworkState>): void {
  present = { ...present, ...change };
  listeners.forEach((listener) => listener(present));
}
