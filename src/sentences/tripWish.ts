import type { CommandArgs } from '@/records/voiceCommand';
import { QUESTION_CUE } from './cues';
import { canFollow } from './koreanParticles';
import type { Language } from './language';
import { languagesOf } from './languages';
import { looksNamed } from './looksNamed';
import { LEFT_OUT, NAMED_DATE } from './marks';
import { leaveOut, plainText, type PlainRequest } from './plainRequest';
import { thatPlace } from './readArgs';

const PIECE = new RegExp(`[^${LEFT_OUT}${NAMED_DATE}]+`, 'g');
/** Chinese and Japanese stand without blanks. */
export const WORD = /[ァ-ヺー]+|\p{Script=Han}|[^ '?\u3040-\u30ff\p{Script=Han}ꙫꙭ]+/gu;
const LONGEST_NAME = 7;
const EDGES = /^[^\p{L}\p{N}]+|[^\p{L}\p{N})]+$/gu;

/** Small words that are written together with a place. */
const JAPANESE = /^[のでにをはもと在去到]+|(?:まで|から|って|[のでにをはもとへ的])+$/g;
const KOREAN = /(?:에서|으로|로|에|을|를|까지)$/;

function withoutParticles(said: string): string {
  const particle = KOREAN.exec(said);
  const word = said.slice(0, particle?.index);
  return particle && canFollow(word, particle[0]) ? word : said.replace(JAPANESE, '');
}

/** How a place may be called that stands with its small words, the likeliest first. */
const namesOf = (said: string): string[] => [
  said,
  withoutParticles(said),
  said.replace(/[도은는]$/, ''),
  said.replace(/^و?لل/, 'ال'),
  said.replace(/^و?[لب]ـ*/, ''),
  said.replace(/^.*[にでへ在去到]/, ''),
];

export const isNamed = (said: string, isRegion: (name: string) => boolean): boolean =>
  namesOf(said).some(isRegion);

/** Lists of what is no town, though nobody may know it as a place: "beach", "what", "we loved". */
const OTHERS = [
  ...['hotel', 'flight', 'food', 'cuisine', 'todo', 'thing', 'goods', 'person', 'stay'],
  ...['question', 'show', 'opens', 'common', 'own', 'told', 'mood'],
];

/** Those of them that also stand around a place where a trip is wished for. */
const SMALL = ['common', 'own', 'person', 'question', 'told', 'opens', 'show'];
const GOODS = [...OTHERS.filter((list) => !SMALL.includes(list)), 'fact'];

const isAny = (lists: string[], text: string, { list }: Language): boolean =>
  lists.some((other) => list(other).test(text));

const isOther = (said: string, language: Language): boolean =>
  QUESTION_CUE.test(said) || isAny(OTHERS, plainText(said), language);

/** "Billund", "直島" */
const maybeTown = (said: string): boolean =>
  /^[\p{Lu}\p{Lo}]/u.test(said) && said.length > 1 && said.length < 25 && looksNamed(said);

const piecesOf = ({ text, said }: PlainRequest): string[] =>
  [...text.matchAll(PIECE)]
    .map(({ 0: piece, index }) => said(index, index + piece.length).replace(EDGES, ''))
    .filter((piece) => /\p{L}/u.test(piece.replace(JAPANESE, '')));

/** The place that is left when all that people say around a wish for a trip is taken away. */
function placeLeft(left: PlainRequest, isRegion: (name: string) => boolean): string | undefined {
  const places = piecesOf(left).map((piece) => namesOf(piece).find(isRegion));
  return places.every(Boolean) ? places[0] : undefined;
}

/** A town that nobody knows, where nothing else is left. */
function townLeft(left: PlainRequest, language: Language): string | undefined {
  const [piece, ...others] = piecesOf(left);
  if (!piece || others.length || isOther(piece, language)) return undefined;
  const name = withoutParticles(piece);
  return maybeTown(name) ? name : undefined;
}

/** "I don't want to go to Rome" names a place, and nothing but a place. */
export const placeAlone = (
  heard: PlainRequest,
  language: Language,
  isRegion: (name: string) => boolean,
): string | undefined => placeLeft(language.withoutTripTalk(heard), isRegion);

/** A place that people name among words that nobody can list: "our honeymoon should be in Barcelona". */
export function placeAmong(
  { text, said }: PlainRequest,
  isRegion: (name: string) => boolean,
): string | undefined {
  const words = [...text.matchAll(WORD)];
  for (let length = Math.min(LONGEST_NAME, words.length); length > 0; length -= 1)
    for (let at = 0; at + length <= words.length; at += 1) {
      const last = words[at + length - 1];
      const name = said(words[at].index, last.index + last[0].length);
      const place = name.length > 1 && namesOf(name).find(isRegion);
      if (place) return place;
    }
  return undefined;
}

