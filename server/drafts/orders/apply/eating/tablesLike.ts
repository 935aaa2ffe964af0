import { isSnackBar } from '../../../../planner/days/chooseMeals';
import { cooksFor, feeds } from '../../../../planner/guide/diets';
import { isKnownFor, kitchenOf, serves } from '../../../../planner/guide/dishes';
import { cityOf } from '../../../../planner/guide/places';
import type { Restaurant } from '../../../../planner/guide/places.types';
import { isForTreats } from '../../../../planner/guide/treats';
import type { Diet } from '../../../../planner/words/lexicon';
import type { DayEntry } from '../../../../trips/hours/dayEntries';
import type { TableWishes } from '../../../doing/otherTable';
import { tableOf } from '../../../doing/tablesTold';
import { mealOf } from '../../../hours/mealOf';
import { isOrdinary, isPlain, isUsual } from '../../../hours/mealTables';

/** What a table is like from which one sees the town. */
export const VIEW = 'view';

/** How people eat who ask for that: no kitchen is called "gluten-free". */
const diets: Record<string, Diet> = {
  vegetarian: 'vegetarian',
  jain: 'vegetarian',
  vegan: 'vegan',
  halal: 'halal',
  kosher: 'kosher',
  'gluten-free': 'gluten_free',
  'lactose-free': 'milk',
  'nut-free': 'nuts',
  'pork-free': 'pork',
};
export const dietOf = (like: string): Diet | undefined => diets[like];
/** And how an order says that. */
export const likeFor = (diet: Diet): string | undefined =>
  Object.keys(diets).find((like) => diets[like] === diet);

/** What the guide says of tables from which one sees the town. */
const high = /\b(?:views?|overlook\w*|roof|rooftop|terrace (?:above|over|under|on|right))\b/i;

/** And of those where one sits outside, somebody plays, or all hear each other, or find something they know. */
const qualities: Record<string, RegExp> = {
  outdoors:
    /\b(?:terraces?|gardens?|courtyard|outside|pavement|veranda|under (?:a|the) (?:vines?|trees?))\b/i,
  indoors:
    /^(?!.*\b(?:gardens?|courtyard|outside|open[- ]air|outdoors?|stalls?|stands?|kiosk|trees)\b)/is,
  music: /\b(?:music|jazz|fado|flamenco|tango|rebetiko|band|piano|zither)\b/i,
  water:
    /\b(?:river|quay|waterfront|harbour|canal|seafront|beach|lagoon|Thames|Seine|Arno|Tagus|Bosphorus|Danube|Vltava|Liffey|Hudson|lake|sea)\b/i,
  quiet: /\b(?:quiet|calm|hushed|candles?)\b/i,
  children:
    /\b(?:pizza|pasta|burgers?|pancakes?|crêpes|chips|noodles|meatballs|schnitzel|fried chicken|sausages|children|every child)\b/i,
};
/** "Street food + water" is to be both. */
const AND = ' + ';
export const partsOf = (like: string): string[] => like.split(AND);
/** "Risotto or seafood": the first, or else the other. */
const OR = ' or ';
export const oneOf = (like: string): string[] => like.split(OR);
export const eitherOf = (likes: string[]): string => likes.join(OR);
export const wholeOf = (parts: string[]): string => [...new Set(parts)].join(AND);

/** "Somewhere by the water" is no dish for which anybody crosses the town. */
export const isMood = (like: string): boolean => like === VIEW || Object.hasOwn(qualities, like);
/** Of which the guide says nothing like that, some will do, and these won't. */
const others: Record<string, RegExp> = {
  quiet:
    /\b(?:loud|lively|noisy|merriest|bright|beer|pub|bar|tapas|tavern|canteen|shared|music|jazz|band|famous|queued?|counter|burgers?)\b/i,
  children: /\b(?:fine dining|wine|tasting|hushed|offal|tripe|oysters?|seafood|raw)\b/i,
};
const textOf = ({ cuisine, summary }: Restaurant) => `${cuisine}. ${summary}`;

export const isWaterName = (said: string): boolean =>
  /^(?:thames|seine|arno|tagus|bosphorus|danube|vltava|liffey|hudson|tiber|douro|spree)$/.test(
    said,
  );

/** Whether a house is like that by what the guide says of it; undefined for a dish or a kitchen. */
export function isOfMood(like: string): ((place: Restaurant) => boolean) | undefined {
  const told = like === VIEW ? high : Object.hasOwn(qualities, like) ? qualities[like] : undefined;
  // Who wants to eat by the water needn't go on it.
  return told && ((place) => told.test(textOf(place)) && !/\bcruise\b/.test(place.cuisine));
}

/** What a table for a night to remember costs, from 1 to 4. */
const FINE = 3;
/** And what the guide says of it. */
const festive = /\b(?:anniversary|celebrat\w+|proposal|candles?|special evening|romantic)\b/i;

export const LOCAL = 'local';
/** Whether it says how a table is to be, and not what they eat there. */
export const isTaste = (like: string): boolean =>
  isMood(like) || [LOCAL, 'good', 'cheap', 'other', 'light', 'quick'].includes(like);
/** Whether any table may be like that: where it is counts more. */
export const isOfAny = (like: string) =>
  partsOf(like).every((one) => /^(?:light|quick|cheap|good)$/.test(one));
/** What costs little, whatever the other table does. */
const CHEAP = 2;
/** Whether a kitchen is what the town is known for: Portuguese in Lisbon. */
function isOfTown(place: Restaurant): boolean {
  const own = cityOf(place.id)?.restaurants ?? [];
  const words = place.cuisine.toLowerCase().match(/\p{L}{4,}/gu) ?? [];
  // A kebab house in Istanbul, of which no plans are made
  const isHouse = (word: string) => (one: Restaurant) => !!one.known_for?.includes(word);
  return words.some(
    (word) =>
      own.some((one) => one !== place && one.cuisine.toLowerCase().includes(word)) ||
      (!own.includes(place) && own.some(isHouse(word))),
  );
}

