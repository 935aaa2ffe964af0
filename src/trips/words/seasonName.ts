/*
 * Turns a season of unknown type into its translated name, by matching it against a fixed list
 * before it becomes part of a text key.
 */
import type { TextParameters } from '@/core/texts/texts';

import type { tripTimingTexts } from './tripTimingTexts';

type Say = (key: keyof typeof tripTimingTexts.rows, parameters?: TextParameters) => string;

const SEASONS = ['winter', 'spring', 'summer', 'fall'] as const;

/** Nothing for anything but one of the four seasons. */
export function seasonName(season: unknown, t: Say): string {
  const known = SEASONS.find((one) => one === season);
  return known ? t(`trip_timing.season_${known}`) : '';
}
