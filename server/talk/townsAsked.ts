import type { CommandMatch } from '../../src/records/voiceCommand';
import { matchRequest } from '../../src/sentences/matchRequest';
import { plainRequest } from '../../src/sentences/plainRequest';
import { says } from '../../src/sentences/understand';
import { findNamed, knownNames } from '../planner/reading/gazetteer';
import { readPlaces, townsNamedIn } from '../planner/reading/readPlaces';
import { spotNamed } from '../planner/reading/spotNamed';
import { mayBeName } from '../planner/words/ordinaryWords';
import { plainText } from '../planner/words/plainText';

/** Towns as they are called in a text, from left to right. */
function townsIn(text: string) {
  const { pattern, places, spellings } = knownNames();
  // "Pour la Crète" has no "L.A."
  const named = townsNamedIn(text);
  return [...plainText(text).matchAll(pattern)].flatMap(({ 0: name, index }) => {
    const place = named.find((one) => one === places.get(name));
    if (!place) return [];
    const called = spellings.get(name)?.[0]?.text ?? name;
    return [{ place, called, index, end: index + name.length }];
  });
}

/** "Flights Paris-Tokyo": only the order says from where to where. */
function flownBetween(text: string, match: CommandMatch): CommandMatch {
  const { command, args } = match;
  const isFlight = command === 'SearchFlights';
  const mayBe = isFlight || (command === 'AnswerQuestion' && !args.about);
  if (!mayBe || args.start_location || !says('flight', plainRequest(text).text)) return match;
  const [from, to, another] = townsIn(text);
  if (!from || !to || another) return match;
  const isWay = /^ ?[-→>/]? ?$/.test(plainText(text).slice(from.end, to.index));
  if (!isFlight && !isWay) return match;
  const way = { start_location: from.called, end_location: to.called };
  return { ...match, command: 'SearchFlights', args: way };
}

const ARTICLE =
  /(?<!\p{L})(?:the|an?|d(?:e[rmns]|ie|as)|vom|am|beim|(?:m?ein|unser)\p{L}*|l[ae]s?|du|des|aux?|une?|m[aoe][ns]?|notre|nos|el|los|del|al|un[ao]?|mis?|nuestr[oa]s?) $|(?<!\p{L})[dl]['’]$/u;

/** "Close to the bank" is any. But a village that nobody knows has a name, and the search says so. */
function isName(region: string, text: string): boolean {
  const before = text.slice(0, Math.max(0, text.indexOf(region)));
  const words = plainText(region).split(' ');
  return /^\p{Script=Latin}/u.test(region) && words.some(mayBeName) && !ARTICLE.test(before);
}

/**
 * Where somebody looks or goes who names it in any way: a district or a sight, "close to the Louvre", or the
 * only town, as in "two nights in Trier, find a hotel".
 */
function atNamedPlace(
  text: string,
  match: CommandMatch,
  isRegion: (name: string) => boolean,
): CommandMatch {
  const { use_current_location: _, useCurrentLocation: __, about, ...args } = match.args;
  const region = String(args.region ?? '');
  const isSearch = /^Search(Hotels|Activities|Restaurants)$/.test(match.command);
  const isTrip = /^(PlanTrip|ModifyTrip|NavigateToUserTrip)/.test(match.command);
  // Where somebody sleeps is asked of their own trip, but "where to eat in Trier tonight" isn't.
  const isOwn = about && match.command !== 'SearchRestaurants';
  if (isOwn || !(isTrip || isSearch)) return match;
  // What is changed on a trip may have towns in its name, too.
  const towns = townsIn(isTrip ? region : text);
  const spot = isSearch && spotNamed(text);
  if (spot) {
    // "Gare de Lyon" is in Paris.
    const town = towns.find(({ place }) => place.type === 'city' && place.city === spot.city);
    const isSaid = !town || plainText(spot.name).includes(plainText(town.called));
    const called = isSaid ? spot.name : `${spot.name}, ${town.called}`;
    return { ...match, args: { ...args, region: called } };
  }
  const [town, another] = towns;
  const isBeside = isSearch && says('beside', plainRequest(text).text);
  if (isBeside && region && !town && !isRegion(region) && !isName(region, text))
    return { ...match, args: { ...args, region: undefined } };
  // "Near me" says more than a town that is named beside it.
  const isHere = isSearch && says('near', plainRequest(text).text);
  if (!town || (another && another.place !== town.place) || isHere || findNamed(region))
    return match;
  return { ...match, args: { ...args, region: town.called } };
}

/** In characters. Who says more has told where it goes in another way. */
const longestWish = 300;

/** "With my gran to Whitby": towns that only the planner finds. */
const lesserTownsIn = (text: string): string[] =>
  text.length > longestWish
    ? []
    : readPlaces(text, plainText(text), undefined).places.flatMap((place) =>
        place.type === 'town' ? plainText(place.town.name) : [],
      );

/** What a request asks for, by the rules of the phone and all towns that the planner knows. */
export function matchInTowns(text: string): CommandMatch {
  const lesser = lesserTownsIn(text);
  const isRegion = (name: string) => !!findNamed(name) || lesser.includes(plainText(name));
  return flownBetween(text, atNamedPlace(text, matchRequest(text, { isRegion }), isRegion));
}
