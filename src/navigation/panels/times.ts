import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import './guidanceTexts';

/** "14:35", by the phone's own clock. */
export function arrivalClock(etaSeconds: number, from = clock.now()): string {
  const at = new Date(from + etaSeconds * 1000);
  return minutesToHHMM(at.getHours() * 60 + at.getMinutes());
}

/** How much later or sooner one arrives than on the way before. */
export function etaChangeLabel(locale: LocaleCode, seconds: number | null): string | null {
  if (seconds === null) return null;
  const count = Math.round(seconds / 60);
  if (!count) return textIn(locale, 'navigation.reroute_same_time');
  const key = count > 0 ? 'navigation.reroute_minutes_later' : 'navigation.reroute_minutes_sooner';
  return textIn(locale, key, { count: Math.abs(count) });
}
