import type { LocaleCode } from '@/core/texts/locales';
import { build } from '@/platform/build';

/** A legal page of the public web site, or null when the build names no site. */
export function legalUrl(
  page: 'terms-of-service' | 'privacy-policy',
  locale: LocaleCode,
): string | null {
  const site = build.value('websiteUrl')?.replace(/\/$/, '');
  return site ? `${site}/${page}${locale === 'en' ? '' : `?locale=${locale}`}` : null;
}
