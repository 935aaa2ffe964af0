import { writtenIn } from '@/core/texts/texts';
import type { CommandMatch, VoiceCommandType } from '@/records/voiceCommand';
import { resolveOutputPath } from '@/sentences/commandTable';
import { matchRequest } from '@/sentences/matchRequest';
import { destinationIdOf, stopKeyOf } from '@/trips/facts/stopKey';

import type { CommandContext, CommandResult } from '../commands/command.types';
import { argumentText } from '../commands/argumentText';
import { openScreen } from '../commands/openScreen';
import { failed, refused } from '../commands/results';
import { savedDayPath } from '../offline/choices';
import { refusal } from '../offline/refusal';
import { loadCachedTrips } from '../offline/savedTrips';
import { doWithPlace, type PlaceSearchMode } from '../offline/savedTripSearch';
import { DELETE_ROUTE, handleTripSearch, modifyRoute, TRIP_ROUTE } from '../online/tripSearch';
import { dateInWords } from './dateInWords';
import { dateNamed } from './dayNamed';
import { dateOfReference, findOwnDay, findToday } from './ownDay';
import { ownPlaceOf } from './ownPlaces';
import { ownTripTexts } from './ownTripTexts';
import { openOwnDay } from './openOwnDay';
import { detailsOf } from './ownStops';
import { findOwnTripId, type OwnDay } from './ownTrips';
import type { Teller, Writer } from './teller.types';
import { planCuesIn } from './planCues';
import { tellBeside } from './tellBeside';
import { tellHours } from './tellHours';
import { tellMeals } from './tellMeals';
import { positionNow, tellNext } from './tellNext';
import { tellPacking } from './tellPacking';
import { tellOfDay, tellStayIn } from './tellOfDay';
import {
  tellCost,
  tellDates,
  tellFlight,
  tellFlightHome,
  tellNights,
  tellVisit,
} from './tellOfTrip';
import { tellPlan } from './tellPlan';
import { tellWeather } from './tellWeather';
import { tellOfTripMeant } from './tripMeant';

const { t } = ownTripTexts;

const MODES: Partial<Record<VoiceCommandType, PlaceSearchMode>> = {
  DirectionsToDestination: 'directions',
  DestinationAudioGuide: 'guide',
};

/** What can be asked about one's own trips, by what the request is about. */
const TELLERS: Partial<Record<string, Teller>> = {
  next: tellNext(false),
  then: tellBeside('after'),
  before: tellBeside('before'),
  lunch: tellMeals('lunch'),
  dinner: tellMeals('dinner'),
  meals: tellMeals('meals'),
  hours: tellHours,
  weather: tellWeather,
  dates: tellDates,
  visit: tellVisit,
  cost: tellCost,
  price: tellCost,
  pack: tellPacking,
  flight: tellFlight,
  flightHome: tellFlightHome,
  nights: tellNights,
  stay: tellStayIn,
  plan: tellPlan,
};

/** They are about the day under way. */
const GOES_ON = ['next', 'then'];

/** Nobody else can answer these. */
const NEEDS_TRIP = ['dates', 'visit', 'cost', 'flight', 'flightHome', 'nights'];

/** Many languages write "jueves, 13 de mayo" small, but not where an answer begins with it. */
const withCapital = (answer: string) => answer.charAt(0).toLocaleUpperCase() + answer.slice(1);

/** That there is none is an answer too, also to who wanted to go there. */
const answered = (responseText: string): CommandResult => ({
  success: true,
  command: 'AnswerQuestion',
  responseText: withCapital(responseText),
});

async function doWithOwnPlace(
  own: OwnDay,
  { command, args }: CommandMatch,
  userId: string | undefined,
  isOnline: boolean,
): Promise<CommandResult> {
  const { trip, day } = own;
  const stop = ownPlaceOf(own, args.own, await positionNow());
  if (!stop) return answered(t(args.own === 'stay' ? 'own_trip.no_stay' : 'own_trip.nothing_left'));
  // What is told of its places, only a saved trip has with it.
  const id = command === 'DestinationAudioGuide' ? destinationIdOf(stop) : null;
  const details = id && (await detailsOf(stop, trip, isOnline));
  if (details) trip.bundle.destinationDetails.set(id, details);
  const path = savedDayPath(trip, day.id, userId, stopKeyOf(stop));
  return doWithPlace({ stop, trip, day }, MODES[command] ?? 'page', path, args.travel_mode);
}

/** "Skip the museum tomorrow" changes the trip under way, "Remove the Louvre" the one that has it. */
async function changeTrip(
  { command, args }: CommandMatch,
  context: CommandContext,
): Promise<CommandResult | null> {
  const isStop = args.about === 'stop';
  if (!isStop && (args.region || args.tripId || context.tripId)) return null;
  const route = modifyRoute(args.wish);
  const name = isStop && argumentText(args.region);
  const found = name ? await handleTripSearch(name, command, route) : null;
  if (found?.success && !found.needsSelection) return found;
  const own = await findOwnDay(await findToday(context, true), context, true).catch(() => null);
  const tripId = own?.trip.ref.type === 'user_trip' && own.trip.ref.id;
  const isMeant = !found?.tripOptions || found.tripOptions.some(({ id }) => id === String(tripId));
  if (tripId && isMeant) return openScreen(command, resolveOutputPath(route, { tripId }));
  if (found?.success) return found;
  return isStop ? handleTripSearch('', command, route) : null;
}

