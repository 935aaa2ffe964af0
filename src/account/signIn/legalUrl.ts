import { ENV } from '@/core/client/env';
import type { LocaleCode } from '@/core/texts/locales';

/** A legal page of the public web site, or null when the build names no site. */
export function legalUrl(
  page: 'terms-of-service' | 'privacy-policy',
  locale: LocaleCode,
): string | null {
  const site = ENV.WEBSITE_URL;
  return site ? `${site}/${page}${locale === 'en' ? '' : `?locale=${locale}`}` : null;
}
