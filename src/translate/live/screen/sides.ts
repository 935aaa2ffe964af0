import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { dictationTexts } from '@/dictation/dictationTexts';
import { spokenLocale } from '@/core/texts/locales';
import { textsIn, useLocale } from '@/core/texts/useTexts';
import type { ColorName } from '@/core/ui/themeColors';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';
import type { Speaker } from '@/translate/kept/liveSession.types';
import { lineTexts } from '@/translate/lines/lineTexts';

import type { LiveTranslationState } from '../liveState';
import { liveTexts } from './liveTexts';

/** Whose words they are is seen by their colour. */
export const SIDE_COLORS = {
  user: { fill: 'primary', tint: 'primaryLight' },
  other: { fill: 'error', tint: 'errorBackground' },
} as const satisfies Record<Speaker, Record<'fill' | 'tint', ColorName>>;

/** From the start of a line to its end. */
export const SIDES = ['other', 'user'] as const satisfies Speaker[];

export const opposite = (side: Speaker): Speaker => (side === 'user' ? 'other' : 'user');

export const languageOf = (
  side: Speaker,
  { userLanguage, otherLanguage }: Pick<LiveTranslationState, 'userLanguage' | 'otherLanguage'>,
): string => (side === 'user' ? userLanguage : otherLanguage);

/** "🇯🇵 日本語" */
export function languageTag(code: string): string {
  const entry = getLanguageByCode(code);
  return entry ? `${entry.flag} ${entry.nativeName}` : '';
}

/**
 * What one of the two reads. The person across the table doesn't know the app's language: their side
 * speaks their own, where the app knows it.
 */
export function useSideTexts(side: Speaker, language: string) {
  const own = useLocale();
  const locale = (side === 'other' && spokenLocale(language)) || own;
  return { locale, t: textsIn(locale, liveTexts, lineTexts, speechOfflineTexts, dictationTexts) };
}
