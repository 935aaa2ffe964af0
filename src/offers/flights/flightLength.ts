import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';

import '@/core/texts/timeTexts';

/** "12 h 35 min": on a ticket the minutes count, however long the flight. */
export function flightLength(locale: LocaleCode, all: number): string {
  const [hours, minutes] = [Math.floor(all / 60), all % 60];
  if (!hours) return textIn(locale, 'time.minutes', { minutes });
  return textIn(locale, minutes ? 'time.hours' : 'time.whole_hours', { hours, minutes });
}
