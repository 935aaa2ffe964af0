import { isKnownRegion, knownRegions } from '../looksNamed';
import { languagesOf } from '../languages';
import { numberOf, soundsOf } from '../learned/soundsOf';
import { LEFT_OUT, LETTER } from '../marks';
import { leaveOut, plainRequest, plainText, type PlainRequest } from '../plainRequest';
import type { Language } from '../language';
import { markDates } from '../spokenDates';
import { placeAlone } from '../tripWish';
import { hear } from '../understand';

type IsRegion = (name: string) => boolean;

const escaped = (name: string) => name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

let regions: RegExp | undefined;

/** A pattern for all names that the phone knows. Only some scripts have blanks between words. */
function regionNames(): RegExp {
  if (regions) return regions;
  const names = [...knownRegions()]
    .filter((name) => name.length > 1)
    .sort((a, b) => b.length - a.length);
  const isApart = (name: string) => /[a-z\u0620-\u06ff]/.test(name);
  const any = (some: string[]) => some.map(escaped).join('|');
  const apart = any(names.filter(isApart));
  const joined = any(names.filter((name) => !isApart(name)));
  return (regions = new RegExp(`(?<![${LETTER}])(?:${apart})(?![${LETTER}])|${joined}`, 'g'));
}

/** What is said of a place and a time, whichever they are: "our train to ꙫ is on ꙭ at 9". */
function withoutNames(request: string, region: string): string {
  const { text } = plainRequest(markDates(request));
  const place = plainText(region);
  return (place ? text.replaceAll(place, LEFT_OUT) : text).replace(regionNames(), LEFT_OUT);
}

/** Whether nothing is said beside a place but when, how long and with whom: "Vienna, 12 to 15 May". */
const isAlone = (heard: PlainRequest, language: Language, isRegion: IsRegion): boolean => {
  if (language.list('past').test(heard.text)) return false;
  const place = placeAlone(
    leaveOut(heard, language.list('occasion'), LEFT_OUT),
    language,
    isRegion,
  );
  return !!place && isRegion(place);
};

/** Each stands for as much as a few words. */
const SIGNS = ['1', '2', '3'];

/** What is known of the words beside the place, whichever they are. */
function signsOf(heard: PlainRequest, isRegion: IsRegion): number[] {
  return languagesOf(heard.text).flatMap((language) => {
    const said = ['planOrder', 'past'].filter((name) => language.list(name).test(heard.text));
    const signs = isAlone(heard, language, isRegion) ? [...said, 'alone'] : said;
    return signs.flatMap((sign) => SIGNS.map((number) => numberOf(`${LEFT_OUT}${sign} ${number}`)));
  });
}

/** What is heard of a request that names a place. Null where none is known. */
export function soundsOfWish(
  request: string,
  region = '',
  isRegion: IsRegion = isKnownRegion,
): number[] | null {
  const left = withoutNames(request, region);
  const isNamed = (name: string) => isRegion(name) || plainText(name) === plainText(region);
  return left.includes(LEFT_OUT) ? [...soundsOf(left), ...signsOf(hear(request), isNamed)] : null;
}

const FEW_WORDS = /^(?!.*\p{Script=Han}{4}) *\S{1,12}(?: +\S{1,12}){0,3} *$/u;

/** "Easter in Seville" is too short to sound like anything. */
export function isPlaceAlone(request: string, region: string): boolean {
  const heard = hear(request);
  const isNamed = (name: string) => plainText(name) === plainText(region);
  return (
    FEW_WORDS.test(withoutNames(request, region)) &&
    languagesOf(heard.text).some((language) => isAlone(heard, language, isNamed))
  );
}
