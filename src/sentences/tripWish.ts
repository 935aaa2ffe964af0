import type { CommandArgs } from '@/records/voiceCommand';
import cityNames from './cityNames.json';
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
const KOREAN = /(?:에서|으로|로|에|을|를|도|은|는|까지)$/;

let regions: Set<string> | undefined;

/** Without the backend, the phone knows countries and large cities. */
function isKnownRegion(name: string): boolean {
  regions ??= new Set(
    [
      ...Object.entries(cityNames).flatMap(([city, names]) => [city, ...Object.values(names).flat()]),
      ...allCountryNames(),
    ].map(plainText),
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
  said.replace(/^و?لل/, 'ال'),
  said.replace(/^و?[لب]/, ''),
];

/** What there is in a town, and is none. */
const KINDS = [
  ...['hotel', 'flight', 'food', 'cuisine', 'todo', 'thing', 'goods', 'person', 'stay'],
  ...['question', 'show', 'opens', 'common', 'own'],
];

/** Whether words that nobody knows may be a town: "Billund", "直島". */
function maybeTown(said: string, { list }: Language): boolean {
  const text = plainText(said);
  const isName = /^[\p{Lu}\p{Lo}]/u.test(said) && said.length > 1 && said.length < 25;
  return isName && !KINDS.some((kind) => list(kind).test(text));
}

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
  const [strange = '', more] = pieces;
  return mayBeStrange && !more && maybeTown(strange, language)
    ? withoutParticles(strange)
    : undefined;
}

/**
 * "Rome for two next weekend", "we'd love to see Kyoto in spring": nothing but a place, and what the trip
 * there is to be like.
 */
export function readTripWish(
  heard: PlainRequest & { request: string },
  isRegion = isKnownRegion,
  isVague = false,
): CommandArgs | null {
  for (const language of languagesOf(heard.text)) {
    const says = (list: string) => language.list(list).test(heard.text);
    const isOrder = says('planOrder');
    const isAsked = (heard.text.includes('?') || says('asking')) && !says('politely');
    if (says('tripShown')) continue;
    if (!isOrder && (says('today') || isAsked)) continue;
    const days = language.daysIn(heard.text);
    const isClear = isOrder ||
      ((!!days || heard.text.includes(NAMED_DATE) || (says('when') && !says('dated'))) &&
        ['who', 'means', 'money', 'trip', 'tripGoal'].some(says));
    const region = placeIn(heard, language, isRegion, isVague && isClear);
    if (region) return { query: heard.request, region, ...(days && { no_of_days: days }) };
  }
  return null;
}
