import { appNavigationParams, type StopPlace } from '@/maps/handOff/appNavigation';
import type { VoiceDestinationOption } from '@/records/voiceCommand';

import { argumentText } from '../commands/argumentText';
import type { CommandResult } from '../commands/command.types';
import { openScreen } from '../commands/openScreen';
import { refused } from '../commands/results';
import { idOf } from './destinationSearch';
import { findDestination } from './findDestination';

const COMMAND = 'DirectionsToDestination';

/** The day that a place stands on knows by what means one goes there. */
function dayOf(place: VoiceDestinationOption, tripId = place.trip_id): StopPlace | undefined {
  const id = idOf(tripId);
  return id ? { id, type: 'user_trip', dayId: idOf(place.user_day_itinerary_id) } : undefined;
}

/** `trip` is the one that the way is part of. `means` was asked for: "WALKING" and the like. */
export function openDirections(
  place: VoiceDestinationOption,
  trip = dayOf(place),
  means?: unknown,
): CommandResult {
  const goal = appNavigationParams(place, trip);
  if (!goal) return refused(COMMAND, 'common.voice_cmd_destination_no_location');
  const travelMode = argumentText(means);
  const navigationParams = { ...goal, ...(travelMode && { travelMode }) };
  const opened = openScreen(COMMAND, '/navigation', navigationParams);
  return opened.success ? { ...opened, navigationParams } : opened;
}

/** Leads to the place that was named. */
export const handleDirectionsSearch = (
  destination: string,
  tripId?: string,
  language?: string,
  means?: unknown,
): Promise<CommandResult> =>
  findDestination(
    { command: COMMAND, destination, tripId, language },
    { _directions: true },
    (place) => ({
      ...openDirections(place, dayOf(place, tripId), means),
      _selectedDestination: place,
    }),
  );
