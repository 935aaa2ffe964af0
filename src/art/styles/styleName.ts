import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';

import { styledImageTexts } from './styledImageTexts';

const inTitleCase = (key: string) =>
  key
    .split('_')
    .map((part) => part.charAt(0).toUpperCase() + part.slice(1))
    .join(' ');

/** What travellers call a style. The backend may know some that this version doesn't. */
export function styleName(locale: LocaleCode, style: string): string {
  // An "original" is a photo without its background.
  const key = `styled_image.style_${style === 'original' ? 'no_background' : style}`;
  return key in styledImageTexts.rows ? textIn(locale, key) : inTitleCase(style);
}
