/*
 * Finds out which command a sentence means, and carries it out. matchCommand sends the text to the
 * backend, and its answer is what executeCommand takes. There the checks run in a fixed order,
 * then a handler is picked by command, and whatever no handler takes falls through to the route in
 * the command table, or to an answer without a screen. Refusals come back as results, so a caller
 * has to catch errors from matchCommand above all.
 */
import { apiFetchJSON } from '@/core/client/apiFetch';
import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import { repeatable } from '@/core/client/repeatable';
import {
  getAllCommandTypes,
  getCommandDefinition,
  preFilterCommands,
  resolveOutputPath,
  type VoiceCommandDefinition,
} from '@/sentences/commandTable';
import type { CommandMatch } from '@/records/voiceCommand';

import { argumentText } from '../commands/argumentText';
import type { CommandContext, CommandResult } from '../commands/command.types';
import { spokenLanguage } from '../commands/searchUserTrips';
import { loginRequiredResult } from '../commands/voiceFailure';
import { isDownloadCommand, runDownloadCommand } from '../downloads/downloadCommands';
import { handleNonNavigationCommand, handleWhereAreWeGoing } from './answers';
import { handleDayItinerarySearch } from './dayItinerary';
import { handleDestinationSearch } from './destinationSearch';
import { handleDirectionsSearch } from './directions';
import { openScreen } from '../commands/openScreen';
import { refused } from '../commands/results';
import {
  handleSearchActivities,
  handleSearchFlights,
  handleSearchHotels,
  handleSearchRestaurants,
} from './searches';
import { DELETE_ROUTE, handleTripSearch, modifyRoute, TRIP_ROUTE } from './tripSearch';

/** Asks the backend what was meant. Its refusals and lost connections are thrown. */
export function matchCommand(
  text: string,
  { tripId, userId }: CommandContext,
  timeoutMs?: number,
): Promise<CommandMatch> {
  // When the filter finds no likely command, all of them are offered, so the backend never has to
  // choose from an empty list.
  const likely = preFilterCommands(text).map(({ command }) => command);
  return apiFetchJSON('/audio_commands/match', {
    ...repeatable('POST', {
      text,
      candidate_commands: likely.length ? likely : getAllCommandTypes(),
      timezone: deviceTimeZoneName() ?? 'UTC',
      context: { trip_id: tripId, user_id: userId },
    }),
    ...(timeoutMs && { timeoutMs }),
  });
}

/**
 * These handlers get the arguments alone: neither the account nor the trip under way plays a part
 * in them.
 */
const searches: Partial<Record<string, (args: CommandMatch['args']) => Promise<CommandResult>>> = {
  SearchHotels: handleSearchHotels,
  SearchActivities: handleSearchActivities,
  SearchFlights: handleSearchFlights,
  SearchRestaurants: handleSearchRestaurants,
};

/** Carries out what was understood, on the backend and on the app's screens. */
export async function executeCommand(
  match: CommandMatch,
  context: CommandContext,
): Promise<CommandResult> {
  const { command } = match;
  const args = match.args ?? {};
  // Comes before every check, so a search runs without an account, and even when the match says
  // `comingSoon`.
  const search = searches[command];
  if (search) return search(args);
  // Stands before the check for an account, or somebody would sign in only to hear that the
  // feature isn't there yet.
  if (match.comingSoon) return refused(command, 'common.voice_cmd_coming_soon');
  const row = getCommandDefinition(command);
  if (!row) return refused(command, 'common.voice_cmd_unknown');
  if (row.requiresAuth && !context.userId) return loginRequiredResult(command);
  if (isDownloadCommand(command)) return runDownloadCommand(command, args, context);

  const { tripId } = context;
  const language = spokenLanguage(context.language);
  const destination = argumentText(args.destination);
  // A `break` means that the command lacks what its handler needs. It then goes on below the
  // switch: directions without a destination open the plain '/navigation'.
  switch (command) {
    case 'WhereAreWeGoing':
      return handleWhereAreWeGoing(args, context);
    case 'DestinationAudioGuide':
      if (!destination) break;
      return handleDestinationSearch(destination, command, true, tripId, language);
    case 'NavigateToDestination':
      if (!destination) break;
      return handleDestinationSearch(destination, command, false, tripId, language);
    case 'DirectionsToDestination':
      if (!destination) break;
      return handleDirectionsSearch(destination, tripId, language, args.travel_mode);
    case 'NavigateToUserTripPreferenceOverview': {
      const isGoing = args.action === 'delete';
      // Hides the outer `tripId` on purpose of a stricter rule: the trip under way counts only for
      // a deletion that names no region. 'Delete my Rome trip', spoken within another trip, has a
      // region, so Rome is searched for and the open trip is left alone.
      const tripId = args.tripId || (isGoing && !args.region && context.tripId);
      if (isGoing && tripId)
        return openScreen(command, resolveOutputPath(DELETE_ROUTE, { tripId }));
      // "My trips" is a search without a name.
      if (args.tripId || ((args.region ?? null) === null && !args.no_of_days)) break;
      const region = argumentText(args.region);
      const route = isGoing ? DELETE_ROUTE : TRIP_ROUTE;
      return handleTripSearch(region, command, route, args.no_of_days, language);
    }
    case 'ModifyTrip': {
      // The wish is written into the route while `:tripId` still stands open, so it isn't lost
      // when the traveller has to choose among several trips first.
      const route = modifyRoute(args.wish);
      if (args.tripId) return openRoute(row, route, args, context);
      const name = argumentText(args.region) || argumentText(args.query);
      return handleTripSearch(name, command, route, args.no_of_days, language);
    }
    case 'NavigateToUserDayItinerary':
      // `dayId` is the number of the day here, such as 3, and the handler looks for the trip's day
      // with it.
      if (!args.dayId) break;
      return handleDayItinerarySearch(args, context);
  }
  return row.outputPath
    ? openRoute(row, row.outputPath, args, context)
    : handleNonNavigationCommand(command, args, context.language);
}

function openRoute(
  { command, requiresTripContext }: VoiceCommandDefinition,
  route: string,
  args: CommandMatch['args'],
  context: CommandContext,
): CommandResult {
  // A trip that was named goes before the one under way.
  const tripId = args.tripId || context.tripId;
  if (requiresTripContext && !tripId) return refused(command, 'common.voice_cmd_requires_trip');
  // A parameter without a value is left standing, so a colon in the result means that something is
  // missing: '/day/:dayId' without a day is refused, not opened. A wish such as 'at 8:30' doesn't
  // disturb this, because modifyRoute has encoded its colon as %3A.
  const path = resolveOutputPath(route, { tripId, dayId: args.dayId });
  return path.includes(':')
    ? refused(command, 'common.voice_cmd_missing_params')
    : openScreen(command, path);
}
