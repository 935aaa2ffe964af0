import type { CommandMatch } from '../../src/records/voiceCommand';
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

/** What makes a trip of "Paris-Rome with flights and hotels". */
const MORE = ['trip', 'planOrder', 'hotel', 'haveBooked'];

/** "Flights Paris-Tokyo, 3 to 7 May": only the order says from where to where. */
function flownBetween(text: string, match: CommandMatch): CommandMatch {
  const { command, args } = match;
  const { text: heard } = plainRequest(text);
  const isFlight = command === 'SearchFlights';
  const mayBe =
    isFlight ||
    (command === 'AnswerQuestion' && !args.about) ||
    (command === 'PlanTrip' && !MORE.some((list) => says(list, heard)));
  if (!mayBe || args.start_location || !says('flight', heard)) return match;
  const [from, to, another] = townsSaid(text);
  if (!from || !to || another) return match;
  const isWay = /^ ?[-→>/]? ?$/.test(plainText(text).slice(from.end, to.index));
  if (!isFlight && !isWay) return match;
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
