import type { CommandArgs, CommandMatch } from '@/records/voiceCommand';
import { aimOf } from './aims/aimOf';
import { answerAim, asksForMore } from './aims/answerAim';
import { tellsOfStay } from './aims/placeAndTime';
import { plainAim } from './aims/plainAim';
import { isMaybeTrouble } from './answerCry';
import { withoutRefused, withoutTastes } from './asides';
import { changeOfLength } from './changes/changeOfLength';
import { commandsNamed } from './commandsNamed';
import { QUESTION_CUE } from './cues';
import { languagesOf } from './languages';
import { isKnownRegion } from './looksNamed';
import { LEFT_OUT, NAMED_DATE } from './marks';
import { onlyTold } from './onlyTold';
import { plainText } from './plainRequest';
import { dayReference, readPlace } from './readArgs';
import { markDates } from './spokenDates';
import { GUESSED, STEPS } from './steps';
import type { Asked } from './steps.types';
import { travelMeans } from './travelMeans';
import { tripNamedFirst } from './tripNamedFirst';
import { placeAmong } from './tripWish';
import { clausesOf, hear, says, understand } from './understand';

type MatchOptions = Pick<Asked, 'isRegion'>;

/** A match, the step that decided it, and what was read for it. */
export interface Decision {
  step: string;
  match: CommandMatch;
  asked: Asked;
}

const SURE = 0.7;
/** Where something may be wrong, what only sounds like an order has to sound very much like one. */
const BEYOND_DOUBT = 1.1;

function matchWords(text: string, options: MatchOptions): Decision {
  const asked = { ...understand(text, options.isRegion), ...options, text };
  for (const [step, decide] of Object.entries(STEPS)) {
    const answer = decide(asked);
    if (!answer) continue;
    const { confidence = SURE } = answer;
    return { step, match: { ...answer, confidence, originalText: text }, asked };
  }
  throw new Error('What no step knows is a question');
}

/** What is wanted beside what isn't, and beside what travellers tell of themselves. */
function matchWanted(text: string, options: MatchOptions): Decision {
  const decision = matchWords(text, options);
  if (decision.step === 'cry') return decision;
  const isRegion = options.isRegion ?? isKnownRegion;
  const query = withoutRefused(text, isRegion);
  const core = withoutTastes(query, isRegion);
  if (core === text) return decision;
  const { match: wanted, asked } = matchWords(core, options);
  if (wanted.command !== 'PlanTrip' || !isRegion(String(wanted.args.region))) {
    // "Somewhere quiet, not Bali" plans no trip to Bali.
    const isRefused = query !== text && decision.match.command === 'PlanTrip';
    return isRefused && !query.includes(String(decision.match.args.region))
      ? { step: 'refused place', match: { ...wanted, originalText: text }, asked }
      : decision;
  }
  const match = { ...wanted, args: { ...wanted.args, query }, originalText: text };
  return { step: 'trip without asides', match, asked };
}

/** "To the market on foot": the means of travel are said beside the way. */
function matchMeans(text: string, options: MatchOptions): CommandMatch | null {
  const means = travelMeans(text);
  if (!means) return null;
  const { match: way } = matchWords(means.rest, options);
  const isWay =
    way.command === 'DirectionsToDestination' ||
    // "I want to go to the market on foot"
    (way.command === 'NavigateToDestination' && !!options.isRegion && way.isWish);
  if (!isWay) return null;
  const args = { ...way.args, travel_mode: means.mode };
  return { ...way, command: 'DirectionsToDestination', args, originalText: text };
}

/** "On my Lisbon trip, move dinner to eight" changes that trip, and no other. */
function matchChangeOf(
  text: string,
  { action }: CommandArgs,
  options: MatchOptions,
): CommandMatch | null {
  const trip = tripNamedFirst(text, options.isRegion ?? isKnownRegion);
  const change = trip && matchWanted(trip.rest, options).match;
  if (change?.command !== 'ModifyTrip') return null;
  // Of "delete the Lisbon trip" no stop is left, in the languages that name the trip first.
  const rest = plainText(trip!.rest);
  const hasStop = (change.args.region || says('ofDay', rest)) && !says('all', rest);
  if (action && !hasStop) return null;
  const { about, wish, ...args } = change.args;
  // What is to be added has to know where. A stop that there is has its name.
  const words = about === 'stop' ? wish : wish && text;
  return { ...change, args: { ...args, region: trip!.region, wish: words }, originalText: text };
}

/** What the rules take a request for. */
function decideByRules(text: string, options: MatchOptions): Decision {
  const decision = matchWanted(text, options);
  const change = decision.step === 'cry' ? null : matchChangeOf(text, decision.match.args, options);
  if (change) return { ...decision, step: 'change of a named trip', match: change };
  const { match } = decision;
  const named = commandsNamed(text);
  if (named[0] && !named.includes(match.command)) {
    const command = { command: named[0], args: {}, confidence: SURE, originalText: text };
    return { ...decision, step: 'keyword alone', match: command };
  }
  const isQuestion = match.command === 'AnswerQuestion' && match.confidence !== GUESSED;
  const way = isQuestion ? null : matchMeans(text, options);
  return way ? { ...decision, step: 'means of travel', match: way } : decision;
}

