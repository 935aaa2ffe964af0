import type { DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';

/** A restaurant that nobody has booked. */
export const isTable = ({ stop }: DayEntry) =>
  !!stop && !stop.booking && knownPlace(stop)?.type === 'restaurant';
