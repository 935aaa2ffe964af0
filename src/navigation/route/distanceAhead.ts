import { formatDistance } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';

/** Nobody on the way counts single metres. */
export function distanceAhead(locale: LocaleCode, metres: number): string {
  const step = metres < 200 ? 10 : 50;
  const isNear = metres < 1000;
  return formatDistance(locale, isNear ? Math.round(metres / step) * step : metres);
}
