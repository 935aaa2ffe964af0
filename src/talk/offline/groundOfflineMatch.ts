import { takesAway } from '@/sentences/changes/takesAway';
import { DIRECTIONS_CUE, QUESTION_CUE, TRIP_WORD } from '@/sentences/cues';
import { GUESSED } from '@/sentences/steps';
import { nameMatcher } from '@/sentences/nameMatcher';
import { parseSpokenDay } from '@/sentences/parseSpokenDay';
import { MIN_MATCH_SCORE } from '@/sentences/pickBest';
import { knownArgs } from '@/sentences/readArgs';
import type { CommandArgs, CommandMatch, VoiceCommandType } from '@/records/voiceCommand';

import { lacksPlace } from '../context/recentEntities';
import {
  cachedDestinations,
  findNamed,
  loadCachedTrips,
  scoreDestination,
  scoreTrip,
  type Named,
} from './savedTrips';

const OPENING: readonly VoiceCommandType[] = [
  'NavigateToUserTripPreferenceOverview',
  'NavigateToUserDayItinerary',
  'NavigateToDestination',
];

const textOf = (value: unknown): string | undefined =>
  typeof value === 'string' && value ? value : undefined;

/** How well the saved trips and their places fit a name. Null without saved trips. */
async function compare(...names: (string | undefined)[]) {
  const trips = await loadCachedTrips();
  if (!trips.length) return null;
  const matches = nameMatcher(...names);
  if (!matches.named) return { trip: 0, place: 0 };
  return {
    trip: Math.max(0, ...trips.map((trip) => scoreTrip(matches, trip))),
    place: Math.max(0, ...cachedDestinations(trips).map((one) => scoreDestination(matches, one))),
  };
}

type Scores = NonNullable<Awaited<ReturnType<typeof compare>>>;

function kindOf(command: VoiceCommandType, said: string, { trip, place }: Scores) {
  const isTrip = trip >= MIN_MATCH_SCORE;
  const isPlace = place >= MIN_MATCH_SCORE;
  if (command === 'AnswerQuestion') {
    if (isTrip && TRIP_WORD.test(said)) return 'trip';
    return isPlace && DIRECTIONS_CUE.test(said) ? 'place' : null;
  }
  if (TRIP_WORD.test(said) || (isTrip && trip > place)) return 'trip';
  return isPlace ? 'place' : null;
}

/** Corrects what was understood on the phone by what the saved trips hold. */
export async function groundOfflineMatch(match: CommandMatch): Promise<CommandMatch> {
  const { command, args = {}, originalText: said, isWish } = match;
  const as = (other: VoiceCommandType, given: CommandArgs): CommandMatch => ({
    ...match,
    command: other,
    args: knownArgs(given),
  });
  // Words that ask for nothing, and places that only the trip under way can tell, are clear.
  if (!said || args.courtesy || args.own) return match;
  if (command === 'DestinationAudioGuide') {
    // "Guide me" and "Tell me more about it" are asked which place, unless that is known.
    if (lacksPlace(match)) return match;
    const place = textOf(args.destination);
    const scores = await compare(place, said);
    // A place that isn't saved is a question for the assistant.
    const isUnknown = scores && scores.place < MIN_MATCH_SCORE;
    return isUnknown ? as('AnswerQuestion', { query: said, place }) : match;
  }
  const isRequest = command === 'AnswerQuestion' && !QUESTION_CUE.test(said) && !takesAway(said);
  if (!isRequest && !OPENING.includes(command)) return match;

  const day = parseSpokenDay(said);
  // "Open Friday's plan" has a word of a trip, and names none.
  if (!day && command === 'NavigateToUserDayItinerary') return match;
  if (day) {
    const region = textOf(args.region);
    return as('NavigateToUserDayItinerary', { dayId: String(day.day), region });
  }
  const name = textOf(args.region) ?? textOf(args.destination);
  const scores = await compare(name, said);
  const kind = scores && kindOf(command, said, scores);
  if (kind === 'trip')
    return command === 'NavigateToUserTripPreferenceOverview'
      ? match
      : as('NavigateToUserTripPreferenceOverview', { region: name });
  // Who wants to go where no saved trip leads wants a new one.
  if (!kind && command === 'NavigateToDestination' && isWish)
    return as('PlanTrip', { query: said, region: name });
  if (kind !== 'place') return match;
  if (DIRECTIONS_CUE.test(said)) return as('DirectionsToDestination', { destination: name });
  return command === 'NavigateToDestination'
    ? match
    : as('NavigateToDestination', { destination: name });
}

/** Whether its words and the saved trips alone make a request clear. */
export async function isClear({
  command,
  args,
  confidence = 1,
  originalText = '',
}: CommandMatch): Promise<boolean> {
  // A model would rather open what is to go.
  if (command === 'AnswerQuestion') return confidence > GUESSED || takesAway(originalText);
  if (args.own) return true;
  const region = textOf(args.region);
  const place = textOf(args.destination);
  // What is told of an unknown place becomes a question anyway.
  if (command === 'DestinationAudioGuide' || !(region || place)) return true;
  const trips = await loadCachedTrips();
  const isFound = <T>({ picked, isSure }: Named<T>) => picked.length > 0 && isSure(picked[0]);
  return region
    ? isFound(findNamed(trips, scoreTrip, region))
    : isFound(findNamed(cachedDestinations(trips), scoreDestination, place));
}
