import { pushOnce } from '@/core/ui/pushOnce';
import type { VoiceCommandType, VoiceDestinationOption } from '@/records/voiceCommand';
import { openPlaceSheet } from '@/trips/edits/placeSheet';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';
import { positionOf } from '@/trips/facts/position';
import { isOwnPlace, stopKeyOf } from '@/trips/facts/stopKey';

import type { CommandResult } from '../commands/command.types';
import { findDestination } from './findDestination';
import { refused } from '../commands/results';

export const idOf = (value: unknown): number | null => {
  const id = Number(value);
  return Number.isSafeInteger(id) && id > 0 ? id : null;
};

/** The day that a place stands on, with the place in sight. */
function openInItsDay(place: VoiceDestinationOption): string | null {
  const stopKey = stopKeyOf(place);
  const dayId = idOf(place.user_day_itinerary_id);
  const tripId = idOf(place.trip_id);
  if (!stopKey || !dayId || !tripId) return null;
  // What is known of an own place stands in a sheet, once somebody has located it.
  const hasSheet = isOwnPlace(place) && !!positionOf(place);
  const trip = { id: tripId, type: 'user_trip', userId: idOf(place.user_id) } as const;
  const path = buildDayNavigationUrl(trip, dayId, hasSheet ? null : stopKey);
  if (hasSheet) openPlaceSheet(dayId, { kind: 'details', stopKey });
  pushOnce(path);
  return path;
}

/** Opens the page of a place, else its day. Answers the path, or null for a place that has neither. */
export function openDestinationResult(place: VoiceDestinationOption): string | null {
  const page = place.share_token && `/destination/${encodeURIComponent(place.share_token)}`;
  if (!page) return openInItsDay(place);
  pushOnce(page);
  return page;
}

/** What is told of a place. */
export const guideTextOf = (place: VoiceDestinationOption): string =>
  place.audio_guide_text || place.editorial_summary || place.name;

/** Opens the place that was named, or tells of it. */
export const handleDestinationSearch = (
  destination: string,
  command: VoiceCommandType = 'NavigateToDestination',
  autoPlay = false,
  tripId?: string,
  language?: string,
): Promise<CommandResult> =>
  findDestination(
    { command, destination, tripId, language },
    { _autoPlayAudioGuide: autoPlay },
    (place) => {
      if (autoPlay)
        return {
          success: true,
          command,
          responseText: guideTextOf(place),
          _selectedDestination: place,
        };
      const navigatedTo = openDestinationResult(place);
      return navigatedTo
        ? { success: true, command, navigatedTo }
        : refused(command, 'common.voice_cmd_destination_cannot_open');
    },
  );
