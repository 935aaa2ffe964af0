import cityNames from './cityNames.json';
import { allCountryNames } from './emergencies/countries';
import { LETTER } from './marks';
import { plainText } from './plainRequest';
import townNames from './townNames.json';

let regions: Set<string> | undefined;

/** Countries, large cities and many towns in all languages, as plain text. */
function knownRegions(): Set<string> {
  regions ??= new Set(
    plainText(
      [
        ...Object.keys(cityNames),
        ...Object.values(cityNames).flatMap(Object.values),
        ...allCountryNames(),
        ...townNames,
      ]
        .flat()
        .join('|'),
    ).split('|'),
  );
  return regions;
}

const escaped = (name: string) => name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

let pattern: RegExp | undefined;

/** A pattern for all names that the phone knows. Only some scripts have blanks between words. */
export function regionNames(): RegExp {
  if (pattern) return pattern;
  const names = [...knownRegions()]
    .filter((name) => name.length > 1)
    .sort((a, b) => b.length - a.length);
  const isApart = (name: string) => /[a-z\u0620-\u06ff]/.test(name);
  const any = (some: string[]) => some.map(escaped).join('|');
  const apart = any(names.filter(isApart));
  const joined = any(names.filter((name) => !isApart(name)));
  // Arabic writes "and", "in" and "to" together with the name.
  const source = `(?<![${LETTER}])[وبلع]{0,2}(?:${apart})(?![${LETTER}])|${joined}`;
  return (pattern = new RegExp(source, 'g'));
}

/** Without the backend, the phone knows countries, cities and many towns. */
export const isKnownRegion = (name: string): boolean => knownRegions().has(plainText(name));

/** Words that point at something or tell of it, in languages that write no capitals. */
const TOLD = [
  // "那边", "换个", "别的", "没睡好"
  /[的这這再哪个個们們了很换換别別没沒等点點]|那[边邊里裡儿家些]|^(?:对面|隔壁|楼下|旁边|附近)/,
  // "向こう", "は混ん"
  /[\u3041-\u3096]/,
  // "다른", "더", "그 종업원 진짜 불친절하더라"
  /^(?:더 .*|더|다른|저쪽|이쪽|그쪽|여기|저기|거기|아까|제일|가장|[그이저] .*)$|\S+ \S+ \S+/,
  // "آخر جملة"
  /^(?:آخر|أخرى|أول|كل|نفس|غير)(?= |$)/,
];

/** Whether words that no list knows may be the name of a place. */
export const looksNamed = (name: string): boolean =>
  // "Bled", "ブレッド"
  /^\p{Script=Latin}|^[\u30a1-\u30ff]/u.test(name) ||
  (!/^\p{Script=Han}$/u.test(name) && !TOLD.some((words) => words.test(name)));

/** "换个酒店" asks for another hotel, and not for one in 换个, nor "une table à 8 heures" for one in 8 heures. */
export const mayBeNamed = (name: string): boolean =>
  isKnownRegion(name) || (!/^[\p{N}:.]+(?!\S)/u.test(name) && looksNamed(name));
