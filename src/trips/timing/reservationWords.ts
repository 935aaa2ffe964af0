import type { TextParameters } from '@/core/texts/texts';

import type { reservationTexts } from './reservationTexts';
import type { ReservedTime } from './timing.types';

type Words = (key: keyof typeof reservationTexts.rows, parameters?: TextParameters) => string;

const DAY_START = Date.UTC(2000, 0, 1);

/** "9:30 AM" or "09:30", as the language has it. */
export function formatReservationClock(minutes: number, locale = 'en'): string {
  const options = {
    hour: 'numeric',
    minute: '2-digit',
    timeZone: 'UTC',
    numberingSystem: 'latn',
  } as const;
  try {
    return new Intl.DateTimeFormat(locale, options)
      .format(DAY_START + minutes * 60_000)
      .replace(/[\u202f\u00a0]/g, ' ');
  } catch {
    const rest = String(minutes % 60).padStart(2, '0');
    return `${Math.floor(minutes / 60) % 24}:${rest}`;
  }
}

/** "Dining 7:00 PM", or nothing without a booking. */
export function reservationChipLabel(
  reservation: ReservedTime | null | undefined,
  t: Words,
  locale?: string,
): string {
  if (!reservation) return '';
  const { startMinutes, windowStart = 0, windowEnd } = reservation;
  const kind = t(`reservation_chip.kind_${reservation.kind}`);
  const write = (minutes: number) => formatReservationClock(minutes, locale);
  if (startMinutes === undefined && windowEnd !== undefined)
    return t('reservation_chip.window', { kind, start: write(windowStart), end: write(windowEnd) });
  return t('reservation_chip.at', { kind, time: write(startMinutes ?? windowStart) });
}
