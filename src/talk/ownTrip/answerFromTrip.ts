import type { CommandMatch, VoiceCommandType } from '@/records/voiceCommand';
import { resolveOutputPath } from '@/sentences/commandTable';
import { stopKeyOf } from '@/trips/facts/stopKey';

import type { CommandContext, CommandResult } from '../commands/command.types';
import { openScreen } from '../commands/openScreen';
import { failed } from '../commands/results';
import { savedDayPath } from '../offline/choices';
import { doWithPlace, type PlaceSearchMode } from '../offline/savedTripSearch';
import { modifyRoute } from '../online/tripSearch';
import { dateOfReference, findOwnDay, type OwnDay } from './ownDay';
import { ownPlaceOf } from './ownPlaces';
import { ownTripTexts } from './ownTripTexts';
import { dateInWords, tellOfDay } from './tellOfDay';

const { t } = ownTripTexts;

const MODES: Partial<Record<VoiceCommandType, PlaceSearchMode>> = {
  DirectionsToDestination: 'directions',
  DestinationAudioGuide: 'guide',
};

function doWithOwnPlace(
  own: OwnDay,
  { command, args }: CommandMatch,
  userId: string | undefined,
): CommandResult {
  const { trip, day } = own;
  const stop = ownPlaceOf(own, args.own);
  if (!stop) {
    const error = t(args.own === 'stay' ? 'own_trip.no_stay' : 'own_trip.nothing_left');
    return { success: false, command, error };
  }
  const path = savedDayPath(trip, day.id, userId, stopKeyOf(stop));
  return doWithPlace({ stop, trip, day }, MODES[command] ?? 'page', path);
}

/** "Skip the museum tomorrow" changes the trip under way. */
async function changeTrip(
  { command, args }: CommandMatch,
  context: CommandContext,
): Promise<CommandResult | null> {
  if (args.region || args.tripId || context.tripId) return null;
  const own = await findOwnDay(dateOfReference('today'), context, true).catch(() => null);
  if (own?.trip.ref.type !== 'user_trip') return null;
  return openScreen(
    command,
    resolveOutputPath(modifyRoute(args.wish), { tripId: own.trip.ref.id }),
  );
}

const isAboutOwnDay = ({ command, args }: CommandMatch) =>
  command === 'WhereAreWeGoing'
    ? !!args.about || !/^(today|tomorrow)?$/.test(String(args.day_reference ?? ''))
    : !!args.own;

/**
 * Answers what only the traveller's own days can tell, with or without a network: what comes next,
 * Friday, the way to the hotel. Null for any other request.
 */
export async function answerFromTrip(
  match: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
): Promise<CommandResult | null> {
  const { command, args = {} } = match;
  if (context.userId && isOnline && command === 'ModifyTrip')
    return changeTrip({ ...match, args }, context);
  if (!context.userId || !isAboutOwnDay({ ...match, args })) return null;
  const date = dateOfReference(String(args.day_reference ?? 'today'));
  try {
    const own = await findOwnDay(date, context, isOnline);
    if (!own)
      return {
        success: false,
        command,
        error: t('own_trip.no_trip', { date: dateInWords(date) }),
      };
    if (command === 'WhereAreWeGoing')
      return { success: true, command, responseText: tellOfDay(own, args.about, date) };
    return doWithOwnPlace(own, match, context.userId);
  } catch (error) {
    return failed(command, error, 'common.voice_cmd_summary_failed');
  }
}
