import type { TextParameters } from '@/core/texts/texts';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import { clockAt, daysLater } from '@/offers/flights/flightTimes';
import type { FlightStatus } from '@/records/trip';

import type { FlightTextKey } from './flightTexts';

interface FlightNews {
  text: string;
  /** Plans have to change. */
  isBad: boolean;
}

/** What is known of a flight right now. */
export function flightNews(
  flight: FlightStatus | null | undefined,
  t: (key: FlightTextKey, parameters?: TextParameters) => string,
): FlightNews | null {
  const { status, delayMinutes: minutes, revisedDeparture } = flight ?? {};
  if (!status || status === 'Unknown') return null;
  if (status === 'Cancelled') return { text: t('flight.cancelled'), isBad: true };
  if (status !== 'Delayed') return { text: status, isBad: false };
  // The airport's own clock: it is shown as it is written.
  const time = /T(\d\d:\d\d)/.exec(revisedDeparture ?? '')?.[1];
  const [alone, withTime] = minutes
    ? (['flight.delayed_by', 'flight.delayed_by_until'] as const)
    : (['flight.delayed', 'flight.delayed_until'] as const);
  return { text: t(time ? withTime : alone, { minutes, time }), isBad: true };
}

/** "LHR 22:15 → BKK 16:35 +1", each by the clock of its airport, as far as it is known. */
export function flightTimes(flight: FlightStatus | null | undefined): string {
  const { departure, arrival } = flight ?? {};
  const days = departure && arrival ? daysLater(departure, arrival) : 0;
  const later = days ? ` ${days > 0 ? '+' : '−'}${Math.abs(days)}` : '';
  const ends = [departure, arrival].flatMap((end) =>
    end ? `${end.iataCode} ${clockAt(end)}`.trim() : [],
  );
  return ends.length ? joinInReadingOrder(ends) + later : '';
}
