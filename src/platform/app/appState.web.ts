import { browserPhone } from '../browser/browserPhone';

export const appState = {
  isActive: (): boolean => document.visibilityState !== 'hidden',
  onChange(listener: (active: boolean) => void): () => void {
    const tell = () => listener(appState.isActive());
    const forget = browserPhone.on('active', listener);
    document.addEventListener('visibilitychange', tell);
    return () => {
      forget();
      document.removeEventListener('visibilitychange', tell);
    };
  },
};
