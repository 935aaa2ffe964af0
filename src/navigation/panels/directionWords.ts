import { textIn } from '@/core/texts/texts';
import type { LocaleCode } from '@/core/texts/locales';

import type { directionTexts } from './directionTexts';
import './directionTexts';

const POINTS = ['n', 'ne', 'e', 'se', 's', 'sw', 'w', 'nw'] as const;

/** From a heading in degrees: 0 is north. */
export const getCardinalDirection = (heading: number): (typeof POINTS)[number] =>
  POINTS[Math.floor(heading / 45 + 0.5) % 8];

type Key = keyof typeof directionTexts.rows;
const word = (locale: LocaleCode, key: Key) => textIn(locale, key);

/** "NE", as on a compass. */
export const compassWord = (locale: LocaleCode, heading: number): string =>
  word(locale, `navigation.cardinal_${getCardinalDirection(heading)}`);

/** "north-east", for the end of a sentence. */
export const directionWord = (locale: LocaleCode, heading: number): string =>
  word(locale, `navigation.last_mile_dir_${getCardinalDirection(heading)}`);
