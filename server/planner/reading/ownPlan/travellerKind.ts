import { wordsOf } from '../../words/lexicon';
import { anyOf, plainText } from '../../words/plainText';
import words from './flightWords.json';

const anyWord = (list: string) => anyOf(list.split('|'));
const young = `${wordsOf('children')}|${anyWord(words.young)}`;
const grown = `${wordsOf('grownUps')}|${anyWord(words.grown)}`;
const firstKind = new RegExp(`(${young})|${grown}`, 'u');
const ofAge = `(?:${wordsOf('yearsOld')}|${anyWord(words.ofAge)})`;
const kindWords = new RegExp(`${young}|${grown}|${ofAge}`, 'gu');
const youngTitle = new RegExp(anyWord(words.childTitles), 'u');
const number = '(\\d{1,2})';
/** "2 x Adult", "Adults: 2", "大人2名", but not "Adult 1: Anna", "Child 2-11" and "Kind 6 Jahre" */
const counts = new RegExp(
  `(?<!\\d)${number} ?(?:x ?)?(?:(${young})|${grown})|(?:(${young})|${grown}) ?:? ?(?:x ?)?${number}(?! ?(?:\\d|[-+:.x]|${ofAge}))`,
  'gu',
);
const agesBehind = /^ ?[名人명]? ?[(（]([^)）]*)/u;
const brackets = /\s*[(（]([^)）]*)[)）]?/gu;
const adultAge = 18;

export interface Travellers {
  adults: number;
  kids: number;
  /** Of the children, as far as it is told. */
  ages: number[];
}

/** Somebody whom a booking names, and what it says of them beside the name. */
export interface Person {
  name: string;
  /** "kind, 6 jahre" */
  kind: string;
}

/** "Child, 6 years", "ADT", "大人": no name. */
export const isKind = (text: string) => {
  const plain = plainText(text);
  return /[\p{L}\d]/u.test(plain) && !/\p{L}/u.test(plain.replace(kindWords, ' '));
};

const isKindWord = (word: string | undefined) => !!word && /\p{L}/u.test(word) && isKind(word);

/** "Mia Weber (Kind, 6 Jahre)", "Adult 1: Anna Smith", "王小明 儿童" */
export function personIn(text: string): Person {
  const aside = [...text.matchAll(brackets)].map(([, said]) => said);
  const outside = text.replace(brackets, ' ').trim();
  if (isKind(outside)) return { name: '', kind: plainText([outside, ...aside].join(' ')) };
  const parts = outside.split(/\s+/);
  // Somebody may be called Child.
  const fewest = /\p{Script=Latin}/u.test(outside) ? 2 : 1;
  const hasMore = () => parts.filter((part) => /\p{L}/u.test(part)).length > fewest;
  while (hasMore() && isKindWord(parts.at(-1))) aside.unshift(parts.pop()!);
  if (hasMore() && isKindWord(parts[0])) {
    aside.unshift(parts.shift()!);
    while (parts[0] && !/\p{L}/u.test(parts[0])) parts.shift();
  }
  return { name: parts.join(' '), kind: plainText(aside.join(' ')) };
}

/** In years: "6 jahre", but not "child 2-11" or "under 12". */
export function ageOf({ kind }: Person): number | null {
  const rest = kind.replace(kindWords, ' ');
  const [age, more] = rest.match(/\d+/g) ?? [];
  return age && !more && !/[\p{L}+<>]/u.test(rest) ? Number(age) : null;
}

export function isChild(person: Person): boolean {
  if (youngTitle.test(plainText(person.name))) return true;
  const said = firstKind.exec(person.kind);
  return said ? !!said[1] : (ageOf(person) ?? adultAge) < adultAge;
}

/** Arabic says "one" behind the word, and "two" within it. */
const inFigures = (line: string) =>
  plainText(line)
    .replace(/(\p{L}+) واحد(?!\p{L})/gu, '1 $1')
    .replace(/(?<!\p{L})(بالغ|طفل)ان(?!\p{L})/gu, '2 $1');

/** "2 adults, 1 child (6 years)", or the same on lines one below the other; the first ones hold. */
export function countedOn(lines: string[]): Travellers | null {
  const party: Travellers = { adults: 0, kids: 0, ages: [] };
  for (const line of lines.map(inFigures)) {
    const found = [...line.matchAll(counts)];
    if (!found.length && party.adults) break;
    for (const { 0: said, 1: before, 2: kid, 3: kidBefore, 4: after, index } of found) {
      const count = Number(before ?? after);
      const isYoung = !!(kid ?? kidBefore);
      party[isYoung ? 'kids' : 'adults'] += count;
      const aside = agesBehind.exec(line.slice(index + said.length))?.[1] ?? '';
      if (isYoung && !/[-+<>]/.test(aside))
        party.ages.push(...(aside.match(/\d+/g) ?? []).map(Number));
    }
  }
  return party.adults ? party : null;
}

const small = new RegExp(`${wordsOf('aged')}|${wordsOf('plus')}|[名人명]`, 'gu');
/** "Adults: 2", but neither "Adults:" nor "2 adults need coffee" */
const isList = (line: string) => {
  const plain = inFigures(line);
  return /\d/.test(plain) && !/\p{L}/u.test(plain.replace(kindWords, ' ').replace(small, ' '));
};

/** "3 adults, 2 kids (6, 9)" on lines of their own is everybody, whoever the others speak of. */
export function listedParty(query: string): Travellers | null {
  const [, ...lines] = query.split('\n');
  const lists = lines
    .map((line) => (isList(line) ? line : ''))
    .join('\n')
    .split('\n\n');
  return lists.map((list) => countedOn(list.split('\n'))).findLast(Boolean) ?? null;
}
