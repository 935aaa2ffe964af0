/*
 * Parses the icon catalogue once, when the module loads, into lists by category, a lookup by key
 * and rows of names. The parsing fills `names` and `known` as it goes, so it has to run before
 * defineTexts reads the names.
 */
import { LOCALE_CODES, type LocaleCode } from '@/core/texts/locales';
import { defineTexts, type TextRow } from '@/core/texts/texts';

import { PIN_ICON_CATALOGUE } from './pinIconCatalogue';

export interface PinIcon {
  key: string;
  emoji: string;
}
export type PinIconCategory = keyof typeof PIN_ICON_CATALOGUE;

/** The order of the names in the catalogue. */
const LANGUAGES: LocaleCode[] = ['en', 'zh', 'es', 'fr', 'ja', 'de', 'ko', 'ar'];

const names: Record<`map_pin_icon.${string}`, TextRow> = {};
const known = new Map<string, PinIcon>();

const categories = Object.entries(PIN_ICON_CATALOGUE).map(([category, lines]) => ({
  category: category as PinIconCategory,
  icons: lines
    .trim()
    .split('\n')
    .map((line): PinIcon => {
      const [key, emoji, ...words] = line.trim().split('|');
      // Names are found by position: for "zh", index 1, the star line gives "最爱". A key used twice
      // would overwrite the earlier name and icon.
      names[`map_pin_icon.${key}`] = Object.fromEntries(
        LOCALE_CODES.map((locale) => [locale, words[LANGUAGES.indexOf(locale)]]),
      ) as TextRow;
      known.set(key, { key, emoji });
      return { key, emoji };
    }),
}));

export const pinIconTexts = defineTexts(names);

export const getPinIconsByCategory = () => categories;

/** Any other key gets the icon of a place without one. */
export const getPinIcon = (key: string | null | undefined): PinIcon =>
  known.get(key ?? '') ?? known.get('meeting_point')!;
