import type { TextStyle, ViewStyle } from 'react-native';

import { getTextDirection, isRtlLanguage } from '@/core/languages/languageCatalog';
import { isRightToLeft } from '@/platform/language/direction';
import { ownTextStart } from '@/platform/language/textStart';

const isKnown = (language?: string): language is string => !!language && language !== 'auto';

/** A text that follows the direction of its own language. */
export const languageTextStyle = (language?: string): TextStyle | undefined =>
  isKnown(language)
    ? {
        writingDirection: getTextDirection(language),
        textAlign: ownTextStart(isRtlLanguage(language)),
      }
    : undefined;

/** A row that follows the direction of a language, where that isn't the layout's. */
export const languageRowStyle = (language?: string): ViewStyle | undefined =>
  isKnown(language) && isRtlLanguage(language) !== isRightToLeft()
    ? { flexDirection: 'row-reverse' }
    : undefined;

/** Before a text: it begins at its own side also when its first word is foreign. */
export function baseDirectionMark(language?: string): string {
  if (!isKnown(language)) return '';
  return isRtlLanguage(language) ? '\u200f' : '\u200e';
}
