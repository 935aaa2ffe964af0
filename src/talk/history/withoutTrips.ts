import type { TripRef } from '@/records/tripAddress';

import type { CommandHistoryEntry } from './commandHistory.types';

/** Answers to anything else may tell of the traveller's own trips. */
const TELLS_OF_NO_TRIP = [
  'PlanTrip',
  'SearchActivities',
  'SearchFlights',
  'SearchHotels',
  'SearchRestaurants',
  'LiveTranslate',
  'DownloadAssistant',
];

/** What was asked for stays in the conversation, what was told of somebody's trip doesn't. */
export function withoutTrips(entry: CommandHistoryEntry): CommandHistoryEntry {
  const { id, timestamp, text, command, success, needsLogin } = entry;
  // Nothing was told.
  if (needsLogin) return entry;
  const isHarmless = success && TELLS_OF_NO_TRIP.includes(command);
  return isHarmless ? entry : { id, timestamp, text, command, success };
}

/** Whether a link opens this trip of the traveller's own, or a day of it. */
export function leadsTo({ id, type }: TripRef, href = ''): boolean {
  const [path, query] = href.split('?');
  const asked = new URLSearchParams(query);
  const isDay = asked.get('tripId') === String(id) && asked.get('tripType') === type;
  return isDay || `${path}/`.startsWith(`/user-trip/${id}/`);
}
