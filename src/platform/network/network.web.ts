import { browserPhone } from '../browser/browserPhone';
import type { Network, NetworkState } from './network.types';

const read = (): NetworkState => {
  const mode = navigator.onLine ? browserPhone.networkMode() : 'offline';
  const connected = mode !== 'offline';
  return {
    connected,
    reachable: connected,
    wifi: mode === 'wifi',
    metered: mode === 'mobile',
    wifiName: null,
  };
};

export const network = {
  state: async () => read(),
  onChange(listener) {
    const tell = () => listener(read());
    queueMicrotask(tell);
    const forget = browserPhone.on('network', tell);
    window.addEventListener('online', tell);
    window.addEventListener('offline', tell);
    return () => {
      forget();
      window.removeEventListener('online', tell);
      window.removeEventListener('offline', tell);
    };
  },
} satisfies Network;
