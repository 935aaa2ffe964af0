/*
 * Shows the booking of a stop as a small chip, with one icon for dining and another for every
 * other kind. A booking that parses to nothing gives no chip. The short label is shown as it is,
 * and also set into a longer text for accessibility.
 */
import { useTexts } from '@/core/texts/useTexts';
import type { TripStop } from '@/records/trip';
import { parseReservation } from '@/trips/timing/reservation';
import { reservationTexts } from '@/trips/timing/reservationTexts';
import { reservationChipLabel } from '@/trips/timing/reservationWords';

import { RowChip } from './RowChip';

/** When the traveller is expected at a stop: "Dining 19:00". */
export function ReservationChip({ booking }: Pick<TripStop, 'booking'>) {
  const t = useTexts(reservationTexts);
  const reservation = parseReservation(booking);
  if (!reservation) return null;
  const label = reservationChipLabel(reservation, t);
  return (
    <RowChip
      icon={reservation.kind === 'dining' ? 'restaurant' : 'ticket'}
      text={label}
      label={t('reservation_chip.a11y', { label })}
    />
  );
}
