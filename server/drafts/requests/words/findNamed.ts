import { lately } from '../../../../src/sentences/lately';
import { matchRequest } from '../../../../src/sentences/matchRequest';
import { nameMatcher } from '../../../../src/sentences/nameMatcher';
import { MIN_MATCH_SCORE } from '../../../../src/sentences/pickBest';
import { stripFiller } from '../../../../src/sentences/stripFiller';
import { findPlaces } from '../../../planner/reading/findPlaces';
import { readDates } from '../../../planner/reading/readDates';
import { townsNamedIn } from '../../../planner/reading/readPlaces';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { capitalsOf } from '../../../planner/reading/capitals';
import { isKnownWord } from '../../../planner/words/lexicon';
import { plainText } from '../../../planner/words/plainText';
import { otherNamesOf } from '../../../planner/words/sightNames';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { asks, isChangeWord, patternsOf } from './changeWords';
import { namesEastern } from './easternNames';
import { clocksSaid } from './hourAsked';
import { likelyPlace } from './likelyPlace';
import { callWords, kindWordsOf } from './sightsMeant';
import { cityOfDay, isInPlan, visitsOf, type Standing, type Task } from '../plan';
import { namesAny } from './namesAny';
import { dayNamed } from './daysNamed';
import { partsOf } from './readRequests';
import { stopNumbered, stopOfKind } from './stopNumbered';

const shortestName = 3;

/** "The castle" in "In Lisbon, skip the castle": no town is meant, since the trip is known. */
export const stopCalled = lately((text: string): string | null => {
  const { region, about } = matchRequest(text, { isRegion: () => false }).args;
  return about === 'stop' && region ? String(region) : null;
});

const articles = "(?:the|das|den|die|der|dem|zum|le|la|du|au|el|del|al|l')";

/** "The boat" in "move the boat to tomorrow" */
function kindToMove({ plain, plan }: Task): string | null {
  const kind = patternsOf(...callWords);
  if (namesAny(plain) || asks(plain, 'more', 'other', 'remove', 'replace', 'swap')) return null;
  if (asks(plain, 'move', 'later') && !asks(plain, 'add'))
    return new RegExp(kind, 'u').exec(plain)?.[0] ?? null;
  const isElsewhen = clocksSaid(plain).length > 0 || dayNamed(plain, plan.days.length) !== null;
  const isLatin = /^\p{Script=Latin}/u.test(plain);
  if (!isLatin && asks(plain, 'add')) return null;
  // "The castle on Tuesday", and not "a castle"
  const article = isLatin ? `(?<!\\p{L})${articles} ?` : '';
  const named = new RegExp(`${article}(${kind})`, 'u').exec(plain);
  return isElsewhen ? (named?.[1] ?? null) : null;
}

/** "Drop Florence" is about the town, and not about its cathedral. */
const isOwnTown = (region: string, { days }: Task['plan']) =>
  !asks(plainText(region), ...callWords) &&
  townsNamedIn(region).some(
    (place) =>
      place.type === 'city' &&
      days.some(({ record }) => record.trip_region?.split(', ')[0] === place.city.city),
  );

/** "We're not doing the castle": the only stop that is called so or is one, of today or of the trip. */
function onlyCalled(task: Task, standing: Standing[]): Standing[] {
  const { text, plain, plan, telling, today: now } = task;
  // "Skip the opera on Friday"
  const dayless = readDates(plainText(text), now).rest.replace(/ (?:on|am|el|le)? *$/, '');
  const region = stopCalled(text) ?? stopCalled(dayless) ?? kindToMove(task);
  if (!region || isOwnTown(region, plan)) return [];
  const fits = nameMatcher(region);
  // "Buckingham Palace" isn't the palace of the trip.
  const called = { text: `the ${region}`, plain: plainText(region) };
  const kinds =
    namesStranger(called) || namesEastern(plain)
      ? []
      : callWords.filter((word) => asks(plain, word));
  const found = standing.filter(({ stop }) => {
    const name = stop.name ?? '';
    const sight = knownPlace(stop);
    return (
      (sight?.type === 'sight' && kinds.some((word) => kindWordsOf(sight.place).includes(word))) ||
      [name, ...otherNamesOf(name)].some((each) => fits(each) >= MIN_MATCH_SCORE)
    );
  });
  const today = found.filter(({ at }) => plan.days[at]!.record.date === telling.now?.date);
  return [today, found].find(({ length }) => length === 1) ?? [];
}

