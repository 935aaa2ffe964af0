/*
 * Finishes a request that had ended in a list to choose from. The marks and the route on the
 * offering result decide what the choice leads to: saving a trip, running the match again, opening
 * a screen or reading a guide. A trip may end in null, whereas a place found in the list gives a
 * result that carries it along for later questions.
 */
import { pushOnce } from '@/core/ui/pushOnce';
import type { VoiceDestinationOption } from '@/records/voiceCommand';
import { stopKeyOf } from '@/trips/facts/stopKey';

import type { CommandContext, CommandResult } from '../commands/command.types';
import { saveSelectedTripForVoice } from '../downloads/downloadCommands';
import { navigateToDayItinerary } from '../online/dayItinerary';
import { guideTextOf, openDestinationResult } from '../online/destinationSearch';
import { openDirections } from '../online/directions';
import { refused } from '../commands/results';
import { navigateToTrip } from '../online/tripSearch';
import { audioCommandService } from './audioCommandService';

/**
 * Does with the chosen trip what was asked for. `offered` is the result that offered the trips.
 * Answers null when a screen was opened, which says enough.
 */
export async function chooseTrip(
  tripId: string,
  offered: Partial<CommandResult>,
  context: CommandContext,
): Promise<CommandResult | null> {
  const { command, matchResult, whomToCall, _destinationTemplate: route } = offered;
  const trip = offered.tripOptions?.find(({ id }) => id === tripId);
  // Comes before any navigation, because a trip chosen for saving must not open a screen. An id
  // outside the offered list saves nothing.
  if (offered._downloadTrip)
    return trip ? { ...(await saveSelectedTripForVoice(trip, context)), matchResult } : null;
  // The same match runs again without being understood anew; the trip id in the context settles
  // what was open.
  if (command === 'WhereAreWeGoing' && matchResult)
    return audioCommandService.executeKnownMatch(matchResult, { ...context, tripId });

  // A route with "?dayNumber=3" gives day 3 of the chosen trip. A trip with an offline path opens
  // that path instead, whatever the day.
  const day = /[?&]dayNumber=(\d+)/.exec(route ?? '');
  if (trip?.offline_path) navigateToTrip(tripId, trip.offline_path);
  else if (day) await navigateToDayItinerary(tripId, Number(day[1]), context.userId);
  else navigateToTrip(tripId, route);
  // The numbers to call stay in the conversation.
  return whomToCall && command ? { success: true, command, matchResult, whomToCall } : null;
}

function carryOut(place: VoiceDestinationOption, offered: Partial<CommandResult>): CommandResult {
  if (offered._directions) {
    return openDirections(place, undefined, offered.matchResult?.args?.travel_mode);
  }
  if (offered._autoPlayAudioGuide)
    return { success: true, command: 'DestinationAudioGuide', responseText: guideTextOf(place) };
  const command = 'NavigateToDestination';
  if (place.offline_path) pushOnce(place.offline_path);
  // Without an offline path the place is opened by the call itself, which answers with where it
  // went; no answer becomes a refusal.
  const navigatedTo = place.offline_path ?? openDestinationResult(place);
  return navigatedTo
    ? { success: true, command, navigatedTo }
    : refused(command, 'common.voice_cmd_destination_cannot_open');
}

/** The same for a place, by its stop key. */
export function choosePlace(
  stopKey: string,
  offered: Partial<CommandResult>,
): CommandResult | null {
  const place = offered.destinationOptions?.find((option) => stopKeyOf(option) === stopKey);
  if (!place) return null;
  const { matchResult: match, whomToCall } = offered;
  // What is asked next is asked about the chosen one.
  const matchResult = match && { ...match, args: { ...match.args, destination: place.name } };
  // The match stands after the spread, so the one that names the chosen place wins over any from
  // carryOut.
  return { ...carryOut(place, offered), matchResult, whomToCall, _selectedDestination: place };
}
