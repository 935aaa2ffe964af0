import type { TextParameters } from '@/core/texts/texts';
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
