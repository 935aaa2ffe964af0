import { browserPhone } from '../browser/browserPhone';
import type { LaunchLinks, SharedItem } from './launchLinks.types';

const receivers = new Set<(item: SharedItem) => void>();
export const shareWithApp = (item: SharedItem): void =>
  receivers.forEach((receive) => receive(item));

// The page's own address is the router's affair: links come from who steers the phone.
export const launchLinks = {
  first: async () => browserPhone.takeLaunchLink(),
  onLink: (listener) => browserPhone.on('link', listener),
  onShared(listener) {
    receivers.add(listener);
    return () => void receivers.delete(listener);
  },
} satisfies LaunchLinks;
