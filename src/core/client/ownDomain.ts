import { build } from '@/platform/app/build';

import { ENV } from './env';

const withoutWww = (host: string) => host.replace(/^www\./, '');

/** The hosts of the product's own web pages, from the build. Each counts with and without "www.". */
const OWN_DOMAINS: ReadonlySet<string> = new Set(
  (build.value('ownDomains') ?? '')
    .toLowerCase()
    .split(',')
    .concat(ENV.WEBSITE_URL ? new URL(ENV.WEBSITE_URL).hostname : [])
    .map((host) => withoutWww(host.trim()))
    .filter(Boolean),
);

/** How people know the product's site: its host, or nothing when the build names none. */
export const OWN_SITE: string = ENV.WEBSITE_URL
  ? withoutWww(new URL(ENV.WEBSITE_URL).host)
  : ([...OWN_DOMAINS][0] ?? '');

export function isOwnDomainUrl(link: string): boolean {
  try {
    return OWN_DOMAINS.has(withoutWww(new URL(link).hostname.toLowerCase()));
  } catch {
    return false;
  }
}
