import { isOwnDomainUrl } from '@/core/client/ownDomain';

import { getRouterPath, parseDeepLink } from './deepLink';

/** Where a link of our own web pages leads inside the app, if it names a screen. */
export function getOwnDomainDeepLinkPath(link: string): string | null {
  const target = isOwnDomainUrl(link) ? parseDeepLink(link) : null;
  return target && getRouterPath(target);
}
