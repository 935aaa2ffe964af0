import { kilometres } from '../guide/distance';
import type { CityRecord } from '../guide/places.types';
import { namesakeIn, townNamed } from '../guide/towns';
import { has, isKnownWord, numberSource, spanPattern, wordsOf } from '../words/lexicon';
import { anyOf, plainText } from '../words/plainText';
import { cityOfPlaces, isOnlyPart } from './findPlaces';
import { townsSeenIn } from './findTown';
import { knownNames } from './gazetteer';
import { isLeftOut, isReplaced } from './leftOut';
import { nextTown, unknownNames, without } from './nextTown';
import { sortNames, type Mention } from './ordinaryNames';
import { readLength } from './readLength';
import { codeOf, isAround, spotOf } from './spots';
import { placesOfRest } from './stayLengths';
import { wantsCar } from './wantsTrain';
import type { PlanRequest, WishedPlace } from './wish.types';

interface ReadPlaces {
  places: WishedPlace[];
  /** The same in the order of the way, which may come back to one. */
  visits: WishedPlace[];
  /** Where the text names them. */
  named: Mention[];
  /** Named once more, after all of them have one length: "9 days in Rome and Florence, 5 nights in Rome". */
  again?: WishedPlace;
  /** How many are said to get the rest: "4 days in Rome, the rest in Florence and Venice". */
  ofRest?: number;
  /** The way ends where it has begun: "Lisbon, Porto, Lisbon". */
  comesBack: boolean;
  /** Ids of the cities that somebody doesn't want to see: "Italy without Rome". */
  unwanted: number[];
  /** Names beside the places that may be places too, and that we don't know. */
  unknown: string[];
  /** Where the traveller starts from. */
  home?: WishedPlace;
  /** What is said of the way from there to the first place; null where nobody says from where. */
  lead: string | null;
  /** The text without the places. */
  rest: string;
}

/** "이란" is Iran, and the end of many Korean words. */
const isPartOfWord = (plain: string, name: string, index: number) =>
  /^\p{Script=Hangul}/u.test(name) && /\p{Script=Hangul}$/u.test(wordBefore(plain, index));

const either = new RegExp(`^\\s*,?\\s*${wordsOf('either')}\\s*$`, 'u');

/** "Paris or Rome": one trip goes to one of them, and the first name came to mind first. */
const withoutChoice = (plain: string, mentions: Mention[]) =>
  mentions.filter(({ index }, at) => {
    const before = mentions[at - 1];
    return !before || !either.test(plain.slice(before.index + before.name.length, index));
  });

const wordBefore = (plain: string, index: number) => plain.slice(Math.max(0, index - 30), index);
const homeBefore = new RegExp(`${wordsOf('from')}\\s*$`, 'u');
/** But "교토에서 2일" is a stay. */
const homeAfter = new RegExp(
  `^\\s*(?:から|에서(?! ?(?:${spanPattern.source}|${numberSource} ?(?:일|박|밤|주)))|发|發|発|を(?:出発|発))`,
  'u',
);
/** "Abflug in München", "fly back to Munich", "ミュンヘン出発" */
const takeoffBefore = new RegExp(
  `${wordsOf('takeoff')}(?:(?: [^\\s,;]+){0,3} (?:in|en|at|of|في|${wordsOf('from')})|:| a)? $|(?:${wordsOf('goingHome')}|(?<!\\p{L})(?:back|vuelta|vuelvo|volvemos)) ${wordsOf('in')} $`,
  'u',
);
const takeoffAfter = new RegExp(`^ ?(?:を|から|에서)? ?${wordsOf('takeoffAfter')}`, 'u');
/** "We leave from Paris", "从巴黎出发" */
const leavesFrom = new RegExp(
  `${wordsOf('leaving')}(?: [\\p{L}\\d]+){0,3} ${wordsOf('from')}\\s*$`,
  'u',
);
/** "Rome from London"; "de" would also be "of". */
const onlyFrom = new RegExp(`${wordsOf('strictlyFrom')} $`, 'u');
const wayTo = new RegExp(`${wordsOf('towards')} $`, 'u');

/** "We fly home to Chicago on the 20th" is "we fly home on the 20th". */
function withWay(plain: string, { name, index }: Mention) {
  const [way = ''] = wayTo.exec(wordBefore(plain, index)) ?? [];
  return { name: way + name, index: index - way.length };
}

