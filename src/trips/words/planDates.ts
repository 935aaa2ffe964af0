/*
 * Words the timing of a plan, as a season or as dates. Dates that formatDate leaves empty are
 * dropped before joining, so one known date stands without a dash.
 */
import type { LocaleCode } from '@/core/texts/locales';
import type { TextParameters } from '@/core/texts/texts';
import type { DateText } from '@/records/trip';

import { formatDate } from './formatDate';
import type { tripTimingTexts } from './tripTimingTexts';

export interface PlanDates {
  from_date?: DateText | null;
  to_date?: DateText | null;
}

type Say = (key: keyof typeof tripTimingTexts.rows, parameters?: TextParameters) => string;

const SEASONS = ['winter', 'spring', 'summer', 'fall'] as const;

/** Nothing for anything but one of the four seasons. */
export function seasonName(season: unknown, t: Say): string {
  // Matching is exact and yields the typed literal that the text key needs: "fall" leads to
  // trip_timing.season_fall, "Fall" to nothing.
  const known = SEASONS.find((one) => one === season);
  return known ? t(`trip_timing.season_${known}`) : '';
}

/** "Jul 1 – Jul 5". */
export const formatPlanDates = ({ from_date, to_date }: PlanDates, locale: LocaleCode): string =>
  [from_date, to_date]
    .map((date) => formatDate(date, {}, () => locale))
    .filter(Boolean)
    .join(' – ');
