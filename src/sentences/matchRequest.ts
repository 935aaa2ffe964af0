import type { CommandArgs, CommandMatch, VoiceCommandType } from '@/records/voiceCommand';
import { commandsNamed } from './commandsNamed';
import { countKeywords, getCommandDefinition } from './commandTable';
import { QUESTION_CUE } from './cues';
import { isSpending, isSumAlone } from './changes/spending';
import { callsForHelp, givesHelp } from './emergencies/callsForHelp';
import { findRow, type Language, type Row } from './language';
import { languagesOf } from './languages';
import { NAMED_DAY } from './marks';
import { parseSpokenDay } from './parseSpokenDay';
import { plainRequest } from './plainRequest';
import { dayReference, readArgs, readPlace, type Heard, type Reading } from './readArgs';
import { markDates } from './spokenDates';
import { asMyTrip } from './thisTrip';
import { travelMeans } from './travelMeans';
import { isKnownRegion, readTripWish } from './tripWish';

/** Nobody says more before it is clear what is wanted. The rest is detail for whoever carries it out. */
const LONGEST_READ = 300;

/** `part` of a request is what is read of it. */
function hear(request: string, part = request): Heard {
  // "Rom-Reise" is "Romreise".
  const said = part
    .trim()
    .slice(0, LONGEST_READ)
    .replace(/-(?=reise)/i, '');
  const mine = asMyTrip(said);
  const start = mine ?? said;
  const day = parseSpokenDay(start);
  return {
    ...plainRequest(markDates(day ? start.replace(day.phrase, NAMED_DAY) : start)),
    request: request.trim(),
    day,
    isThisTrip: mine !== null,
  };
}

function readIn(languages: Language[], textFor: (language: Language) => string): Reading | null {
  for (const language of languages) {
    const text = textFor(language);
    for (const row of language.rows) {
      const found = findRow(row, text);
      if (found) return { row, language, found };
    }
  }
  return null;
}

/** "We want to go to Rome on Friday with the kids" is understood without the day and the kids. */
function read(heard: Heard): Reading | null {
  const languages = languagesOf(heard.text);
  const reading = readIn(languages, () => heard.text);
  const { to, args, hearsNo } = reading?.row ?? {};
  const isVague = !reading || (to === 'AnswerQuestion' && !args?.courtesy && !hearsNo);
  const isSearch = reading && /^Search/.test(reading.row.to);
  if (!isVague && !isSearch) return reading;
  const core = (language: Language) => language.core(heard).text;
  const main = readIn(languages, (language) => language.mainClause(core(language)));
  const isClear = (one: Reading | null) =>
    !!one?.found.groups?.name && one.row.to !== 'AnswerQuestion';
  // "Plan a trip to Athens and find a hotel there"
  if (isSearch)
    return isClear(main) && /^(PlanTrip|Directions|NavigateToUserTrip)/.test(main!.row.to)
      ? main
      : reading;
  return [readIn(languages, core), main].find(isClear) ?? reading;
}

const says = (list: string, text: string) =>
  languagesOf(text).some((language) => language.list(list).test(text));

/** Nobody who asks whether a week is enough wants it planned. */
const STARTS = /^(PlanTrip|ModifyTrip|Download)/;

const isOnlyAsked = ({ row }: Reading, { text }: Heard) =>
  STARTS.test(row.to) && says('asking', text) && !says('politely', text);

const CLAUSE = /[.,;:!?…،؛؟。，、；！？]+|\s(?:but|aber|sondern|pero|sino|mais)\s/i;

interface Understood {
  heard: Heard;
  reading: Reading | null;
  /** What was said is only what the traveller doesn't want. */
  isRefusal?: boolean;
}

const clausesOf = (request: string) => request.split(CLAUSE).filter((clause) => clause.trim());

/** Of a long text, the beginning and the end say what is wanted. */
const [FIRST_CLAUSES, LAST_CLAUSES] = [15, 5];

/** "I'm tired, back to the hotel" asks for something in one of its parts. */
function understandPart(
  request: string,
  isMeant = ({ hearsNo }: Row) => !hearsNo,
): Understood | undefined {
  const clauses = clausesOf(request);
  const later = clauses.slice(FIRST_CLAUSES).slice(-LAST_CLAUSES);
  for (const clause of [...clauses.slice(0, FIRST_CLAUSES), ...later]) {
    const heard = hear(request, clause);
    const reading = read(heard);
    if (!reading || reading.row.to === 'AnswerQuestion' || isOnlyAsked(reading, heard)) continue;
    if (isMeant(reading.row)) return { heard, reading };
  }
  return undefined;
}

