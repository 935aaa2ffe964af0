import { inTargetScript } from './inTargetScript';
import { languages, rows } from './allergenWords.json';

export interface MenuAllergen {
  /** In the traveller's language where the app speaks it, else in English. */
  name: string;
  level: 'contains' | 'may_contain';
}

const wordOf = (words: string) => new RegExp(`(?<!\\p{L})(?:${words})(?!\\p{L})`, 'giu');
/** Also "buttermilk" and "swordfish", but no "veggies". */
const partOf = (words: string) =>
  new RegExp(`(?<!\\p{L})(?:${words})|(?:${words})(?!\\p{L})`, 'giu');

/** Each allergen: its English word, kinds of it, its names by language and all that they are called. */
const ALLERGENS = rows.map(([exact, kinds, names]) => {
  const called = names.split('|').map((name) => name.split('/'));
  return {
    names: called.map(([name]) => name),
    exact: partOf(exact),
    kinds: kinds ? wordOf(kinds) : null,
    foreign: wordOf(called.slice(1).flat().join('|')),
  };
});

/** They only sound like eggs, nuts and butter, or say what isn't in it. */
const HARMLESS =
  /eggplants?|coconuts?|nutmeg|nutrition\p{L}*|butternut|water chestnuts?|\p{L}+[- ]free(?!\p{L}| range)/giu;
const NONE = /^(?:无|無|没有|なし|無し|없음|لا يوجد|لا شيء)$/;
const hasLetters = (text: string) => /\p{L}/u.test(text);
const isForeignScript = (text: string) => /[^\p{Script=Latin}\P{L}]/u.test(text);

/** Takes each word out of the text once it is known, so that "peanuts" are not "nuts" as well. */
function find(text: string) {
  let rest = text.replace(HARMLESS, ' ');
  const take = (pattern: RegExp | null) => {
    const before = rest;
    if (pattern) rest = rest.replace(pattern, ' ');
    return rest !== before;
  };
  const english = ALLERGENS.filter(({ exact }) => take(exact));
  const isExact = english.length === 1 && !hasLetters(rest);
  const kinds = ALLERGENS.filter((one) => take(one.kinds));
  const foreign = english.length + kinds.length ? [] : ALLERGENS.filter((one) => take(one.foreign));
  return {
    allergens: [...new Set([...english, ...kinds, ...foreign])],
    isEnglish: !foreign.length,
    isExact: isExact || (foreign.length === 1 && !hasLetters(rest)),
  };
}

export const namesAllergen = (text: string): boolean => find(text).allergens.length > 0;

/** What is more exact than the table's words stays beside them: "Soja (soy sauce)". */
function nameOf(item: string, target: string): string | null {
  const { allergens, isEnglish, isExact } = find(item);
  // Nobody can tell that a word of another script is no warning.
  if (!allergens.length) return isForeignScript(item) && !NONE.test(item) ? item : null;
  const language = Math.max(0, languages.indexOf(target.toLowerCase().split('-')[0]));
  if (!language && isEnglish) return item;
  const names = [...new Set(allergens.map(({ names }) => names[language]))].join(', ');
  return inTargetScript(isExact ? names : `${names} (${item})`, target);
}

/** The allergens in a list that was asked for in English. */
export function readAllergens(
  list: string,
  level: MenuAllergen['level'],
  target: string,
): MenuAllergen[] {
  const names = list
    .toLowerCase()
    .split(/[,;，、؛،\n()[\]]|\s(?:and|or|&)\s/)
    .map((item) => item.replace(/^[^\p{L}]+|[^\p{L}]+$/gu, ''))
    .filter(Boolean)
    .map((item) => nameOf(item, target))
    .filter((name) => name !== null);
  return [...new Set(names)].map((name) => ({ name, level }));
}
