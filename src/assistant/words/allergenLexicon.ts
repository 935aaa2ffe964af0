import { rows } from './allergenWords.json';
import { harmless, words } from './menuAllergenWords.json';

/** Greek capitals have no accents, and a Turkish "İ" keeps its dot. */
export const plain = (text: string): string =>
  text
    .normalize('NFC')
    .toLowerCase()
    .replaceAll('\u0307', '')
    .replace(/[άέήίόύώ]/g, (letter) => 'αεηιουω'['άέήίόύώ'.indexOf(letter)]);

/** Scripts without blanks each stand for themselves. */
export const WORDS =
  /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}ー]+|\p{Script=Thai}+|[\p{L}\p{M}]+/gu;

/** "With", "and" and "the", which Arabic writes together with the word. */
const ARABIC_PREFIX = /^و?(?:ب?ال|لل|ب)?(?=\p{Script=Arabic}{3})/u;

interface Part {
  text: string;
  begins: boolean;
  ends: boolean;
  name: string;
}

/** From words to the English names of allergens. What only looks like one has an empty name. */
function read() {
  const whole = new Map<string, string>();
  const parts: Part[] = [];
  const add = (list: string, name: string) => {
    for (const word of list.split(/[/|]/)) {
      const text = plain(word).match(WORDS)?.join(' ') ?? '';
      const [ends, begins] = [word.startsWith('*'), word.endsWith('*')];
      if (begins || ends) parts.push({ text, begins, ends, name });
      else if (!whole.has(text)) whole.set(text, name);
    }
  };
  for (const [, , names] of rows) add(names, names.split('|')[0]);
  for (const [name, list] of Object.entries(words)) add(list, name);
  add(harmless, '');
  parts.sort((a, b) => b.text.length - a.text.length);
  return { whole, parts };
}
let lexicon: ReturnType<typeof read> | undefined;
const known = () => (lexicon ??= read());

export const allergenOf = (phrase: string): string | undefined => {
  const { whole } = known();
  return (
    whole.get(phrase) ?? whole.get(`${phrase}s`) ?? whole.get(phrase.replace(ARABIC_PREFIX, ''))
  );
};

/** Of "Käsespätzle" and "swordfish". */
export const allergenWithin = (word: string): string | undefined =>
  known().parts.find(({ text, begins, ends }) => {
    if (begins && ends) return word.includes(text);
    return begins ? word.startsWith(text) : word.endsWith(text);
  })?.name;
