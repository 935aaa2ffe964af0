import { t } from '@/core/texts/texts';

import { styledImageTexts } from '../styles/styledImageTexts';

const inTitleCase = (key: string) =>
  key
    .split('_')
    .map((part) => part.charAt(0).toUpperCase() + part.slice(1))
    .join(' ');

/** What travellers call a map style. The backend may know styles that this version doesn't. */
export function localizedStyleName(style: string | null | undefined): string {
  if (!style) return '';
  const key = `styled_image.style_${style}`;
  return key in styledImageTexts.rows ? t(key) : inTitleCase(style);
}
