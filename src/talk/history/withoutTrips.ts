import type { TripRef } from '@/records/tripAddress';

import type { CommandHistoryEntry } from './commandHistory.types';

/** Answers to anything else may tell of the traveller's own trips. */
const TELLS_OF_NO_TRIP = [
  'SearchActivities',
  'SearchFlights',
  'SearchHotels',
  'SearchRestaurants',
  'LiveTranslate',
  'DownloadAssistant',
];

/** A question tells of its answer: whoever uses the phone next sees both or neither. */
export const tellsOfTrips = ({ command, success, needsLogin }: CommandHistoryEntry): boolean =>
  !needsLogin && !(success && TELLS_OF_NO_TRIP.includes(command));

/** Whether a link opens this trip of the traveller's own, or a day of it. */
export function leadsTo({ id, type }: TripRef, href = ''): boolean {
  const [path, query] = href.split('?');
  const asked = new URLSearchParams(query);
  const isDay = asked.get('tripId') === String(id) && asked.get('tripType') === type;
  return isDay || `${path}/`.startsWith(`/user-trip/${id}/`);
}
