/*
 * Works out in which town each day of a written plan is spent. A starting town comes from the
 * intro and the first day, and is then carried from day to day until a title or the places of a
 * day point elsewhere. Days must therefore be walked in order. Explicit names count before towns
 * that are inferred from sights.
 */
import type { CityRecord } from '../../guide/places.types';
import { has } from '../../words/lexicon';
import { plainText } from '../../words/plainText';
import { cityOfPlaces, findPlaces } from '../findPlaces';
import { readPlaces, townsNamedIn } from '../readPlaces';
import { knownNames } from '../gazetteer';
import type { Leg } from '../wish.types';
import { afterPlain } from './rawText';
import type { Itinerary, WrittenDay } from './ownPlan.types';

export type Town = Leg['place'];

export const cityOf = (town: Town): CityRecord | null => (town.type === 'city' ? town.city : null);

/**
 * Cities are compared as objects, so both must come from the same guide records; other towns are
 * compared by id.
 */
export const isSameTown = (a: Town, b: Town) =>
  a.type === 'city'
    ? b.type === 'city' && a.city === b.city
    : b.type === 'town' && a.town.id === b.town.id;

const cityTown = (city: CityRecord | null): Town | null => city && { type: 'city', city };

/** The town that a text is about: the first that it names, or the one where its places are. */
export function townOfText(text: string): Town | null {
  const known = townsNamedIn(text)[0] ?? cityTown(cityOfPlaces(text));
  if (known) return known;
  const [other] = readPlaces(text, plainText(text), undefined).places;
  return other?.type === 'town' ? other : null;
}

/** A town that the guide shows from a city. Who sees nothing else of that city stays in the town. */
function townShown(title: string, all: string): Town | undefined {
  const city = cityOfPlaces(title);
  // One sight in the city itself, anywhere in the plan, is enough to rule out a stay in the
  // outlying town.
  const isSeen = !!city && findPlaces(all, city).found.some(({ type }) => type !== 'day_trip');
  if (!city || isSeen) return undefined;
  const [place] = readPlaces(title, plainText(title), undefined).places;
  return place?.type === 'town' ? place : undefined;
}

const textOf = ({ title, lines }: WrittenDay) => [title, ...lines].join('\n');

/**
 * Tested right behind the first name. The last check stops "a" or "to" from matching the start of
 * a longer Latin word.
 */
const wayTo =
  /^(?: ?\([a-z]{3}\))? ?(?:-|→|>|to|nach|vers|a|hacia|الي|到|飞|から|에서)(?!\p{Script=Latin})/u;

/** "Flight Paris - Lisbon 17:40" from where it lands. */
function fromLanding(line: string): string {
  const plain = plainText(line);
  // Without a word for flying both stay undefined, and the line is returned whole.
  const [start, end] = has(plain, 'flying') ? plain.matchAll(knownNames().pattern) : [];
  const isWay = start && end && wayTo.test(plain.slice(start.index + start[0].length));
  return isWay ? afterPlain(line, plain.slice(0, end.index)) : line;
}

function townOfDay(
  day: WrittenDay,
  current: Town,
  { all, named, goesHome }: { all: string; named: Town[]; goesHome: boolean },
): Town {
  const here = cityOf(current);
  // A title that names a day trip from the current city doesn't move the traveller there.
  const isOuting =
    !!here && findPlaces(day.title, here).found.some(({ type }) => type === 'day_trip');
  // The last name wins, so "Rome to Florence" is spent in Florence. On the way home a name in the
  // title may be where the traveller lives, so it is passed over.
  const next =
    isOuting || goesHome
      ? undefined
      : (townsNamedIn(day.title).at(-1) ?? (here ? undefined : townShown(day.title, all)));
  if (next) return next;
  // Cities that the plan names are tried before all others.
  const cities = [current, ...named].flatMap((town) => cityOf(town) ?? []);
  return (
    cityTown(cityOfPlaces(textOf(day), cities)) ??
    // A single "Chinatown" is no reason to leave for another continent.
    cityTown(cityOfPlaces(textOf(day), undefined, 2)) ??
    current
  );
}

/** Where each written day is spent, by its place in the trip. */
export function townsOfDays({ intro, days }: Itinerary): (Town | undefined)[] {
  const [first] = days;
  if (!first) return [];
  const start = [...intro, first.title, ...first.lines].map(fromLanding).join('\n');
  const all = [...intro, ...days.map(textOf)].join('\n');
  // From the surest sign to the weakest; the whole plan is searched only when the beginning tells
  // nothing.
  let current =
    townsNamedIn(start)[0] ??
    townShown(first.title, all) ??
    cityTown(cityOfPlaces(textOf(first))) ??
    townOfText(intro.join('\n')) ??
    townOfText(all);
  if (!current) return [];
  const named = townsNamedIn(all);
  const towns: Town[] = [];
  for (const day of days) {
    // A plan of a single day has no way home.
    const goesHome = day !== first && day === days.at(-1);
    current = townOfDay(day, current, { all, named, goesHome });
    // "Day 3-5" fills indexes 2 to 4. Days that nobody wrote down stay empty, and the caller has
    // to fill them.
    for (let at = 0; at < day.days; at += 1) towns[day.index + at] = current;
  }
  return towns;
}