const goesOn = new RegExp(`${wordsOf('in')} ?(?:the |la |le |el )?$`, 'u');

/** Whether a trip only starts in a place: "I leave from Paris for Rome". */
function isHome(plain: string, mentions: Mention[], at: number, near: PlanRequest['near']) {
  const { name, index, place } = mentions[at];
  const before = wordBefore(plain, index);
  const after = plain.slice(index + name.length);
  if (takeoffBefore.test(before) || takeoffAfter.test(after)) return true;
  if (!homeBefore.test(before) && !homeAfter.test(after)) return false;
  if (has(plain, 'flying') || isNear(place, near)) return true;
  const next = mentions[at + 1];
  const isNamedAgain = (one?: WishedPlace) =>
    mentions.slice(at + 2).some((later) => later.place === one);
  // "From Berlin to Prague, 4 days there", but not "from Rome to Florence, 3 days in Rome, 2 in Florence"
  const isGoal = isNamedAgain(next?.place) && !isNamedAgain(place);
  if (next && (isGoal || has(after.slice(next.index - index), 'there'))) return true;
  const isOnWay = !!next && goesOn.test(after.slice(0, next.index - index - name.length));
  // "From Munich to Rome", "from Munich to Rome, 4 days", but "from Munich to Rome in 4 days" sees both
  const isWayThere =
    mentions.length === 2 && /city|town/.test(place.type) && (isOnWay || homeAfter.test(after));
  const isAllThere = () =>
    readLength(plain) === null || /^ ?[,;、،，]/.test(plain.slice(endOf(next)));
  if (isWayThere && next && !wantsCar(plain) && isAllThere()) return true;
  if (isOnWay && (leavesFrom.test(before) || /从$|從$/.test(before))) return true;
  return at > 0 && !isOnWay && (onlyFrom.test(before) || leavesFrom.test(before));
}

const house = new RegExp(`${wordsOf('houseBefore')}[ ']$`, 'u');
const houseAfter = new RegExp(`^ ?${wordsOf('houseAfter')}`, 'u');

/** Tells which names belong to other places: "Luxembourg Gardens" and "Café Santiago" stand elsewhere. */
function partOfName(query: string, plain: string, mentions: Mention[]) {
  const places = [...new Set(mentions.map(({ place }) => place))];
  const cities = places.flatMap((place) => (place.type === 'city' ? place.city : []));
  const inGuide = new Map<string, boolean>();
  return ({ name, index, place }: Mention): boolean => {
    const isOwn = (city: CityRecord) => place.type === 'city' && place.city === city;
    if (!inGuide.has(name)) {
      const isPart = cities.some((city) => !isOwn(city) && isOnlyPart(query, name, city));
      inGuide.set(name, isPart);
    }
    const isBeside = places.some((other) => other !== place);
    const before = wordBefore(plain, index);
    const after = plain.slice(index + name.length, index + name.length + 30);
    return inGuide.get(name)! || (isBeside && (house.test(before) || houseAfter.test(after)));
  };
}

