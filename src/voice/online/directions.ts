/*
 * Opens the screen that leads to a place, either one already at hand or one that findDestination
 * looks up by its name. Both ways meet in openDirections, which turns the place into route
 * parameters and answers with a CommandResult under the same command name.
 */
import type { TripKind } from '@/records/trip';
import type { VoiceDestinationOption } from '@/records/voiceCommand';
import { positionOf } from '@/trips/facts/position';
import { destinationIdOf, stopKeyOf } from '@/trips/facts/stopKey';

import type { CommandResult } from '../commands/command.types';
import { given } from '../commands/given';
import { findDestination } from './findDestination';
import { openScreen } from '../commands/openScreen';
import { refused } from '../commands/results';

const COMMAND = 'DirectionsToDestination';

/** The trip, and the day of it, that the way is part of. */
export interface DirectionsTrip {
  tripId?: string | number;
  dayId?: string | number;
  tripType?: TripKind;
}

/** What the screen of the way is opened with. Null for a place that nobody has located. */
function directionsParamsFor(
  place: VoiceDestinationOption,
  { tripId, dayId, tripType }: DirectionsTrip = {},
): Record<string, string> | null {
  const at = positionOf(place);
  // Without a position there is nothing to lead to; null makes openDirections refuse before any
  // screen is opened.
  if (!at) return null;
  // The id identifies the place where it has one. Only for a null id is the stop key worked out
  // and passed instead.
  const destId = destinationIdOf(place);
  return {
    destLat: String(at.latitude),
    destLng: String(at.longitude),
    destName: place.name ?? '',
    ...given({ destId, stopKey: destId === null ? stopKeyOf(place) : null }),
    ...given({ tripId, dayId, tripType }),
  };
}

export function openDirections(
  place: VoiceDestinationOption,
  trip?: DirectionsTrip,
): CommandResult {
  const navigationParams = directionsParamsFor(place, trip);
  if (!navigationParams) return refused(COMMAND, 'common.voice_cmd_destination_no_location');
  const opened = openScreen(COMMAND, '/navigation', navigationParams);
  // The parameters are added to a success only. A refusal from openScreen goes back as it came.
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
    (place) => ({ ...openDirections(place, { tripId }), _selectedDestination: place }),
  );
