import { apiFetchJSON } from '@/core/client/apiFetch';
import { given } from '@/core/client/given';
import type { VoiceCommandType, VoiceDestinationOption } from '@/records/voiceCommand';

import type { CommandResult } from '../commands/command.types';
import { answerCourtesy } from '../commands/courtesy';
import { failed, refused } from '../commands/results';

/** A place that the backend is less sure of is asked about. */
const SURE = 0.7;

interface PlaceNamed {
  command: VoiceCommandType;
  destination: string;
  tripId?: string;
  language?: string;
}

interface PlacesFound {
  count?: number;
  destinations?: VoiceDestinationOption[];
}

/** "The airport" stands in no guide, but the phone's map leads there. */
const wayByMap = (place: string, language?: string): CommandResult | null =>
  answerCourtesy({ command: 'AnswerQuestion', args: { courtesy: 'nearby', place } }, { language });

/**
 * Finds the place that was named, and does with it what was asked. When it isn't clear which one is
 * meant the traveller chooses, and `choice` says what is done with the chosen one.
 */
export async function findDestination(
  { command, destination, tripId, language }: PlaceNamed,
  choice: Pick<CommandResult, '_autoPlayAudioGuide' | '_directions'>,
  open: (place: VoiceDestinationOption) => CommandResult,
): Promise<CommandResult> {
  try {
    const query = new URLSearchParams({
      destination,
      ...given({ trip_id: tripId, language }),
    });
    const answer = await apiFetchJSON<PlacesFound>(`/audio_commands/search_destinations?${query}`);
    const places = answer.destinations ?? [];
    const count = answer.count ?? places.length;
    if (!count || !places.length) {
      const way = command === 'DirectionsToDestination' && wayByMap(destination, language);
      return way || refused(command, 'common.voice_cmd_no_matching_destinations');
    }
    const [best] = places;
    if (count === 1 && (best.confidence ?? 0) > SURE) return open(best);
    return {
      success: true,
      command,
      needsSelection: true,
      destinationOptions: places,
      ...choice,
    };
  } catch (error) {
    return failed(command, error, 'common.voice_cmd_search_destinations_failed');
  }
}
