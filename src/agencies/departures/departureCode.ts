import { isOwnDomainUrl, OWN_SITE } from '@/core/client/ownDomain';
import { withPlainDigits } from '@/wording/plainDigits';

const CODE = /^[a-z0-9]{6}$/i;
const SCHEME = /^[a-z][a-z0-9+.-]*:\/\//i;

/** A link as people type it: without its scheme, or only what follows the domain. */
function urlOf(text: string): URL | null {
  const whole = text.replace(/^\/+/, `${OWN_SITE}/`);
  try {
    return new URL(SCHEME.test(whole) ? whole : `https://${whole}`);
  } catch {
    return null;
  }
}

/** The code of a departure in what somebody has typed, pasted or scanned: bare, or in a link of ours. */
export function parseDepartureCode(given: string): string | null {
  const text = withPlainDigits(given.trim());
  if (CODE.test(text)) return text;
  const url = text ? urlOf(text) : null;
  if (!url || !isOwnDomainUrl(url.href)) return null;
  const [first, second, ...rest] = url.pathname.split('/').filter(Boolean);
  const found = first === 'departures' ? second : second || rest.length ? null : first;
  return found && CODE.test(found) ? found : null;
}