/** "Take me to the station, so that I don't miss my train" refuses nothing. */
const refuses = (text: string) =>
  languagesOf(text).some((language) => {
    const [no, main] = [language.list('no'), language.mainClause(text)];
    return no.test(main) || (no.exec(text)?.index ?? Infinity) <= main.length;
  });

/** "I don't want to go to Rome" starts nothing, and "Paris, but no museums" is Paris. */
function understand(request: string): Understood {
  const heard = hear(request);
  const reading = read(heard);
  if (reading?.row.hearsNo) return { heard, reading };
  // "We aren't going after all, delete the trip"
  const isOther = reading && !/^(AnswerQuestion|ModifyTrip)$/.test(reading.row.to);
  const order =
    !isOther && !says('span', heard.text) && understandPart(request, ({ hearsNo }) => hearsNo);
  if (order) return order;
  if (!refuses(heard.text)) {
    if (!reading) return understandPart(request) ?? { heard, reading };
    // "Lost again, navigate to the Louvre"
    const isVague = reading.row.to === 'AnswerQuestion' && !Object.keys(reading.row.args).length;
    const way = isVague && understandPart(request, ({ to }) => to === 'DirectionsToDestination');
    if (way) return way;
    return { heard, reading: isOnlyAsked(reading, heard) ? null : reading };
  }
  if (!reading || reading.row.to === 'AnswerQuestion') {
    const isQuestion = !!reading || says('asking', heard.text);
    return { heard, reading, isRefusal: !isQuestion };
  }
  const wanted = clausesOf(request).filter((clause) => !says('no', plainRequest(clause).text));
  // "I don't like the second day, change it" says what is wrong with it.
  if (wanted.length && reading.row.to === 'ModifyTrip') return { heard, reading };
  const rest = hear(request, wanted.join(', '));
  const left = read(rest);
  return { heard: rest, reading: left, isRefusal: !left };
}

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
  const leading = languagesOf(hear(text).text).map((language) => ({
    ...language,
    rows: language.rows.filter(({ to, isWish }) => to === 'DirectionsToDestination' || isWish),
  }));
  const ways = clausesOf(text).flatMap((clause) => {
    const heard = hear(text, clause);
    const order = readIn(leading, () => heard.text);
    return order ? [readArgs('DirectionsToDestination', heard, order)] : [];
  });
  const way = ways.find(({ destination }) => destination);
  return way && !givesHelp(String(way.destination))
    ? { command: 'DirectionsToDestination', args: way, confidence: 0.7, originalText: text }
    : {
        command: 'AnswerQuestion',
        args: { query: text, page: 'safety' },
        confidence: 0.7,
        originalText: text,
      };
}

/** "Plan a week in Rome, my son has asthma" is a wish for a trip. */
const WISHES: readonly string[] = ['PlanTrip', 'SearchFlights', 'SearchRestaurants'];

/** Orders that no trip is meant by, wherever they lead. */
const CLEAR = /^(?:ModifyTrip|Search|Download|ShowDownloads|LiveTranslate|DestinationAudioGuide)/;

/** A wish for a trip that says more or less than the rule that was found, if any. */
function findTripWish(
  text: string,
  { heard, reading }: Understood,
  isRegion = isKnownRegion,
): CommandArgs | null {
  const { to, args = {} } = reading?.row ?? {};
  const region = to === 'PlanTrip' && readArgs(to, heard, reading!).region;
  if ((region && isRegion(String(region))) || refuses(heard.text)) return null;
  const isClear = !!region || CLEAR.test(to ?? '') || !!args.courtesy || !!args.page;
  return readTripWish(hear(text), isRegion, !isClear);
}

function matchWords(text: string, { isRegion }: MatchOptions): CommandMatch {
  const understood = understand(text);
  const { heard, reading, isRefusal } = understood;
  if (!WISHES.includes(reading?.row.to ?? '') && callsForHelp(text)) return matchCallForHelp(text);
  const isSpent = reading?.row.to !== 'LiveTranslate' && isSpending(text.slice(0, LONGEST_READ));
  const trip = isSpent ? null : findTripWish(text, understood, isRegion);
  if (trip) return { command: 'PlanTrip', args: trip, confidence: 0.7, originalText: text };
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

/**
 * What a traveller asks for, in any of the app's languages. What no rule knows is a question for the
 * assistant: a guess could open the wrong trip.
 */
export function matchRequest(text: string, options: MatchOptions = {}): CommandMatch {
  const match = matchWords(text, options);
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