/** Whether a table is as it is wanted, in place of the one that a meal has. */
export function isLike(
  like: string,
  old: DayEntry,
  eaten: Diet[] = [],
): (place: Restaurant) => boolean {
  const parts = partsOf(like);
  if (parts.length > 1) {
    const all = parts.map((part) =>
      part === 'cheap' ? ({ price }: Restaurant) => price <= CHEAP : isLike(part, old, eaten),
    );
    return (place) => all.every((isSo) => isSo(place));
  }
  const diet = dietOf(like);
  if (diet) return (place) => isUsual(place) && feeds(place, [diet]);
  if (like === 'good') return ({ price }) => price > (tableOf(old)?.price ?? 1);
  if (like === 'cheap') return ({ price }) => price < (tableOf(old)?.price ?? Infinity);
  const mood = isOfMood(like);
  if (mood) return mood;
  if (like === 'other') return () => true;
  // A house for people who can't have gluten is for them.
  const isForAll = ({ name }: Restaurant) => eaten.length > 0 || !/gluten/i.test(name);
  return (place) => isForAll(place) && (serves(place, like) || (like === LOCAL && isOfTown(place)));
}

/** Which tables would do: who doesn't like one cutlet house won't like the next. */
export function tablesLike(
  like: string,
  old: DayEntry,
  eaten: Diet[] = [],
  isFestive = false,
): Omit<TableWishes, 'mayTurn'> {
  const isWanted = isLike(like, old, eaten);
  const isGood = (place: Restaurant) => isWanted(place) && isPlain(place, mealOf(old) ?? 'dinner');
  const isFit = (place: Restaurant) => isGood(place) && isUsual(place);
  // Who only wants another table, or ramen, still eats meat.
  const isMixed = (place: Restaurant) =>
    eaten.length > 0 || !/\bveg(?:etari)?an\b/i.test(place.cuisine);
  const own = tableOf(old);
  // A sandwich at a window is no other table.
  const isSeat = (place: Restaurant) =>
    isFit(place) &&
    isOrdinary(place) &&
    !isForTreats(place) &&
    (!isSnackBar(place) || (!!own && isSnackBar(own))) &&
    isMixed(place);
  const isOther = (place: Restaurant) => isSeat(place) && place.cuisine !== own?.cuisine;
  if (like === 'good') {
    const isMeant = (place: Restaurant) => isWanted(place) && festive.test(place.summary);
    const isFine = (place: Restaurant) => isFit(place) && place.price >= FINE;
    const all = [...(isFestive ? [isMeant] : []), isFine, isFit, isGood, isWanted];
    const mixed = all.map((isRight) => (one: Restaurant) => isRight(one) && isMixed(one));
    return { wanted: [...mixed, isWanted] };
  }
  const diet = dietOf(like);
  if (diet) {
    const isCooked = (place: Restaurant) => cooksFor(place, [diet]);
    const isFed = !!tableOf(old) && isWanted(tableOf(old)!);
    const cooked = [isFit, isWanted].map(
      (isRight) => (place: Restaurant) => isRight(place) && isCooked(place),
    );
    return { wanted: isFed ? cooked : [...cooked, isFit, isWanted] };
  }
  const unlike = others[like];
  if (unlike) {
    const isMild = (place: Restaurant) => isOrdinary(place) && !unlike.test(textOf(place));
    const isMeal = (place: Restaurant) => isPlain(place, 'dinner') && !isForTreats(place);
    const isCalm = (place: Restaurant) => isMild(place) && isMeal(place);
    return {
      wanted: [(place) => isFit(place) && isMeal(place)],
      // Nobody talks long over a bowl at a counter.
      otherwise: [(place) => isCalm(place) && place.price > 1, isCalm],
    };
  }
  // From above, everything is dear.
  if (like === VIEW) {
    const isFine = (place: Restaurant) => isWanted(place) && place.price >= FINE;
    return { wanted: [...(isFestive ? [isFine] : []), isGood], otherwise: [isWanted] };
  }
  const isOfGuide = (place: Restaurant) =>
    isPlain(place, mealOf(old) ?? 'dinner') &&
    isOrdinary(place) &&
    !!cityOf(place.id)?.restaurants.includes(place);
  const isHouse = (place: Restaurant) =>
    isFit(place) && isOrdinary(place) && isMixed(place) && isKnownFor(place, like);
  if (like !== 'other')
    return {
      // "Vegan ramen"; and who asks for a schnitzel goes where it is good.
      wanted: [
        ...(kitchenOf(like) && !eaten.length ? [isHouse] : []),
        (place) =>
          isFit(place) &&
          (eaten.length ? cooksFor(place, eaten) : isOrdinary(place) && isMixed(place)),
        (place) => isFit(place) && isKnownFor(place, like),
        isFit,
      ],
      // Plans are made of houses that are good for their town, and it eats in none of the dearest.
      otherwise: like === LOCAL ? [isOfGuide] : [isGood, isWanted],
    };
  // Who has no table yet isn't sent to the dearest one.
  const otherwise = own ? (eaten.length ? [isFit] : [isGood, isWanted]) : [];
  // A bowl of noodles at a counter is no other dinner.
  const isWorth = (place: Restaurant) => isOrdinary(place) && place.price >= (own?.price ?? 1) - 1;
  return {
    wanted: [isOther, isSeat, isFit].map((isRight) => (one) => isWorth(one) && isRight(one)),
    otherwise,
  };
}