/** The places of the guide that a request names, and stops of the trip by whatever name they have. */
export function placesNamed(task: Task) {
  const { text, plain, plan, today } = task;
  const cities = [...new Set(plan.days.map(cityOfDay))].filter((city) => city !== null);
  const exact = cities.flatMap((city) => findPlaces(text, city).found);
  const likely = exact.length
    ? null
    : likelyPlace(readDates(plainText(text), today).rest, cities, (id) => isInPlan(plan, id));
  const guide = likely ? [likely] : exact;
  const standing = [
    ...(plan.begun ?? []),
    ...plan.days.flatMap((day, at) => visitsOf(day).map((stop) => ({ stop, at }))),
  ];
  const isNamed = ({ stop }: Standing) => {
    const name = plainText(stop.name ?? '');
    const isKnown = guide.some(({ place }) => `d:${place.id}` === stop.stop_key);
    return isKnown || (name.length >= shortestName && plain.includes(name));
  };
  const placeInText = ({ stop }: Standing) => plain.indexOf(plainText(stop.name ?? ''));
  const named = standing.filter(isNamed).sort((a, b) => placeInText(a) - placeInText(b));
  const isByName = named.length > 0 || guide.length > 0;
  const ofKind = isByName ? null : stopOfKind(task);
  if (ofKind) return { inPlan: [ofKind], others: [] };
  const called = isByName ? named : onlyCalled(task, standing);
  const inPlan = isByName || called.length ? called : stopNumbered(task);
  const isStanding = ({ place }: FoundPlace) =>
    inPlan.some(({ stop }) => stop.stop_key === `d:${place.id}`);
  return { inPlan, others: guide.filter((found) => !isStanding(found)) };
}

export const thisOne = /(?<!\p{L})(?:the|les?|la|l'|el|los|las|das|den|die|der) ?(?=\p{L})/u;

/** "Add the chocolate museum" is about this one, and not about any museum. */
export function namesThisOne({ plain }: Task): boolean {
  const from = thisOne.exec(plain);
  const words = from ? stripFiller(plain.slice(from.index)).split(' ') : [];
  const isStrange = (word: string) =>
    word.length > 2 && !/\d/.test(word) && !isKnownWord(word) && !isChangeWord(word);
  return asks(plain, 'add') && words.some(isStrange);
}

/** "Add the Zorblat Museum": two words with capitals, of which one means nothing to us. */
export function namesUnknown({ text }: Task): boolean {
  const rest = text.replace(/^\P{L}*\p{L}+/u, '');
  const names =
    rest.match(/\p{Lu}[\p{L}'’-]+(?: (?:of|de|du|des|la|le) | )\p{Lu}[\p{L}'’-]+/gu) ?? [];
  return names.some((name) =>
    plainText(name)
      .split(' ')
      .some((word) => !isKnownWord(word) && !isChangeWord(word)),
  );
}

/** "El Retiro mejor por la mañana": what is only a word of a name asks for nothing. */
export function besidesNames(plain: string, named: Standing[]): string {
  const names = named.flatMap(({ stop }) => plainText(stop.name ?? '').split(' '));
  return plain
    .split(' ')
    .filter((word) => !names.includes(word))
    .join(' ');
}

/** A single strange name, or a thing to add, where nothing else in the request is understood. */
export function namesStranger({ text, plain }: Pick<Task, 'text' | 'plain'>): boolean {
  const isCapital = capitalsOf(text.replace(/^\P{L}*\p{L}+/u, ''));
  const words = plain.match(/\p{L}{3,}/gu) ?? [];
  const isName = asks(plain, 'add', 'replace') ? () => true : isCapital;
  return words.some((word) => isName(word) && !isKnownWord(word) && !isChangeWord(word));
}

/** "The Zorblat" in "replace the tower with the Zorblat". */
export function namesAnother(task: Task, { stop, at }: Standing): boolean {
  const city = cityOfDay(task.plan.days[at]!);
  const rest = city ? findPlaces(task.text, city).rest : task.plain;
  const plain = rest.replace(plainText(stop.name ?? ''), ' ');
  return namesStranger({ ...task, text: plain, plain });
}

/** "The Foobar" in "remove the tower and the Foobar": names in a request of which nothing came. */
export function partsMissed(task: Task): string[] {
  const parts = partsOf(task.text);
  if (parts.length < 2) return [];
  return parts.filter((text, at) => {
    // Only the first word of a sentence has a capital for no reason.
    const isCapital = capitalsOf(at > 0 || task.goesOn ? text : text.replace(/^\P{L}*\p{L}+/u, ''));
    const words = readDates(plainText(text), task.today).rest.match(/\p{L}{3,}/gu) ?? [];
    const isStrange = words.some(
      (word) => isCapital(word) && !isKnownWord(word) && !isChangeWord(word),
    );
    // "In Lisbon, skip the castle"
    if (!isStrange || townsNamedIn(text).length) return false;
    const { inPlan, others } = placesNamed({ ...task, text, plain: plainText(text) });
    return !inPlan.length && !others.length;
  });
}
