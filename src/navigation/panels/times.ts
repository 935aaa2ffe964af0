import type { LocaleCode } from '@/core/texts/locales';
import { getCurrentLocale, textIn } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import { tripClock } from '@/trips/timing/tripClock';
import { formatDate } from '@/trips/words/formatDate';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import './guidanceTexts';

const DAY_SECONDS = 86_400;

/**
 * "14:35", by the clocks of the place that one arrives at. A minute that has begun counts. The day
 * alone, such as "Mar 5", where a clock would seem to speak of today.
 */
export function arrivalClock(
  etaSeconds: number,
  timezone: string | null,
  from = clock.now(),
): string {
  const at = new Date(from + Math.ceil(etaSeconds / 60) * 60_000);
  const { date, minutes } = tripClock(at, timezone);
  return etaSeconds < DAY_SECONDS ? minutesToHHMM(minutes) : formatDate(date, {}, getCurrentLocale);
}

/** How much later or sooner one arrives than on the way before. */
export function etaChangeLabel(locale: LocaleCode, seconds: number | null): string | null {
  if (seconds === null) return null;
  const count = Math.round(seconds / 60);
  if (!count) return textIn(locale, 'navigation.reroute_same_time');
  const key = count > 0 ? 'navigation.reroute_minutes_later' : 'navigation.reroute_minutes_sooner';
  return textIn(locale, key, { count: Math.abs(count) });
}
