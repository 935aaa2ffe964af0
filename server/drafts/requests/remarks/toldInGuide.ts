import type { AnyPlace } from '../../../planner/guide/places.types';
import { allCities, cityOf } from '../../../planner/guide/places';
import { guidePlaces } from '../../../planner/reading/findPlaces';
import { plainText } from '../../../planner/words/plainText';
import { isAbout } from '../../orders/questionTopics';
import { says, type Token } from '../../orders/token';
import { answerQuestion } from '../../../talk/answerQuestion';
import { cityOfDay } from '../../plan';
import { isThing, placesAsked, valueOf, type Question } from './asked';

const texts = ['summary', 'tips', 'history', 'photo_spots', 'food'];
/** All that the guide says of a place, sentence by sentence. */
export const sentencesOf = (place: AnyPlace['place']): string[] =>
  texts
    .flatMap((key) => (place as unknown as Record<string, string | undefined>)[key] ?? [])
    .flatMap((text) => text.split(/(?<=[.!?]) /));

export const wordsIn = (text: string): string[] =>
  (plainText(text).match(/\p{L}{3,}/gu) ?? []).map((word) =>
    word.replace(/(?<=\p{L}{3})(?:ings?|ful|ed|es|s)$/u, ''),
  );

/** "Book" and "bookshop" aren't far from each other; "port" and "portrait" are. */
export const isAlike = (one: string, other: string) => {
  const [short, long] = one.length < other.length ? [one, other] : [other, one];
  return (
    short === long || (short.length > 3 && long.startsWith(short) && long.length < short.length + 4)
  );
};

const isSought = (token: Token) => isThing(token) || /^(?:kinds?|dish)$/.test(token.is);

/** A word that so few places of a town have in common says what the question is about. */
const RARE = 0.12;

/** "Does the Pantheon still have the hole in the roof?": the sentence of the guide that speaks of that. */
export function quoteOf(question: Question): string | null {
  const { tokens, words } = question;
  if (words.language !== 'en') return null;
  const named = placesAsked({ ...question, tokens: tokens.filter(({ is }) => is === 'place') });
  const [one, ...more] = named;
  const place = one?.known?.place;
  const city = place && cityOf(place.id);
  if (!city || more.length) return null;
  const things = [...new Set(tokens.filter(isSought).flatMap(({ said }) => wordsIn(said)))];
  const all = guidePlaces(city).map(({ place }) => wordsIn(sentencesOf(place).join(' ')));
  const own = wordsIn(one!.name);
  const worth = new Map(
    things.flatMap((thing) => {
      const share =
        all.filter((one) => one.some((word) => isAlike(word, thing))).length / all.length;
      const isOwn = own.some((word) => isAlike(word, thing));
      return share > 0 && share <= RARE && !isOwn ? [[thing, -Math.log(share)] as const] : [];
    }),
  );
  const [best] = sentencesOf(place)
    .map((sentence) => {
      const said = wordsIn(sentence);
      const found = [...worth].filter(([thing]) => said.some((word) => isAlike(word, thing)));
      return { sentence, worth: found.reduce((sum, [, one]) => sum + one, 0) };
    })
    .sort((one, other) => other.worth - one.worth);
  return best?.worth ? best.sentence : null;
}

const hour =
  /\b\d{1,2}(?::\d\d| ?[ap]m)\b|\bat (?:noon|one|two|three|four|five|six|seven|eight|nine|ten|eleven|twelve)\b|\bhourly\b|\bon the hour\b/;

/** "What time is the changing of the guard?", "do we see it?": the guide may know the hour. */
export function hourTold(question: Question): string | null {
  const token = question.tokens.find(({ is }) => is === 'place');
  const [one] = token ? placesAsked({ ...question, tokens: [token] }) : [];
  if (!one?.known || question.is('length') || question.words.language !== 'en') return null;
  const own = wordsIn(one.name);
  const said = question.tokens.filter(
    (one) => one === token || (question.is('when') && isThing(one)),
  );
  const things = said.flatMap((one) => wordsIn(one.said)).filter((word) => !own.includes(word));
  const isTold = (sentence: string) =>
    hour.test(sentence) && wordsIn(sentence).some((word) => things.some((it) => isAlike(it, word)));
  return sentencesOf(one.known.place).find(isTold) ?? null;
}

/** "Where's the best place for a photo of the Eiffel Tower?" */
export function photoSpot(question: Question): string | null {
  const tokens = question.tokens.filter(({ is }) => is === 'place');
  const [one] = placesAsked({ ...question, tokens });
  const place = one?.known?.place;
  return place && 'photo_spots' in place && question.words.language === 'en'
    ? (place.photo_spots ?? null)
    : null;
}

const beside = /\b(?:at|in|on|for|to|of|from|inside|near)(?: (?:the|that|this|our))?$/;

/** "What's the rule on phones in the Abbey?" asks for a rule, and not what the Abbey is like. */
function isOfPart({ text, tokens }: Question): boolean {
  const at = tokens.findIndex(({ is }) => is === 'place');
  const [before = ''] = plainText(text).split(tokens[at]?.said ?? '');
  return tokens.slice(0, at).some(isThing) && beside.test(before.trim());
}

/** "What's the Louvre like?", "any tips for it?" The guide describes its places in English. */
export function describe(question: Question): string | null {
  // "What should I wear in the churches?" is about none of them, and "what's the castle like?" is.
  const tokens = question.tokens.filter(
    (one) => one.is === 'place' || (one.is === 'kind' && one.isThe),
  );
  const [only, ...others] = placesAsked({ ...question, tokens });
  const { tips } = ((!others.length && only?.known?.place) || {}) as { tips?: string };
  if (tips && question.is('hints')) return tips;
  if (!question.is('about') || isOfPart(question)) return null;
  const known = placesAsked({ ...question, tokens }).flatMap(({ name, known: one }) =>
    one && 'summary' in one.place ? { name, summary: one.place.summary } : [],
  );
  const [one, ...more] = known;
  if (!one || !more.length) return one?.summary ?? null;
  return known.map(({ name, summary }) => `${name}: ${summary}`).join('\n');
}

/** "What's Lisbon known for?", and not "what's the name of the station in Lisbon?" */
export const isAboutTown = ({ tokens, is }: Question): boolean =>
  is('about') &&
  !says(tokens, 'drop', 'add', 'put') &&
  tokens.filter(isThing).every(({ said }) => isAbout(said, 'about', 'en'));

/** Of a town or a country: what money one pays with, and whether the water is good. */
export function fromGuide(question: Question): string | null {
  const { text, plan, words, today } = question;
  const [at = 0] = valueOf<number[]>(question.tokens, 'days') ?? [];
  // "Can we take photos in the Louvre?" doesn't ask when it opens.
  if (placesAsked(question).length) return null;
  const now = Date.parse(`${today}T12:00:00Z`);
  const answer = answerQuestion(text, { words, now, city: cityOfDay(plan.days[at]!) });
  const own = isAboutTown(question) ? plan.days.map((day) => cityOfDay(day)?.summary) : [];
  const isBeside = isSummary(answer) && !own.includes(answer);
  // "Is there help with the cases on the train?" doesn't ask what the app can do.
  const isOther = answer === words.say('answer_abilities', {}) && question.tokens.some(isThing);
  return isBeside || isOther || answer === words.say('answer_unknown', {}) ? null : answer;
}

const isSummary = (text: string): boolean =>
  allCities().some(
    (city) =>
      city.summary === text || guidePlaces(city).some(({ place }) => place.summary === text),
  );
