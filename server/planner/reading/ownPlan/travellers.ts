import { has } from '../../words/lexicon';
import { anyOf, plainText } from '../../words/plainText';
import { most } from '../countPeople';
import { houseIn } from './readBookings';
import words from './flightWords.json';
import { isAside, isOfBooking } from './paperwork';
import { afterPlain } from './rawText';

const anyWord = (list: string) => anyOf(list.split('|'));
const ofTravellers = anyWord(words.ofTravellers);
const label = new RegExp(
  `^\\P{L}*(?:${ofTravellers}[ /]+(?:(?:of|des|der|de|del|los|the) ){0,2})?${anyWord(words.travellers)}(?! house)(?: ?(?:\\d+(?!\\p{L})|${ofTravellers}|\\([^)]*\\)))*(?: ?[:：]| - |(?= )|$)`,
  'u',
);
const heading = new RegExp(anyWord(words.headings), 'u');
const title = anyWord(words.titles);
const titles = new RegExp(`${title}\\.?`, 'gu');
const titled = new RegExp(`${title}(?!\\.? ?\\d)`, 'u');
const young = new RegExp(anyWord(words.childTitles), 'u');
/** "DUPONT/CLAIRE MRS", but not "BER/LIS" */
const slashedName = /(?![A-Z]{3}\/[A-Z]{3}(?! ?\p{Lu}))\p{Lu}{2,} ?\/ ?\p{Lu}{2,}(?: \p{Lu}+)*$/u;
const between = /\s*[,;、،，&+]\s*|\s+\/\s+|\s+(?:and|und|et|y)\s+|\s+و(?=\p{L})/u;
const small = /^(?:de|da|del|della|di|la|le|van|von|der|den|el|al|bin|ibn|y)$/;

export interface Travellers {
  adults: number;
  kids: number;
}

/** A name with nothing else, as it stands in a list; where it is labelled, one word will do. */
function nameIn(text: string, isLabelled: boolean): string | null {
  const [said = ''] = text.replace(/^[\P{L}]+/u, '').split(/\s*[\d(（|@]|\s[-–—]\s/u);
  const plain = plainText(said).replace(titles, ' ').trim();
  const parts = said.split(/[\s.]+/).filter((part) => /\p{L}/u.test(part));
  if (!plain || parts.length > 6 || heading.test(plain) || /[:→➜>]/.test(text)) return null;
  if (isOfBooking(said) || isAside(said) || houseIn(said) || has(plain, 'adults')) return null;
  if (!/\p{Script=Latin}/u.test(said)) return plain.length <= 20 ? plain : null;
  const isName = parts.every((part) => /^\p{Lu}/u.test(part) || small.test(part));
  return isName && (isLabelled || parts.length > 1) ? plain : null;
}

/** The lines of a booking without those that name who travels, as "Passengers:" and the names below it. */
export function readTravellers(lines: string[]): { rest: string[]; named: Travellers | null } {
  const names = new Map<string, boolean>();
  const add = (name: string, said: string) =>
    names.set(name, young.test(plainText(said)) || has(plainText(said), 'child'));
  let areNames = false;
  let count = 0;
  const rest = lines.filter((line) => {
    const plain = plainText(line);
    const head = label.exec(plain)?.[0];
    if (head !== undefined) {
      const said = afterPlain(line, head);
      const isLabelled = /[:：-] ?$/.test(head) || !/\p{Script=Latin}/u.test(said);
      const found = said.split(between).map((each) => [nameIn(each, true), each] as const);
      // "Passengers: 2", "Travellers: 2 adults"
      const isCounted = /\d/.test(said) && !found.some(([name]) => name);
      if (isCounted && !/\p{L}/u.test(said)) count = Number(/\d+/.exec(said)![0]);
      else if (isCounted) return true;
      // "Passengers should come early", "Guest house"
      const isList = isLabelled || found.every(([name]) => name);
      if (/\p{L}/u.test(said) && !isList) return true;
      for (const [name, each] of found) if (name) add(name, each);
      areNames = !/[\p{L}\d]/u.test(said);
      return false;
    }
    const name = areNames ? nameIn(line, false) : null;
    areNames = !!name || (areNames && (isOfBooking(line) || !/\p{L}/u.test(line)));
    if (name) add(name, line);
    else if (slashedName.test(line)) add(plain.replace(titles, ' ').trim(), line);
    else return true;
    return false;
  });
  const kids = [...names.values()].filter(Boolean).length;
  const adults = (names.size || Math.min(count, most)) - kids;
  return { rest, named: adults > 0 ? { adults, kids } : null };
}

/** "Dear Ms Costa", "山田太郎 様" */
export const addresses = (line: string): boolean => titled.test(plainText(line));