function namesIn(query: string, plain: string) {
  const { pattern, places: known } = knownNames();
  const found = [...plain.matchAll(pattern)]
    .map(({ 0: name, index }) => ({ name, index, place: known.get(name)! }))
    .filter(({ name, index }) => !isPartOfWord(plain, name, index));
  const sorted = sortNames(query, plain, found);
  const parts = sorted.places.filter(partOfName(query, plain, sorted.places));
  const places = sorted.places.filter((each) => !parts.includes(each));
  const words = [...sorted.words, ...parts];
  const spelt = [...plain.matchAll(/[\p{L}'.]+/gu)];
  const mentions = places
    .map((mention, at) => inItsCountry(mention, places[at + 1], plain))
    .map((mention) => inLongerName(mention, plain, spelt))
    .filter(({ index }, at, all) => !all.slice(0, at).some((each) => index < endOf(each)));
  return { mentions, words };
}

const endOf = ({ name, index }: Mention) => index + name.length;

/** So many words does a town's name have beside a known one: "Santiago de Cuba". */
const mostMore = 3;

/** "Aix en Provence" is a town of its own, and "Porto Alegre" no Porto. */
function inLongerName(mention: Mention, plain: string, words: RegExpExecArray[]): Mention {
  if (!/^\p{Script=Latin}/u.test(mention.name)) return mention;
  const first = words.findIndex(({ index }) => index === mention.index);
  const last = words.findIndex((word) => word.index + word[0].length === endOf(mention));
  if (first < 0 || last < 0) return mention;
  const countries = [codeOf(mention.place) ?? []].flat();
  for (let count = mostMore; count > 0; count -= 1) {
    for (const [from, to, outer] of [
      [first - count, last, first - count],
      [first, last + count, last + count],
    ] as const) {
      const [start, end, word] = [words[from], words[to], words[outer]];
      // Beside a known name, an ordinary word is no part of another.
      if (!start || !end || isKnownWord(word[0])) continue;
      const name = plain.slice(start.index, end.index + end[0].length);
      const town = townNamed(name, { countries });
      if (town) return { name, index: start.index, place: { type: 'town', town } };
    }
  }
  return mention;
}

const lyingIn = new RegExp(`^ ?[,(]? ?(?:${wordsOf('in')} )?(?:the |la |le |el )?$`, 'u');

/** "Granada, Nicaragua" is not the one in Spain. */
function inItsCountry(mention: Mention, next: Mention | undefined, plain: string): Mention {
  const code = codeOf(mention.place);
  if (!code || next?.place.type !== 'country' || next.place.code === code) return mention;
  if (!lyingIn.test(plain.slice(mention.index + mention.name.length, next.index))) return mention;
  const town = namesakeIn(mention.name, next.place.code);
  return town ? { ...mention, place: { type: 'town', town } } : mention;
}

/** The cities and towns that a text names, without the one that a flight leaves from. */
export function townsNamedIn(text: string) {
  const plain = plainText(text);
  const { mentions } = namesIn(text, plain);
  return mentions.flatMap(({ place, index }) => {
    const isLeft = has(plain, 'flying') && homeBefore.test(wordBefore(plain, index));
    return !isLeft && (place.type === 'city' || place.type === 'town') ? [place] : [];
  });
}

/** "La Plata" begins with no "L.A." */
const isArticle = (query: string, name: string) =>
  name === 'la' && /(?<!\p{L})La \p{Lu}/u.test(query);

function mentionsIn(query: string, plain: string, near: PlanRequest['near']): Mention[] {
  const { mentions, words } = namesIn(query, plain);
  // "Colosseum, Trevi and the Vatican" is Rome.
  const isNamed = mentions.some(({ place }) => place.type === 'city');
  const likely = isNamed ? null : cityOfPlaces(query, undefined, mentions.length === 0 ? 2 : 1);
  // And so is "Luxembourg Gardens" Paris.
  const city = mentions.every(({ name }) => likely && isOnlyPart(query, name, likely)) && likely;
  if (city) return [{ name: '', index: 0, place: { type: 'city', city } }];
  const others = words.filter(({ name }) => !isArticle(query, name));
  const seen = isNamed ? townsSeenIn(without(plain, mentions)) : [];
  const around = mentions.map(({ place }) => place);
  let known = [...mentions, ...seen.filter(({ place }) => isAround(place, around))].sort(
    (one, other) => one.index - other.index,
  );
  while (known.length < mostTowns) {
    const more = nextTown(query, plain, known, others, near);
    if (!more) break;
    known = [...known, ...againIn(plain, more)].sort((one, other) => one.index - other.index);
  }
  return known;
}

/** "Lisbon and Sintra, 5 days, 2 nights in Sintra" */
const againIn = (plain: string, first: Mention): Mention[] =>
  first.name
    ? [...plain.matchAll(new RegExp(anyOf([first.name]), 'gu'))].map(({ index }) => ({
        ...first,
        index,
      }))
    : [first];

const onlyBack = new RegExp(
  `^(?:[ ,;、，→>-]|然后|再|回|다시|again|finally|${wordsOf('then')}|${wordsOf('plus')}|${wordsOf('back')}|${wordsOf('goingHome')}|${wordsOf('towards')}|${wordsOf('in')})*$`,
  'u',
);

/** Whether the last of these only names the first again, as the end of a way. */
function isRound(plain: string, mentions: Mention[]): boolean {
  const [before, last] = mentions.slice(-2);
  if (mentions.length < 3 || last.place !== mentions[0].place || before.place === last.place)
    return false;
  return onlyBack.test(plain.slice(before.index + before.name.length, last.index));
}

const mostTowns = 8;

const nextPart = new RegExp(`[,.;:、。،\\n]|${wordsOf('then')}|${wordsOf('plus')}`, 'u');

/** "From London to Rome by train", before what follows on Florence. */
function leadTo(plain: string, goal: Mention | undefined, next: Mention | undefined): string {
  if (!goal) return plain;
  const after = plain.slice(endOf(goal), next?.index).split(nextPart)[0];
  return `${plain.slice(0, endOf(goal))}${after}`;
}

/** The places that a request names, in its order, without the one that the traveller starts from. */
export function readPlaces(query: string, plain: string, near: PlanRequest['near']): ReadPlaces {
  const mentions = mentionsIn(query, plain, near);
  const homes = mentions.filter((_, at) => isHome(plain, mentions, at, near));
  const [start] = mentions;
  // "From Berlin to Rome and back to Berlin", but "Rome, Florence and back to Rome" sees Rome.
  const isFrom = !!start && homeBefore.test(wordBefore(plain, start.index));
  const isTour = !isFrom && isRound(plain, mentions) && homes[0] === mentions.at(-1);
  const home = isTour ? undefined : homes[0];
  const stands =
    (how: typeof isLeftOut) =>
    ({ name, index }: Mention) =>
      how(plain.slice(0, index), plain.slice(index + name.length));
  // "4 days in Seville. Replace Seville with Madrid."
  const replaced = mentions.filter(stands(isReplaced)).map(({ place }) => place);
  const unwanted = mentions.filter(
    (each) => replaced.includes(each.place) || stands(isLeftOut)(each),
  );
  const gone = [
    ...(home ? homes.filter(({ place }) => place === home.place) : []),
    ...(isFrom && home?.place === start.place ? [start] : []),
    ...unwanted,
  ];
  const goals = mentions.filter((each) => !gone.includes(each));
  const isLeft = goals.length > 0;
  const seen = withoutChoice(plain, mentions).filter((each) => !isLeft || !gone.includes(each));
  const places = seen.map((each) => each.place);
  const distinct = places.filter((place, at) => places.indexOf(place) === at);
  // "Florence in Italy" means the city; the country only says where it lies.
  const precise = distinct.filter((place) => !holdsAnother(place, distinct));
  const named = seen.filter(({ place }) => precise.includes(place));
  const [one, other, again, ...more] = named;
  const isPart = !!again && !more.length && precise.length === 2 && one.place !== other.place;
  const isWhole = isPart && readLength(plain.slice(endOf(one), other.index)) === null;
  return {
    places: precise,
    again: isWhole ? again.place : undefined,
    ofRest: placesOfRest(plain, named) || undefined,
    comesBack: isRound(plain, goals),
    // "3 days in Porto. Porto, 3 days: …" says the same twice.
    visits: places
      .filter((place) => precise.includes(place))
      .filter((place, at, all) => place !== all[at - 1]),
    named: named.filter(({ name }) => name),
    home: home?.place,
    lead: home ? leadTo(plain, goals[0], goals[1]) : null,
    unwanted: unwanted.flatMap(({ place }) => (place.type === 'city' ? [place.city.id] : [])),
    unknown: unknownNames(query, plain, mentions),
    // "5월 로마 3일" are three days in May, and not the third.
    rest: without(
      plain,
      mentions.map((each) => (isLeft && each.place === home?.place ? withWay(plain, each) : each)),
    )
      .replace(/(?<=[月월]|から|부터) {2,}(?=\d)/g, ', ')
      .replace(/\s+/g, ' ')
      .trim(),
  };
}

const isNear = (place: WishedPlace, near: PlanRequest['near']) => {
  const spot = spotOf(place);
  return !!spot && !!near && kilometres(spot, { lat: near.latitude, lng: near.longitude }) < 80;
};

function holdsAnother(place: WishedPlace, all: WishedPlace[]): boolean {
  return all.some((other) => {
    if (other.type !== 'city' && other.type !== 'town') return false;
    const code = other.type === 'city' ? other.city.country_code : other.town.country_code;
    if (place.type === 'country') return place.code === code;
    if (place.type !== 'region') return false;
    return other.type === 'city'
      ? place.cities.includes(other.city)
      : place.towns.some(({ id }) => id === other.town.id);
  });
}
