import { build } from '@/platform/app/build';

import { getRouterPath, parseDeepLink } from './deepLink';

/** The hosts of the product's own web pages, from the build. */
export const OWN_DOMAINS: string[] = (build.value('ownDomains') ?? '')
  .toLowerCase()
  .split(',')
  .map((host) => host.trim())
  .filter(Boolean);

export function isOwnDomainUrl(link: string): boolean {
  try {
    return OWN_DOMAINS.includes(new URL(link).hostname.toLowerCase());
  } catch {
    return false;
  }
}

/** Where a link of our own web pages leads inside the app, if it names a screen. */
export function getOwnDomainDeepLinkPath(link: string): string | null {
  const target = isOwnDomainUrl(link) ? parseDeepLink(link) : null;
  return target && getRouterPath(target);
}