/** "J'ai une réunion" goes to no island. */
const isThing = (region: string, text: string): boolean =>
  /^\p{Ll}/u.test(region) &&
  new RegExp(`\\b(?:an?|una?|une|eine?n?) ${plainText(region)}`).test(text);

type Heard = PlainRequest & { request: string };

/**
 * "Mejor cenamos a las nueve": whatever comes first is written large, so that its capital tells nothing.
 * "Billund, back on Friday" and "Billund for three days" tell of a town all the same.
 */
const isOnlyFirst = (name: string, { request, text }: Heard, language: Language): boolean =>
  /^\p{Script=Latin}/u.test(name) &&
  /(?:^|[.!?…:])[^\p{L}\p{N}]*$/u.test(request.slice(0, request.indexOf(name))) &&
  !request.includes(`${name},`) &&
  !language.daysIn(text) &&
  !isAny(request.includes(',') ? ['trip', 'season', 'period'] : ['trip', 'season'], text, language);

interface Known {
  isRegion: (name: string) => boolean;
  /** A trip is asked for, and only the place is to be found. */
  isPlan: boolean;
  /** No rule knows better, so that the place may be one that nobody knows. */
  isVague: boolean;
  /** Somebody wants to go to a place: with others along, that is a trip. */
  isWish?: boolean;
}

/** "Rome with the kids" may be a trip, "Rome in May" is likely one, and both together are clear. */
type Sureness = 'possible' | 'likely' | 'clear';

/** How surely a trip is wished for, wherever it goes. */
function surenessOf(text: string, language: Language, { isPlan, isWish }: Known) {
  const says = (...lists: string[]) => isAny(lists, text, language);
  if (says('noTripWish', 'no')) return undefined;
  // "May I look at the plan for Croatia again?"
  if (!isPlan && says('programme') && says('reveal')) return undefined;
  // "On Friday" may be any day of a trip under way.
  const isDated =
    !!language.daysIn(text) ||
    text.includes(NAMED_DATE) ||
    (says('when') && !says('dated')) ||
    says('occasion');
  if (isPlan || says('planOrder'))
    return isDated || says('trip') || !says('dated') ? 'clear' : 'likely';
  const isAsked = (text.includes('?') || says('asking')) && !says('politely');
  if (isAsked || says('nowish', 'past', 'fellThrough')) return undefined;
  const isDetailed = says('who', 'means', 'money', 'tripDetail');
  if (isDated) return isDetailed || says('trip', 'tripGoal') ? 'clear' : 'likely';
  if (isWish && says('who') && !says('sight')) return 'clear';
  return isDetailed || says('when') ? 'possible' : undefined;
}

/** Where a trip goes. The surer it is, the less has to be known of the place. */
function placeWished(
  heard: Heard,
  language: Language,
  sureness: Sureness,
  { isRegion, isVague }: Known,
): string | undefined {
  const left = language.withoutTripTalk(heard);
  // "We need to get away" takes nothing out of a trip.
  if (isAny(['away'], left.text, language)) return undefined;
  // "Rome, my two boys and me", but "Call my boys" goes nowhere.
  const place = placeLeft(leaveOut(left, language.list('people'), LEFT_OUT), isRegion);
  if (place || sureness === 'possible') return place;
  const there = isAny(['question'], heard.text, language) ? undefined : thatPlace(heard, language);
  if (there || !isVague) return there;
  if (sureness === 'likely' && isAny(GOODS, left.text, language)) return undefined;
  const among = placeAmong(left, isRegion);
  if (among || sureness === 'likely') return among;
  // Without capitals, "the queue is long" may leave words that look like a town.
  const isSaid = /\p{Lu}/u.test(heard.request) || language.asks(heard.text);
  return isSaid ? townLeft(left, language) : undefined;
}

/**
 * "Rome for two next weekend", "we'd love to see Kyoto in spring": a place, and what a trip there is to be
 * like.
 */
export function readTripWish(heard: Heard, known: Known): CommandArgs | null {
  const { request, text } = heard;
  for (const language of languagesOf(text)) {
    const sureness = surenessOf(text, language, known);
    const region = sureness && placeWished(heard, language, sureness, known);
    if (!region || isThing(region, text)) continue;
    if (!known.isRegion(region) && isOnlyFirst(region, heard, language)) continue;
    const days = language.daysIn(text);
    return { query: request, region, ...(days && { no_of_days: days }) };
  }
  return null;
}
