import type { TextParameters } from '@/core/texts/texts';

import { minutesToHHMM } from '../words/minutesToHHMM';
import type { reservationTexts } from './reservationTexts';
import type { ReservedTime } from './timing.types';

type Words = (key: keyof typeof reservationTexts.rows, parameters?: TextParameters) => string;

/** "Dining 19:00", or nothing without a booking. */
export function reservationChipLabel(
  reservation: ReservedTime | null | undefined,
  t: Words,
): string {
  if (!reservation) return '';
  const { startMinutes, windowStart = 0, windowEnd } = reservation;
  const kind = t(`reservation_chip.kind_${reservation.kind}`);
  if (startMinutes === undefined && windowEnd !== undefined)
    return t('reservation_chip.window', {
      kind,
      start: minutesToHHMM(windowStart),
      end: minutesToHHMM(windowEnd),
    });
  return t('reservation_chip.at', { kind, time: minutesToHHMM(startMinutes ?? windowStart) });
}
