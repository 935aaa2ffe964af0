import { followNetwork } from './followNetwork';
import type { PhoneNetwork } from './network.types';

let said: PhoneNetwork = {
  connected: true,
  reachable: true,
  wifi: true,
  metered: false,
  wifiName: null,
};
let tell: (said: PhoneNetwork) => void;

export const network = followNetwork((listener) => {
  tell = listener;
  tell(said);
});

/** For tests. */
export function setNetwork(change: Partial<PhoneNetwork>): void {
  said = { ...said, ...change };
  tell(said);
}
