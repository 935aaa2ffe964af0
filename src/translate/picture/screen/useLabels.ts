import { commonTexts } from '@/core/texts/commonTexts';
import { spokenLocale } from '@/core/texts/locales';
import { textsIn, useLocale } from '@/core/texts/useTexts';

import { tippingTexts } from '../tipping/tippingTexts';
import { resultTexts } from './resultTexts';

/** Whoever reads a translation reads its labels too: they are in its language, where the app knows it. */
export function useLabels(language: string) {
  const own = useLocale();
  return textsIn(spokenLocale(language) ?? own, resultTexts, tippingTexts, commonTexts);
}
