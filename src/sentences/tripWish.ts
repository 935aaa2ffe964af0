import type { CommandArgs } from '@/records/voiceCommand';
import cityNames from './cityNames.json';
import { QUESTION_CUE } from './cues';
import { allCountryNames } from './emergencies/countries';
import { canFollow } from './koreanParticles';
import type { Language } from './language';
import { languagesOf } from './languages';
import { LEFT_OUT, NAMED_DATE } from './marks';
import { plainText, type PlainRequest } from './plainRequest';

const PIECE = new RegExp(`[^${LEFT_OUT}${NAMED_DATE}]+`, 'g');
const EDGES = /^[^\p{L}\p{N}]+|[^\p{L}\p{N})]+$/gu;

/** Small words that are written together with a place. */
const JAPANESE = /^[のでにをはもと在去到]+|(?:まで|から|って|[のでにをはもとへ的])+$/g;
const KOREAN = /(?:에서|으로|로|에|을|를|까지)$/;

let regions: Set<string> | undefined;

/** Without the backend, the phone knows countries and large cities. */
export function isKnownRegion(name: string): boolean {
  regions ??= new Set(
    plainText(
      [
        ...Object.keys(cityNames),
        ...Object.values(cityNames).flatMap(Object.values),
        ...allCountryNames(),
      ]
        .flat()
        .join('|'),
    ).split('|'),
  );
  return regions.has(plainText(name));
}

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

/** What there is in a town, and is none. */
const KINDS = [
  ...['hotel', 'flight', 'food', 'cuisine', 'todo', 'thing', 'goods', 'person', 'stay'],
  ...['question', 'show', 'opens', 'common', 'own', 'told'],
];

const isOther = (said: string, { list }: Language): boolean =>
  QUESTION_CUE.test(said) || KINDS.some((kind) => list(kind).test(plainText(said)));

/** Whether words that nobody knows may be a town: "Billund", "直島". */
const maybeTown = (said: string): boolean =>
  /^[\p{Lu}\p{Lo}]/u.test(said) && said.length > 1 && said.length < 25;

function placeIn(
  heard: PlainRequest,
  language: Language,
  isRegion: (name: string) => boolean,
  mayBeStrange: boolean,
): string | undefined {
  const { text, said } = language.withoutTripTalk(heard);
  const pieces = [...text.matchAll(PIECE)]
    .map(({ 0: piece, index }) => said(index, index + piece.length).replace(EDGES, ''))
    .filter((piece) => piece.replace(JAPANESE, ''));
  const places = pieces.map((piece) => namesOf(piece).find(isRegion));
  if (places.every(Boolean)) return places[0];
  const strange = pieces.filter((_, at) => !places[at]);
  if (!mayBeStrange || strange.some((piece) => isOther(piece, language))) return undefined;
  const known = places.find(Boolean);
  if (known || strange.length > 1) return known;
  return maybeTown(strange[0]!) ? withoutParticles(strange[0]!) : undefined;
}

/**
 * "Rome for two next weekend", "we'd love to see Kyoto in spring": nothing but a place, and what the trip
 * there is to be like.
 */
export function readTripWish(
  heard: PlainRequest & { request: string },
  isRegion: (name: string) => boolean,
  isVague: boolean,
): CommandArgs | null {
  for (const language of languagesOf(heard.text)) {
    const says = (list: string) => language.list(list).test(heard.text);
    const isOrder = says('planOrder');
    const isAsked = (heard.text.includes('?') || says('asking')) && !says('politely');
    if (says('noTripWish') || says('away') || says('no')) continue;
    if (!isOrder && (says('today') || isAsked)) continue;
    const days = language.daysIn(heard.text);
    const isDated = !!days || heard.text.includes(NAMED_DATE) || (says('when') && !says('dated'));
    const isTold = ['who', 'means', 'money', 'trip', 'tripDetail'].some(says);
    if (!isOrder && !isDated && !isTold && !says('when')) continue;
    const isClear = isOrder
      ? isDated || says('trip') || !says('dated')
      : isDated && (isTold || says('tripGoal'));
    const region = placeIn(heard, language, isRegion, isVague && isClear);
    if (region) return { query: heard.request, region, ...(days && { no_of_days: days }) };
  }
  return null;
}
