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
import { positionNow } from '../offline/positionNow';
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
import { findOwnTripId } from './ownTrips';
import type { Asked, Teller, Writer } from './teller.types';
import { tellHere } from './placeHere';
import { planCuesIn } from './planCues';
import { tellBeside } from './tellBeside';
import { tellHours } from './tellHours';
import { tellMeals } from './tellMeals';
import { tellNext } from './tellNext';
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
import { tellPlan, tellWay } from './tellPlan';
import { tellWeather } from './tellWeather';
import { tellOfTripMeant } from './tripMeant';

const { t } = ownTripTexts;

const MODES: Partial<Record<VoiceCommandType, PlaceSearchMode>> = {
  DirectionsToDestination: 'directions',
  DestinationAudioGuide: 'guide',
};

/** What can be asked about one's own trips: about the day under way, or the trip that is meant. */
const TELLERS: Partial<Record<string, Teller>> = {
  next: tellNext(false),
  then: tellBeside('after'),
  before: tellOfTripMeant(tellBeside('before')),
  lunch: tellOfTripMeant(tellMeals('lunch')),
  dinner: tellOfTripMeant(tellMeals('dinner')),
  meals: tellOfTripMeant(tellMeals('meals')),
  hours: tellOfTripMeant(tellHours),
  weather: tellOfTripMeant(tellWeather),
  dates: tellOfTripMeant(tellDates),
  visit: tellOfTripMeant(tellVisit),
  cost: tellOfTripMeant(tellCost),
  price: tellOfTripMeant(tellCost),
  pack: tellOfTripMeant(tellPacking),
  flight: tellOfTripMeant(tellFlight),
  flightHome: tellOfTripMeant(tellFlightHome),
  nights: tellOfTripMeant(tellNights),
  stay: tellOfTripMeant(tellStayIn),
  plan: tellOfTripMeant(tellPlan),
  way: tellOfTripMeant(tellWay),
  here: tellHere,
};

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

/** Without a network, only the saved trips are known. */
async function noTrip({ date, isOnline }: Asked, command: VoiceCommandType) {
  if (!isOnline && !(await loadCachedTrips()).length)
    return refusal(command, 'common.voice_cmd_no_offline_trips_download');
  const why = isOnline ? 'own_trip.no_trip' : 'own_trip.none_saved';
  return answered(t(why, { date: dateInWords(date) }));
}

/** "Skip the museum tomorrow" changes the trip under way, "Remove the Louvre" the one that has it. */
async function changeTrip({ command, args }: CommandMatch, context: CommandContext) {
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

/** A backend that knows no such questions hands them on as they are. */
function readAgain(match: CommandMatch): CommandMatch {
  const { command, args = {}, originalText, original_text } = match;
  const query = argumentText(args.query);
  const isUnread = command === 'AnswerQuestion' && !args.about && !originalText;
  return {
    ...match,
    args: isUnread ? { ...matchRequest(query).args, ...args } : args,
    originalText: originalText ?? original_text ?? query,
  };
}

/** The day that a request names, and its place or trip. */
async function readAsked(
  { args, originalText: said = '' }: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
): Promise<Asked> {
  const { about, own, place, region, day_reference = 'today' } = args;
  const today = await findToday(context, isOnline);
  const date = dateNamed(said, today) ?? dateOfReference(String(day_reference), today);
  const asked = { name: argumentText(place ?? region), date, today, said, context, isOnline };
  // "When does the next stop close?"
  const day = about && own === 'next' ? await findOwnDay(date, context, isOnline) : null;
  return day ? { ...asked, name: ownPlaceOf(day, own, await positionNow())?.name ?? '' } : asked;
}

async function doWithOwnPlace({ command, args }: CommandMatch, asked: Asked) {
  const { date, context, isOnline } = asked;
  const own = await findOwnDay(date, context, isOnline);
  if (!own) return noTrip(asked, command);
  const { trip, day } = own;
  const stop = ownPlaceOf(own, args.own, await positionNow());
  if (!stop) return answered(t(args.own === 'stay' ? 'own_trip.no_stay' : 'own_trip.nothing_left'));
  // What is told of its places, only a saved trip has with it.
  const id = command === 'DestinationAudioGuide' ? destinationIdOf(stop) : null;
  const details = id && (await detailsOf(stop, trip, isOnline));
  if (details) trip.bundle.destinationDetails.set(id, details);
  const path = savedDayPath(trip, day.id, context.userId, stopKeyOf(stop));
  return doWithPlace({ stop, trip, day }, MODES[command] ?? 'page', path, args.travel_mode);
}

/** What a day holds. "Thursday" may have been yesterday, or lie in a trip that hasn’t begun. */
async function tellDay(asked: Asked, about: unknown): Promise<Writer | null> {
  const own = await findOwnDay(asked.date, asked.context, asked.isOnline);
  const at = own && about === 'start' ? await positionNow() : null;
  if (own) return () => tellOfDay(own, about, at);
  return about === 'day' ? tellOfTripMeant(tellPlan)(asked) : null;
}

/** "When is our flight?", "What comes after lunch?", "Where are we going on Friday?" */
async function answerQuestion(
  match: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
): Promise<CommandResult | null> {
  const { command, args, originalText = '' } = match;
  const about = String(args.about ?? '');
  const isWhereTo = command === 'WhereAreWeGoing';
  const isNow = isWhereTo && !about && planCuesIn(originalText).now;
  const teller = TELLERS[isNow ? 'next' : about];
  // Where today and tomorrow lead, others tell.
  const isOfDay =
    isWhereTo && !!(about || !/^(today|tomorrow)?$/.test(String(args.day_reference ?? '')));
  if (!teller && !isOfDay) return null;
  const asked = await readAsked(match, context, isOnline);
  const write = (await teller?.(asked)) ?? (isOfDay ? await tellDay(asked, about) : null);
  if (write)
    return {
      ...answered(writtenIn(context.language, write)),
      command: isWhereTo ? command : 'AnswerQuestion',
      ...(write.place && { _selectedDestination: { name: write.place } }),
    };
  if (isOfDay) return noTrip(asked, command);
  return NEEDS_TRIP.includes(about) ? refused(command, 'common.voice_cmd_no_matching_trips') : null;
}

/**
 * Answers what only the traveller's own days can tell, with or without a network: what comes next,
 * Friday, the way to the hotel. Null for any other request.
 */
export async function answerFromTrip(
  heard: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
): Promise<CommandResult | null> {
  if (!context.userId) return null;
  const match = readAgain(heard);
  const { command, args } = match;
  if (command === 'ModifyTrip') return isOnline ? changeTrip(match, context) : null;
  try {
    if (command === 'NavigateToUserTripPreferenceOverview' && args.own === 'trip')
      return await openThisTrip(match, context, isOnline);
    if (command === 'NavigateToUserDayItinerary' && !args.dayId) {
      const asked = await readAsked(match, context, isOnline);
      return (await openOwnDay(asked)) ?? (await noTrip(asked, command));
    }
    // "Take me to my hotel", "Tell me about the next stop"
    if (args.own && args.own !== 'trip' && !args.about)
      return await doWithOwnPlace(match, await readAsked(match, context, isOnline));
    return await answerQuestion(match, context, isOnline);
  } catch (error) {
    // Somebody else may know it.
    if (command === 'AnswerQuestion') return null;
    return failed(command, error, 'common.voice_cmd_summary_failed');
  }
}
