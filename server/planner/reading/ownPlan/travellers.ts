import { has } from '../../words/lexicon';
import { anyOf, plainText } from '../../words/plainText';
import { most } from '../countPeople';
import { houseIn } from './readBookings';
import words from './flightWords.json';
import { isAside, isOfBooking } from './paperwork';
import { afterPlain } from './rawText';
import { ageOf, isChild, isKind, personIn, type Person, type Travellers } from './travellerKind';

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
const startsTitled = new RegExp(`^${title}`, 'u');
const closing = new RegExp(`^${anyWord(words.closings)}`, 'u');
/** "DUPONT/CLAIRE MRS", but not "BER/LIS" */
const slashedName = /(?![A-Z]{3}\/[A-Z]{3}(?! ?\p{Lu}))\p{Lu}{2,} ?\/ ?\p{Lu}{2,}(?: \p{Lu}+)*$/u;
/** Commas in brackets part nobody. */
const between =
  /(?:\s*[,;、،，&+]\s*|\s+\/\s+|\s+(?:and|und|et|y)\s+|\s+و(?=\p{L}))(?![^(（]{0,60}[)）])/u;
const small = /^(?:de|da|del|della|di|la|le|van|von|der|den|el|al|bin|ibn|y)$/;

/** A name with nothing else, as it stands in a list; where it is labelled, one word will do. */
function nameIn(text: string, isLabelled: boolean): string | null {
  const [said = ''] = text.replace(/^[\P{L}]+/u, '').split(/\s*[\d(（|@]|\s[-–—]\s/u);
  const plain = plainText(said).replace(titles, ' ').trim();
  const parts = said.split(/[\s.]+/).filter((part) => /\p{L}/u.test(part));
  if (!plain || parts.length > 6 || heading.test(plain) || /[:→➜>]/.test(text)) return null;
  if (isOfBooking(said) || isAside(said) || houseIn(said) || has(plain, 'adults')) return null;
  if (closing.test(plain)) return null;
  if (!/\p{Script=Latin}/u.test(said)) return plain.length <= 20 ? plain : null;
  const isName = parts.every((part) => /^\p{Lu}/u.test(part) || small.test(part));
  return isName && (isLabelled || parts.length > 1) ? plain : null;
}

/** Everybody on a line. What follows a name without being one tells of it: "Leo Smith, child". */
function peopleIn(text: string): Person[] {
  const people: Person[] = [];
  for (const person of text.split(between).map(personIn)) {
    const last = people.at(-1);
    if (person.name || !last) people.push(person);
    else last.kind += ` ${person.kind}`;
  }
  return people;
}

/** The one whom a line of a list names: "Smith, Anna (adult)". */
function listedOn(line: string): Person {
  const people = peopleIn(line);
  const all = (part: keyof Person, joint: string) => people.map((one) => one[part]).join(joint);
  return { name: all('name', ', '), kind: all('kind', ' ') };
}

function partyOf(people: Person[], count: number): Travellers | null {
  const young = people.filter(isChild);
  // No child books alone: "(1)" and "(2)" are no ages.
  const kids = young.length < people.length ? young : [];
  const adults = (people.length || Math.min(count, most)) - kids.length;
  const ages = kids.flatMap((child) => ageOf(child) ?? []);
  return adults > 0 ? { adults, kids: kids.length, ages } : null;
}

/** The lines of a booking without those that name who travels, as "Passengers:" and the names below it. */
export function readTravellers(lines: string[]): { rest: string[]; named: Travellers | null } {
  const names = new Map<string, Person>();
  /** Without a heading: "Mr Ben Smith", "Child 1: Leo Smith". One alone may be anybody. */
  const others = new Map<string, Person>();
  let areNames = false;
  let count = 0;
  const rest = lines.filter((line) => {
    const plain = plainText(line);
    const head = label.exec(plain)?.[0];
    if (head !== undefined) {
      const said = afterPlain(line, head);
      const isLabelled = /[:：-] ?$/.test(head) || !/\p{Script=Latin}/u.test(said);
      const found = peopleIn(said).map((person) => [nameIn(person.name, true), person] as const);
      // "Passengers: 2", "Travellers: 2 adults"
      const isCounted = /\d/.test(said) && !found.some(([name]) => name);
      if (isCounted && !/\p{L}/u.test(said)) count = Number(/\d+/.exec(said)![0]);
      else if (isCounted) return true;
      // "Passengers should come early", "Guest house"
      const isList = isLabelled || found.every(([name]) => name);
      if (/\p{L}/u.test(said) && !isList) return true;
      for (const [name, person] of found) if (name) names.set(name, person);
      areNames = !/[\p{L}\d]/u.test(said);
      return false;
    }
    const isSomebody = startsTitled.test(plain) || /^[^:：]+[:：]/.exec(line)?.some(isKind);
    if (!areNames && !isSomebody && !line.includes('/')) return true;
    const person = listedOn(line);
    const name = nameIn(person.name, false);
    const isListed = areNames && !!name;
    areNames = isListed || (areNames && (isOfBooking(line) || !/\p{L}/u.test(line)));
    if (isListed) names.set(name, person);
    else if (slashedName.test(person.name))
      names.set(plainText(person.name).replace(titles, ' ').trim(), person);
    else {
      if (name && isSomebody) others.set(name, person);
      return true;
    }
    return false;
  });
  const people = names.size || others.size < 2 ? names : others;
  return { rest, named: partyOf([...people.values()], count) };
}

/** "Dear Ms Costa", "山田太郎 様" */
export const addresses = (line: string): boolean => titled.test(plainText(line));
