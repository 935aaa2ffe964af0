import { browserPhone } from '../browser/browserPhone';
import type { LaunchLinks } from './launchLinks.types';

// The page's own address is the router's affair: links come from who steers the phone.
export const launchLinks = {
  first: async () => browserPhone.takeLaunchLink(),
  onLink: (listener) => browserPhone.on('link', listener),
  onShared: (listener) => browserPhone.on('shared', listener),
} satisfies LaunchLinks;