/** "This trip": the open one, or the one under way. */
async function openThisTrip(
  { command, args }: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
): Promise<CommandResult | null> {
  // A trip can go only where the backend hears of it.
  if (args.action && !isOnline) return null;
  const tripId = await findOwnTripId('', context, isOnline);
  if (!tripId) return refused(command, 'common.voice_cmd_no_matching_trips');
  const route = args.action === 'delete' ? DELETE_ROUTE : TRIP_ROUTE;
  return openScreen(command, resolveOutputPath(route, { tripId }));
}

const isAboutOwnDay = ({ command, args }: CommandMatch) =>
  command === 'WhereAreWeGoing'
    ? !!args.about || !/^(today|tomorrow)?$/.test(String(args.day_reference ?? ''))
    : !!args.own && args.own !== 'trip';

/** Without a network, only the saved trips are known. */
async function noTripOn(
  date: string,
  command: VoiceCommandType,
  isOnline: boolean,
): Promise<CommandResult> {
  if (!isOnline && !(await loadCachedTrips()).length)
    return refusal(command, 'common.voice_cmd_no_offline_trips_download');
  const why = isOnline ? 'own_trip.no_trip' : 'own_trip.none_saved';
  return answered(t(why, { date: dateInWords(date) }));
}

/** A backend that knows no such questions hands them on as they are. */
const readAgain = ({ command, args = {}, originalText }: CommandMatch): CommandMatch['args'] =>
  command === 'AnswerQuestion' && !args.about && !originalText
    ? { ...matchRequest(argumentText(args.query)).args, ...args }
    : args;

/**
 * Answers what only the traveller's own days can tell, with or without a network: what comes next,
 * Friday, the way to the hotel. Null for any other request.
 */
export async function answerFromTrip(
  match: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
): Promise<CommandResult | null> {
  const { command } = match;
  const args = readAgain(match);
  const { userId, language } = context;
  if (!userId) return null;
  if (isOnline && command === 'ModifyTrip') return changeTrip({ ...match, args }, context);
  const said = match.originalText ?? match.original_text ?? argumentText(args.query);
  const isNow = command === 'WhereAreWeGoing' && !args.about && planCuesIn(said).now;
  const teller = TELLERS[isNow ? 'next' : String(args.about)];
  const isOfOne = !isNow && !GOES_ON.includes(String(args.about));
  const told = (write: Writer): CommandResult => ({
    success: true,
    command: command === 'WhereAreWeGoing' ? command : 'AnswerQuestion',
    responseText: withCapital(writtenIn(language, write)),
    ...(write.place && { _selectedDestination: { name: write.place } }),
  });
  const isOfDay = isAboutOwnDay({ ...match, args });
  const opensDay = command === 'NavigateToUserDayItinerary' && !args.dayId;
  try {
    if (!teller && command === 'NavigateToUserTripPreferenceOverview' && args.own === 'trip')
      return await openThisTrip(match, context, isOnline);
    if (!teller && !isOfDay && !opensDay) return null;
    const today = await findToday(context, isOnline);
    const date =
      dateNamed(said, today) ?? dateOfReference(String(args.day_reference ?? 'today'), today);
    const next = teller && args.own === 'next' && (await findOwnDay(date, context, isOnline));
    const name = next
      ? (ownPlaceOf(next, args.own, await positionNow())?.name ?? '')
      : argumentText(args.place ?? args.region);
    const asked = { name, date, today, said, context, isOnline };
    if (opensDay) return (await openOwnDay(asked)) ?? (await noTripOn(date, command, isOnline));
    if (teller) {
      const write = await (isOfOne ? tellOfTripMeant(teller) : teller)(asked);
      if (write) return told(write);
      if (NEEDS_TRIP.includes(String(args.about)))
        return refused(command, 'common.voice_cmd_no_matching_trips');
      if (command !== 'WhereAreWeGoing') return null;
    }
    if (!isOfDay) return null;
    const own = await findOwnDay(date, context, isOnline);
    // "Thursday" may have been yesterday, or lie in a trip that hasn’t begun.
    const write = !own && args.about === 'day' ? await tellOfTripMeant(tellPlan)(asked) : null;
    if (write) return told(write);
    if (!own) return noTripOn(date, command, isOnline);
    if (command === 'WhereAreWeGoing') return told(() => tellOfDay(own, args.about));
    return await doWithOwnPlace(own, match, userId, isOnline);
  } catch (error) {
    // Somebody else may know it.
    if (command === 'AnswerQuestion') return null;
    return failed(command, error, 'common.voice_cmd_summary_failed');
  }
}
