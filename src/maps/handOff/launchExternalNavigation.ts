import { openLink } from '@/core/ui/links';
import { canOpenAddress, openAddress } from '@/platform/sharing/openAddress';

import {
  buildNavigationUrl,
  type ExternalNavigationTarget,
  geoUri,
  type MapApp,
  webDirections,
} from './mapApps';

async function opens(address: () => string): Promise<boolean> {
  try {
    const known = address();
    if (!(await canOpenAddress(known))) return false;
    await openAddress(known);
    return true;
  } catch (error) {
    console.warn('[ExternalMapLauncher] Failed to open a map app:', error);
    return false;
  }
}

/** Hands a place over to the app, or else to what the phone has for places or for web pages. */
export async function launchExternalNavigation(
  target: ExternalNavigationTarget,
  app?: MapApp,
): Promise<boolean> {
  if (app && (await opens(() => buildNavigationUrl(app, target)))) return true;
  if (!target.name && (await opens(() => geoUri(target)))) return true;
  return openLink(webDirections(target));
}
