import type { CommandMatch } from '../../src/records/voiceCommand';
import { matchRequest } from '../../src/sentences/matchRequest';
import { knownNames } from '../planner/reading/gazetteer';
import { townsNamedIn } from '../planner/reading/readPlaces';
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
  if (!from || !to) return match;
  const asked = matchRequest(`${plain.slice(0, from.index)} ${plain.slice(to.end)}`);
  if (asked.command !== 'SearchFlights' || asked.args.end_location) return match;
  const args = { start_location: from.called, end_location: to.called };
  return { ...asked, args, originalText: text };
}

/** "Two nights in Trier, find a hotel": a search goes to the only town that is named anywhere. */
export function searchInTown(text: string, match: CommandMatch): CommandMatch {
  const { region, use_current_location: isHere, about } = match.args;
  if (!/^Search(Hotels|Activities|Restaurants)$/.test(match.command) || region || isHere || about)
    return match;
  const [place, another] = townsNamedIn(text);
  if (!place || another) return match;
  const town = townsIn(plainText(text)).find((one) => one.place === place);
  return town ? { ...match, args: { ...match.args, region: town.called } } : match;
}
