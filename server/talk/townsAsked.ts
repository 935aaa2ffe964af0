import type { CommandMatch } from '../../src/records/voiceCommand';
import { matchRequest } from '../../src/sentences/matchRequest';
import { plainRequest } from '../../src/sentences/plainRequest';
import { says } from '../../src/sentences/understand';
import { cityOfPlaces, findPlaces } from '../planner/reading/findPlaces';
import { findNamed, knownNames } from '../planner/reading/gazetteer';
import { readPlaces, townsNamedIn } from '../planner/reading/readPlaces';
import { plainText } from '../planner/words/plainText';

/** Towns as they are called in a text, with where they stand in it. */
function townsIn(plain: string) {
  const { pattern, places, spellings } = knownNames();
  return [...plain.matchAll(pattern)].flatMap(({ 0: name, index }) => {
    const place = places.get(name);
    if (place?.type !== 'city' && place?.type !== 'town') return [];
    const called = spellings.get(name)?.[0]?.text ?? name;
    return [{ place, called, index, end: index + name.length }];
  });
}

/** "大阪からパリへ飛びたい": of two towns, the one that isn't flown to is left, and else the first. */
function betweenTwo(towns: ReturnType<typeof townsIn>, match: CommandMatch): CommandMatch {
  if (match.command !== 'SearchFlights' || towns.length !== 2) return match;
  const to = findNamed(String(match.args.end_location ?? '')) ?? towns[1]!.place;
  const [first, last] = to === towns[0]!.place ? [towns[1]!, towns[0]!] : [towns[0]!, towns[1]!];
  const { use_current_location: _, useCurrentLocation: __, ...args } = match.args;
  const way = { start_location: first.called, end_location: last.called };
  return { ...match, args: { ...args, ...way } };
}

/** "Paris-Tokyo" in a search for flights: only the order says from where to where. */
export function flightBetween(text: string, match: CommandMatch): CommandMatch {
  if (match.args.start_location) return match;
  const plain = plainText(text);
  // "Pour la Crète" has no "L.A."
  const named = townsNamedIn(text);
  const towns = townsIn(plain).filter(({ place }) => named.includes(place));
  const at = towns.findIndex(({ end }, i) => {
    const next = towns[i + 1];
    return !!next && /^ ?[-→>/]? ?$/.test(plain.slice(end, next.index));
  });
  const [from, to] = at < 0 ? [] : towns.slice(at);
  if (!from || !to) return betweenTwo(towns, match);
  const asked = matchRequest(`${plain.slice(0, from.index)} ${plain.slice(to.end)}`);
  if (asked.command !== 'SearchFlights' || asked.args.end_location) return match;
  const args = { start_location: from.called, end_location: to.called };
  return { ...asked, args, originalText: text };
}

/** "Two nights in Trier, find a hotel": a search goes to the only town that is named anywhere. */
export function searchInTown(text: string, match: CommandMatch): CommandMatch {
  const { use_current_location: _, useCurrentLocation: __, about, ...args } = match.args;
  if (!/^Search(Hotels|Activities|Restaurants)$/.test(match.command)) return match;
  // Of "在雅典哪里吃饭", a phone without a map hears only the first sign of the town.
  const region = String(args.region ?? '');
  if (region && findNamed(region)) return match;
  // Where somebody sleeps is asked of their own trip, but "where to eat in Trier tonight" isn't.
  if (about && match.command !== 'SearchRestaurants') return match;
  // "Near me" says more than a town that is named beside it.
  if (says('near', plainRequest(text).text)) return match;
  const [place, another] = townsNamedIn(text);
  if (!place || another) return match;
  const town = townsIn(plainText(text)).find((one) => one.place === place);
  // "2部屋" and "7살" are no places, and Trastevere is one.
  const isPlace = !town?.called.startsWith(region) && cityOfPlaces(region);
  return town && !isPlace ? { ...match, args: { ...args, region: town.called } } : match;
}

/** "Restaurants in der Nähe vom Trevi-Brunnen": near that place, wherever the phone is. */
export function searchNearPlace(text: string, match: CommandMatch): CommandMatch {
  const { use_current_location: here, useCurrentLocation: _, ...args } = match.args;
  if (!here || args.region || !/^Search(Hotels|Activities|Restaurants)$/.test(match.command))
    return match;
  const city = cityOfPlaces(text);
  const [found] = city ? findPlaces(text, city).found : [];
  return found ? { ...match, args: { ...args, region: found.place.name } } : match;
}

/** "Read out the Prague itinerary": of all that was taken for the name of a trip, the town is meant. */
export function tripToTown(match: CommandMatch): CommandMatch {
  const region = String(match.args.region ?? '');
  // "Move the dinner on my Lisbon trip" names a trip, and "remove the London Eye" a stop.
  const isTrip = /^(PlanTrip|ModifyTrip|NavigateToUserTrip)/.test(match.command);
  if (!isTrip || match.args.about === 'stop' || findNamed(region)) return match;
  const [place, another] = townsNamedIn(region);
  if (!place || another) return match;
  const town = townsIn(plainText(region)).find((one) => one.place === place);
  return town ? { ...match, args: { ...match.args, region: town.called } } : match;
}

/** In characters. Who says more has told where it goes in another way. */
const longestWish = 300;

/** "With my gran to Whitby": what sounds like a question names a town that only the planner finds. */
export function tripToLesserTown(text: string, match: CommandMatch): CommandMatch {
  // What is only told of a town goes to no other one.
  const isOpen = match.command === 'AnswerQuestion' && !match.args.courtesy && !match.args.about;
  if (!isOpen || text.length > longestWish) return match;
  const names = readPlaces(text, plainText(text), undefined).places.flatMap((place) =>
    place.type === 'town' ? plainText(place.town.name) : [],
  );
  if (!names.length) return match;
  const trip = matchRequest(text, { isRegion: (name) => names.includes(plainText(name)) });
  return trip.command === 'PlanTrip' && trip.args.region ? trip : match;
}