/** What somebody looks for. The form for cars is opened by hand. */
function soughtIn(text: string, options: MatchOptions): Decision | null {
  const decision = decideByRules(text, options);
  const { command } = decision.match;
  const isCar = command === 'AnswerQuestion' && says('carHire', hear(text).text);
  return isCar || /^Search(Hotels|Restaurants|Activities)$/.test(command) ? decision : null;
}

/** The clauses of a request up to the first one that names a town, or the first one alone. */
function untilTown(text: string, isRegion: (name: string) => boolean): string {
  const clauses = clausesOf(text).filter((clause) => clause.replaceAll(LEFT_OUT, '').trim());
  const at = clauses.findIndex((clause) => placeAmong(hear(clause), isRegion));
  return clauses.slice(0, Math.max(0, at) + 1).join(', ');
}

/**
 * "Hotel in Seville, 2 to 5 May" is what it is without its dates. "Seville, 2 to 5 May, a nice hotel" is a
 * trip, with a wish for its nights.
 */
function matchSearch(text: string, options: MatchOptions): Decision | null {
  const dated = markDates(text);
  const { aim, certainty } = aimOf(text);
  // "Dinner in Hanoi is on 8 January" looks for nothing.
  const isTold = certainty > 0 && /^(told|day)$/.test(aim) && !says('sought', hear(text).text);
  if (!dated.includes(NAMED_DATE) || isTold || plainAim(text, aim)) return null;
  const undated = dated.replaceAll(NAMED_DATE, LEFT_OUT);
  if (asksForMore(undated)) return null;
  const sought = soughtIn(untilTown(undated, options.isRegion ?? isKnownRegion), options);
  if (!sought) return null;
  const { args, ...match } = sought.match;
  const query = args.query ? { query: text } : {};
  return {
    ...sought,
    step: 'search',
    match: { ...match, args: { ...args, ...query }, originalText: text },
  };
}

/** How one gets to a trip, and where one sleeps there. */
const AROUND = ['flight', 'hotel', 'bed', 'haveBooked'];

/**
 * "Rome and Florence 6 days, flights from London" is what it is without the flights: who begins with a stay tells
 * all else of it.
 */
function matchStay(text: string, found: CommandMatch, options: MatchOptions): Decision | null {
  // "Two days in Porto, cancel our hotel booking" and "We're in Rome for 3 days, where's our hotel?"
  if (!/^(Search|PlanTrip|AnswerQuestion)/.test(found.command)) return null;
  const clauses = clausesOf(text);
  const around = clauses.findIndex((clause) =>
    AROUND.some((list) => says(list, hear(clause).text)),
  );
  const stay = clauses.slice(0, Math.max(0, around)).join(', ');
  // "Tallinn 14 to 17 March, hotel, one person" sounds like a search.
  if (!tellsOfStay(stay) || aimOf(text).aim === 'other') return null;
  const decision = decide(stay, options);
  const { command, args } = decision.match;
  if (command !== 'PlanTrip') return null;
  return {
    ...decision,
    step: 'stay',
    match: { ...decision.match, args: { ...args, query: text }, originalText: text },
  };
}

/** What is asked for, and what decided it. */
export function decide(text: string, options: MatchOptions = {}): Decision {
  const decision = decideByRules(text, options);
  if (decision.step === 'cry' || commandsNamed(text).length) return decision;
  const whole = matchSearch(text, options) ?? matchStay(text, decision.match, options);
  if (whole) return whole;
  const length = changeOfLength(text, decision.match);
  const aimed = length ?? answerAim({ ...decision.asked, text }, decision.match);
  const match = aimed ? { confidence: SURE, ...aimed, originalText: text } : decision.match;
  const told = length ? null : onlyTold(text, match);
  if (told) return { ...decision, step: 'only told', match: { ...told, originalText: text } };
  return { ...decision, step: length ? 'length' : aimed ? 'aim' : decision.step, match };
}

/**
 * What a traveller asks for, in any of the app's languages. What no rule knows is a question for the
 * assistant: a guess could open the wrong trip.
 */
export function matchRequest(text: string, options: MatchOptions = {}): CommandMatch {
  const { step, match, asked } = decide(text, options);
  if (step === 'cry' || !isMaybeTrouble({ ...asked, text })) return match;
  const isDoubtful = step === 'aim' && aimOf(text).certainty < BEYOND_DOUBT;
  const question = {
    command: 'AnswerQuestion',
    args: { query: text },
    confidence: GUESSED,
  } as const;
  return { ...match, ...(isDoubtful && question), mayNeedHelp: true };
}

/** What "Which place?" is answered with. Null where something else is asked for. */
export function matchAnswer(text: string): CommandArgs | null {
  const heard = hear(text);
  const places = languagesOf(heard.text).map((language) => readPlace(heard, language));
  const lengthOf = ({ destination }: CommandArgs) => String(destination ?? text).length;
  // The right language knows the little words around the name.
  const [place = { destination: text.trim() }] = places.sort((a, b) => lengthOf(a) - lengthOf(b));
  const { command, args, confidence } = decideByRules(text, {}).match;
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
