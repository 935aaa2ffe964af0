import type { Network, NetworkState, PhoneNetwork } from './network.types';

const UNTOLD: PhoneNetwork = {
  connected: true,
  reachable: null,
  wifi: false,
  metered: false,
  wifiName: null,
};

/** One answer to what the phone says and what the app's calls meet: the newer word counts. */
export function followNetwork(follow: (tell: (said: PhoneNetwork) => void) => void): Network {
  const listeners = new Set<Parameters<Network['onChange']>[0]>();
  let said = UNTOLD;
  let answered: boolean | null = null;
  let state = read();

  function read(): NetworkState {
    const { connected, reachable, ...facts } = said;
    return {
      hasNetwork: connected,
      online: connected && (answered ?? reachable !== false),
      ...facts,
    };
  }

  function update(): void {
    const before = state;
    const now = read();
    if (Object.entries(now).every(([fact, value]) => before[fact as keyof NetworkState] === value))
      return;
    state = now;
    [...listeners].forEach((listener) => listener(now, before));
  }

  follow((next) => {
    const isOther = (['connected', 'reachable', 'wifi'] as const).some(
      (fact) => next[fact] !== said[fact],
    );
    if (isOther) answered = null;
    said = next;
    update();
  });

  return {
    state: () => state,
    onChange(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    learn(isAnswered) {
      answered = isAnswered;
      update();
    },
  };
}
