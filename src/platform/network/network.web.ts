import { browserPhone } from '../browser/browserPhone';
import { followNetwork } from './followNetwork';

export const network = followNetwork((tell) => {
  const look = () => {
    const mode = navigator.onLine ? browserPhone.networkMode() : 'offline';
    tell({
      connected: mode !== 'offline',
      // Many a login page lets through what the phone asks, and so the phone knows nothing of it.
      reachable: mode !== 'offline' && mode !== 'wifi without internet',
      wifi: mode.startsWith('wifi'),
      metered: mode === 'mobile',
      wifiName: null,
    });
  };
  look();
  browserPhone.on('network', look);
  window.addEventListener('online', look);
  window.addEventListener('offline', look);
});
