import { appNavigationParams, type StopPlace } from '@/maps/handOff/appNavigation';
import type { VoiceDestinationOption } from '@/records/voiceCommand';

import type { CommandResult } from '../commands/command.types';
import { openScreen } from '../commands/openScreen';
import { refused } from '../commands/results';
import { findDestination } from './findDestination';

const COMMAND = 'DirectionsToDestination';

/** `trip` is the one that the way is part of. */
export function openDirections(place: VoiceDestinationOption, trip?: StopPlace): CommandResult {
  const navigationParams = appNavigationParams(place, trip);
  if (!navigationParams) return refused(COMMAND, 'common.voice_cmd_destination_no_location');
  const opened = openScreen(COMMAND, '/navigation', navigationParams);
  return opened.success ? { ...opened, navigationParams } : opened;
}

/** Leads to the place that was named. */
export const handleDirectionsSearch = (
  destination: string,
  tripId?: string,
  language?: string,
): Promise<CommandResult> =>
  findDestination(
    { command: COMMAND, destination, tripId, language },
    { _directions: true },
    (place) => ({
      ...openDirections(place, tripId ? { id: Number(tripId), type: 'user_trip' } : undefined),
      _selectedDestination: place,
    }),
  );
