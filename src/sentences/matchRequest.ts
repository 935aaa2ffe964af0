import type { CommandArgs, CommandMatch, VoiceCommandType } from '@/records/voiceCommand';
import { withoutRefused, withoutTastes } from './asides';
import { isSpending, isSumAlone } from './changes/spending';
import { commandsNamed } from './commandsNamed';
import { countKeywords, getCommandDefinition } from './commandTable';
import { isReferring, QUESTION_CUE } from './cues';
import { callsForHelp, givesHelp, isWayEnough, placeOfHelp } from './emergencies/callsForHelp';
import { languagesOf } from './languages';
import { dayReference, knownArgs, readArgs, readPlace } from './readArgs';
import { readSubject } from './readSubject';
import { travelMeans } from './travelMeans';
import { isKnownRegion, readTripWish } from './tripWish';
import {
  clausesOf,
  hear,
  LONGEST_READ,
  readWay,
  refuses,
  says,
  understand,
  type Understood,
} from './understand';

/** The more of a command's keywords a request has, the surer it is. */
function confidenceOf(command: VoiceCommandType, text: string): number {
  const definition = getCommandDefinition(command);
  const hits = definition ? countKeywords(definition, text) : 0;
  if (!definition || hits === 0 || command === 'WhereAreWeGoing') return 0.7;
  const confidence = Math.min(0.9, 0.4 + (0.5 * hits) / definition.keywords.length);
  return hits > 1 ? Math.min(0.95, confidence + 0.1) : confidence;
}

/** The confidence of a question that no rule has recognised as one. */
export const GUESSED = 0.3;

interface MatchOptions {
  /** Whether a name is a town or a country: who wants to go there wants a trip. */
  isRegion?: (name: string) => boolean;
}

/** "I'm lost, take me to my hotel" is an order to be led there; "take me to a hospital" needs help. */
function matchCallForHelp(text: string): CommandMatch {
  const ways = clausesOf(text).flatMap((clause) => {
    const heard = hear(text, clause);
    const order = readWay(heard);
    return order ? [readArgs('DirectionsToDestination', heard, order)] : [];
  });
  const way = ways.find(({ destination }) => destination);
  const place = String(way?.destination ?? '');
  const helper = placeOfHelp(text);
  // "Us" is left out around names.
  const american = /\bUS .+$/.exec(helper ?? '')?.[0];
  return way && isWayEnough(text, place, way.own === 'stay' || says('leadMe', text))
    ? { command: 'DirectionsToDestination', args: way, confidence: 0.7, originalText: text }
    : {
        command: 'AnswerQuestion',
        args: {
          query: text,
          page: 'safety',
          ...knownArgs({
            destination: american ?? (givesHelp(place) ? place : helper),
          }),
        },
        confidence: 0.7,
        originalText: text,
      };
}

/** Orders that only a place that is surely a town makes a trip of. */
const CLEAR =
  /^(?:ModifyTrip|Search|NavigateToUserTrip|Download|ShowDownloads|LiveTranslate|DestinationAudioGuide)/;

/** A wish for a trip that says more or less than the rule that was found, if any. */
function findTripWish(
  text: string,
  { heard, reading }: Understood,
  isRegion = isKnownRegion,
): CommandArgs | null {
  const { to, args = {}, isWish } = reading?.row ?? {};
  const said = to === 'PlanTrip' ? String(readArgs(to, heard, reading!).region ?? '') : '';
  if (isRegion(said) || args.action || refuses(heard.text)) return null;
  // "Fly from Brussels to Vienna at noon", "We want to fly to Madrid on Saturday"
  const isFlight = to === 'SearchFlights';
  if (isFlight && (says('dated', heard.text) || readArgs(to, heard, reading!).start_location))
    return null;
  // "Off to Rome tomorrow for three days, make us a relaxed plan" changes no day of another trip.
  const isNewTrip =
    to === 'ModifyTrip' &&
    ['tomorrow', 'planOrder', 'span'].every((list) => says(list, heard.text));
  const isVague = isNewTrip || (!CLEAR.test(to ?? '') && !args.courtesy && !args.page);
  // "If it's not too much trouble, two weeks in Rome" wishes for it in a part that wasn't read.
  const trip = readTripWish(hear(text), { isRegion, isPlan: to === 'PlanTrip', isVague, isWish });
  const region = String(trip?.region);
  // The shorter one has fewer words around the name.
  return said && !isRegion(region) && !isReferring(region) && region.length >= said.length
    ? null
    : trip;
}

/** Whether a request may be about something else than its sentence seems to ask for. */
function isUnclear({ heard, reading }: Understood): boolean {
  const { to, args = {} } = reading?.row ?? {};
  if (to === 'AnswerQuestion') return !Object.keys(args).length;
  if (to === 'WhereAreWeGoing')
    return !args.about && says('programme', heard.text) && !says('dated', heard.text);
  return !to || (to === 'NavigateToDestination' && says('programme', heard.text));
}

