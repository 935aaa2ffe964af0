import { joinInReadingOrder } from '@/core/ui/readingOrder';
import type { FlightItinerary, FlightSegment, FlightStopTime } from '@/records/flightOffer';

const MINUTE = 60_000;
const DAY = 1440 * MINUTE;
/** From here on a wait is worth a warning. */
const LONG_WAIT = 240;

const DURATION = /^P(?:(\d+)D)?(?:T(?:(\d+)H)?(?:(\d+)M)?(?:[\d.]+S)?)?$/;
const OFFSET = /(Z|[+-]\d{2}:?\d{2})$/;

/** The minutes of "P1DT2H30M"; null for what is no duration. */
export function durationMinutes(duration: string | undefined): number | null {
  const parts = DURATION.exec(duration?.trim() ?? '')?.slice(1) ?? [];
  if (!parts.some(Boolean)) return null;
  const [days, hours, minutes] = parts.map((part) => Number(part ?? 0));
  return days * 1440 + hours * 60 + minutes;
}

/** Times are told as they are written: that is the clock on the wall of the airport. */
export const clockAt = ({ at }: FlightStopTime): string => at.slice(11, 16);

/** How many days later than it leaves a flight arrives, by the calendars of both places. */
export function daysLater(departure: FlightStopTime, arrival: FlightStopTime): number {
  const [from, to] = [departure, arrival].map(({ at }) => Date.parse(at.slice(0, 10)));
  return Math.round((to - from) / DAY) || 0;
}

type Ends = Pick<FlightSegment, 'departure' | 'arrival'>;

/** "LHR 22:15 → BKK 16:35 +1", each by the clock of its airport, as far as it is known. */
export function flightTimes({ departure, arrival }: Partial<Ends>): string {
  const days = departure && arrival ? daysLater(departure, arrival) : 0;
  const later = days ? ` ${days > 0 ? '+' : '−'}${Math.abs(days)}` : '';
  const ends = [departure, arrival].flatMap((end) =>
    end ? `${end.iataCode} ${clockAt(end)}`.trim() : [],
  );
  return ends.length ? joinInReadingOrder(ends) + later : '';
}

/** Without offsets only times of one place can be compared, and never by the phone's own clock. */
function minutesBetween(from: FlightStopTime, to: FlightStopTime, atOnePlace: boolean) {
  const haveOffsets = OFFSET.test(from.at) && OFFSET.test(to.at);
  if (!haveOffsets && !atOnePlace) return null;
  const [start, end] = [from, to].map(({ at }) =>
    Date.parse(haveOffsets ? at : `${at.replace(OFFSET, '')}Z`),
  );
  const minutes = Math.round((end - start) / MINUTE);
  return minutes > 0 ? minutes : null;
}

interface FlightWait {
  /** Two where one has to change airports. */
  airports: string[];
  minutes: number | null;
  isLong: boolean;
}

/** The flights of a way, and the wait after each but the last. */
export function flightParts({ segments }: FlightItinerary) {
  return segments.map(({ departure, arrival, duration }, i) => {
    const next = segments[i + 1]?.departure;
    const wait = next ? minutesBetween(arrival, next, true) : null;
    return {
      from: departure.iataCode,
      to: arrival.iataCode,
      minutes: durationMinutes(duration) ?? minutesBetween(departure, arrival, false),
      wait: next
        ? ({
            airports: [...new Set([arrival.iataCode, next.iataCode])],
            minutes: wait,
            isLong: (wait ?? 0) >= LONG_WAIT,
          } satisfies FlightWait)
        : null,
    };
  });
}
