import { townNamed } from '../../guide/towns';
import { plainText } from '../../words/plainText';
import { knownNames } from '../gazetteer';

const word = "\\p{Lu}[\\p{L}'’.]+";
const name = `${word}(?: (?:(?:de|del|la|las|los|of|el) ){0,2}${word}){0,3}`;
const clock = '(?: \\d\\d?[:.h]\\d\\d(?: ?[AP]M)?)?';
const joint = `${clock}(?: ?[-–—→➜>]+ ?| (?:to|nach|vers|a|hacia) )`;
const way = new RegExp(`(?<!\\p{L})(${name})${joint}(?=(${name}))`, 'gu');

const isTown = (said: string) => {
  const plain = plainText(said);
  return knownNames().places.has(plain) || !!townNamed(plain, { countries: [] });
};

/** "Vuelo Monterrey" leads from its end, "Monterrey Terminal" to its beginning. */
function townAt(said: string, side: 'end' | 'beginning'): string | undefined {
  const words = said.split(' ');
  const parts = words.map((_, at) =>
    side === 'end' ? words.slice(at) : words.slice(0, words.length - at),
  );
  return parts.map((part) => part.join(' ')).find(isTown);
}

/** Towns that are too small, or too much like other words, to be known but as the ends of a way: "Monterrey - Perth". */
export function townsOfWays(line: string): string[] {
  const ends = [...line.matchAll(way)].flatMap(([, from, to]) => {
    const towns = [townAt(from, 'end'), townAt(to, 'beginning')];
    return towns.every((town) => town !== undefined) ? towns : [];
  });
  return [...new Set(ends)].filter((town) => !knownNames().places.has(plainText(town)));
}
