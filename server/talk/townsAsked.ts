import type { CommandMatch } from '../../src/records/voiceCommand';
import { languagesOf as languagesHeard } from '../../src/sentences/languages';
import { matchRequest } from '../../src/sentences/matchRequest';
import { plainRequest } from '../../src/sentences/plainRequest';
import { says } from '../../src/sentences/understand';
import { findNamed } from '../planner/reading/gazetteer';
import { placeSought } from '../planner/reading/placeSought';
import { spotNamed } from '../planner/reading/spotNamed';
import { townsSaid } from '../planner/reading/townsSaid';
import { isKnownWord, languagesOf } from '../planner/words/lexicon';
import { isOrdinaryWord, wordsIn } from '../planner/words/ordinaryWords';
import { plainText } from '../planner/words/plainText';

type TownSaid = ReturnType<typeof townsSaid>[number];

const fits = (phrase: string, text: string) => {
  const { text: plain } = plainRequest(text);
  return languagesHeard(plain).some((language) => language.phrase(phrase).test(plain));
};

/** "Vol Paris-Tokyo" and "北京巴黎机票" are flights, and "Paris-Rome with flights" is a trip. */
const isCalledFlight = (plain: string, from: TownSaid, to: TownSaid) =>
  /^ ?[-→>/]? ?$/.test(plain.slice(from.end, to.index)) &&
  (fits('<flight> [~] $', plain.slice(0, from.index)) ||
    fits('^ [の] <flight>', plain.slice(to.end)));

/** "Flights Paris-Tokyo, 3 to 7 May": only the order says from where to where. */
function flownBetween(text: string, match: CommandMatch): CommandMatch {
  const { command, args } = match;
  const mayBe = /^(SearchFlights|PlanTrip|AnswerQuestion)$/.test(command) && !args.about;
  if (!mayBe || args.start_location || !says('flight', plainRequest(text).text)) return match;
  const [from, to, another] = townsSaid(text);
  if (!from || !to || another) return match;
  if (command !== 'SearchFlights' && !isCalledFlight(plainText(text), from, to)) return match;
  const way = { start_location: from.called, end_location: to.called };
  return { ...match, command: 'SearchFlights', args: way };
}

/** "Close to the bank" is any. But a village that nobody knows has a name, and the search says so. */
function isName(region: string, text: string): boolean {
  const languages = languagesOf(plainText(text));
  const isOrdinary = ({ segment: word }: Intl.SegmentData) =>
    isKnownWord(word) || languages.some((code) => isOrdinaryWord(word, code));
  const words = wordsIn(plainText(region), languages[0]);
  return /[\p{Lu}\p{Lo}]/u.test(region) && !words.every(isOrdinary);
}

/** Where somebody looks who names it in any way: a district or a sight, "close to the Louvre", or a town. */
function lookingAt(text: string, match: CommandMatch): CommandMatch {
  const { use_current_location: isHere, useCurrentLocation: _, about, ...args } = match.args;
  // Where somebody sleeps is asked of their own trip, but "where to eat in Trier tonight" isn't.
  const isOwn = about && match.command !== 'SearchRestaurants';
  if (isOwn || !/^Search(Hotels|Activities|Restaurants)$/.test(match.command)) return match;
  // "We're in Lisbon, find a restaurant nearby"
  const isNear = isHere && says('near', plainRequest(text).text);
  const sought = isNear ? spotNamed(text) : placeSought(text);
  if (sought) return { ...match, args: { ...args, region: sought.called } };
  const region = String(args.region ?? '');
  const isAny = region && !placeSought(region) && !isName(region, text);
  return isAny ? { ...match, args: { ...args, region: undefined } } : match;
}

/** What a request asks for, by the rules of the phone and all towns that the planner knows. */
export function matchInTowns(text: string): CommandMatch {
  const towns = townsSaid(text).map(({ called }) => plainText(called));
  const isRegion = (name: string) => !!findNamed(name) || towns.includes(plainText(name));
  return flownBetween(text, lookingAt(text, matchRequest(text, { isRegion })));
}
