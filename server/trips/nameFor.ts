import type { TripWords } from '../planner/words/tripWords';
import type { StoredTrip } from './trips';

/** The name of a trip in its reader's language, unless the traveller has chosen another. */
export function nameFor({ names = {}, record }: StoredTrip, { language }: TripWords) {
  const isPlanned = Object.values(names).includes(record.name ?? '');
  return isPlanned ? names[language] : record.name;
}