function matchWords(text: string, { isRegion }: MatchOptions): CommandMatch {
  const understood = understand(text);
  const { heard, reading, isRefusal } = understood;
  const isSpent = reading?.row.to !== 'LiveTranslate' && isSpending(text.slice(0, LONGEST_READ));
  const trip = isSpent ? null : findTripWish(text, understood, isRegion);
  const subject = isUnclear(understood)
    ? readSubject(heard, isRegion ?? isKnownRegion, reading?.row.to)
    : undefined;
  const isClear =
    !!reading || !!trip || subject?.command === 'NavigateToUserTripPreferenceOverview';
  if (callsForHelp(text, isClear)) return matchCallForHelp(text);
  if (trip) return { command: 'PlanTrip', args: trip, confidence: 0.7, originalText: text };
  if (subject) return { ...subject, confidence: 0.7, originalText: text };
  if (isSpent || (!reading && isSumAlone(text))) {
    const args = { page: 'expenses' };
    const command = 'NavigateToUserTripPreferenceOverview';
    return { command, args, confidence: 0.7, originalText: text };
  }
  if (!reading || reading.row.to === 'AnswerQuestion') {
    const confidence = reading || isRefusal ? 0.7 : GUESSED;
    const args = {
      query: text,
      ...(reading && readArgs('AnswerQuestion', heard, reading)),
      ...(isRefusal && { courtesy: 'refused' }),
    };
    return { command: 'AnswerQuestion', args, confidence, originalText: text };
  }
  const { to, isWish } = reading.row;
  const args = readArgs(to, heard, reading);
  if (isWish && isRegion?.(String(args.destination ?? ''))) {
    const plan = readArgs('PlanTrip', heard, reading);
    return { command: 'PlanTrip', args: plan, confidence: 0.7, originalText: text };
  }
  const match = { command: to, args, confidence: confidenceOf(to, text), originalText: text };
  return isWish ? { ...match, isWish } : match;
}

/** What is wanted beside what isn't, and beside what travellers tell of themselves. */
function matchWanted(text: string, options: MatchOptions): CommandMatch {
  const match = matchWords(text, options);
  if (match.args.page === 'safety') return match;
  const isRegion = options.isRegion ?? isKnownRegion;
  const query = withoutRefused(text, isRegion);
  const core = withoutTastes(query, isRegion);
  if (core === text) return match;
  const wanted = matchWords(core, options);
  const isTrip = wanted.command === 'PlanTrip' && isRegion(String(wanted.args.region));
  return isTrip ? { ...wanted, args: { ...wanted.args, query }, originalText: text } : match;
}

/**
 * What a traveller asks for, in any of the app's languages. What no rule knows is a question for the
 * assistant: a guess could open the wrong trip.
 */
export function matchRequest(text: string, options: MatchOptions = {}): CommandMatch {
  const match = matchWanted(text, options);
  const named = commandsNamed(text);
  if (named[0] && !named.includes(match.command))
    return { command: named[0], args: {}, confidence: 0.7, originalText: text };
  const isQuestion = match.command === 'AnswerQuestion' && match.confidence !== GUESSED;
  const means = isQuestion ? null : travelMeans(text);
  if (!means) return match;
  const way = matchWords(means.rest, options);
  const isWay =
    way.command === 'DirectionsToDestination' ||
    // "I want to go to the market on foot"
    (way.command === 'NavigateToDestination' && !!options.isRegion && way.isWish);
  if (!isWay) return match;
  const args = { ...way.args, travel_mode: means.mode };
  return { ...way, command: 'DirectionsToDestination', args, originalText: text };
}

/** What "Which place?" is answered with. Null where something else is asked for. */
export function matchAnswer(text: string): CommandArgs | null {
  const heard = hear(text);
  const places = languagesOf(heard.text).map((language) => readPlace(heard, language));
  const lengthOf = ({ destination }: CommandArgs) => String(destination ?? text).length;
  // The right language knows the little words around the name.
  const [place = { destination: text.trim() }] = places.sort((a, b) => lengthOf(a) - lengthOf(b));
  const { command, args, confidence } = matchRequest(text);
  // "Tour Eiffel" is no search for tours.
  const isTower = command === 'SearchActivities' && !Object.keys(args).length;
  const isName =
    (confidence === GUESSED && !QUESTION_CUE.test(text)) ||
    (isTower && !says('seek', heard.text) && !commandsNamed(text).length);
  return place.destination && (isName || place.own) ? place : null;
}

/** "today", "tomorrow", "friday": the day that a question is about. */
export function dayAskedAbout(question: string): string {
  const heard = hear(question);
  const days = languagesOf(heard.text).map((language) => dayReference(heard, { language }));
  return days.find((day) => day !== 'today') ?? 'today';
}
