import { pushOnce } from '@/core/ui/pushOnce';
import { resolveOutputPath } from '@/sentences/commandTable';
import type { VoiceCommandType } from '@/records/voiceCommand';

import type { CommandResult } from '../commands/command.types';
import { searchUserTrips } from '../commands/searchUserTrips';
import { openScreen } from '../commands/openScreen';
import { failed, refused } from '../commands/results';

export const TRIP_ROUTE = '/user-trip/:tripId';
/** Where the traveller is asked whether a trip shall go. */
export const DELETE_ROUTE = '/my-trips?delete=:tripId';
/** Where a trip is changed, with what the traveller wants to have changed. */
export const modifyRoute = (wish: unknown): string =>
  `/user-trip/:tripId/preview${wish ? `?wish=${encodeURIComponent(String(wish))}` : ''}`;

/** Opens the trip that was named. When several have the name, the traveller chooses. */
export async function handleTripSearch(
  region: string,
  command: VoiceCommandType = 'NavigateToUserTripPreferenceOverview',
  route = TRIP_ROUTE,
  dayCount?: unknown,
  language?: string,
): Promise<CommandResult> {
  try {
    const { count, trips } = await searchUserTrips(region, dayCount, language);
    if (!count || !trips.length) return refused(command, 'common.voice_cmd_no_matching_trips');
    if (count === 1) return openScreen(command, resolveOutputPath(route, { tripId: trips[0].id }));
    return {
      success: true,
      command,
      needsSelection: true,
      tripOptions: trips,
      _destinationTemplate: route,
    };
  } catch (error) {
    return failed(command, error, 'common.voice_cmd_search_trips_failed');
  }
}

/** Opens a trip that the traveller has chosen. `route` may also be a whole path. */
export const navigateToTrip = (tripId: string | number, route = TRIP_ROUTE): void =>
  void pushOnce(resolveOutputPath(route, { tripId }));
