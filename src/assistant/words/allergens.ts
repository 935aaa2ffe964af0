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
const NONE =
  /^(?:无|無|没有|なし|無し|없음|لا يوجد|لا شيء|\p{Script=Latin})$|^(?:none|no|not|n\/?a|keine?|ningun[ao]?|aucune?|sin|sans|ohne)(?!\p{L})|allerg/u;
const hasLetters = (text: string) => /\p{L}/u.test(text);
const isForeignScript = (text: string) => /[^\p{Script=Latin}\P{L}]/u.test(text);

/** Takes each word out of the text once it is known, so that "peanuts" are not "nuts" as well. */
function find(text: string) {
  let rest = text.replace(HARMLESS, ' ');
  const isHarmless = rest !== text;
  const take = (pattern: RegExp | null) => {
    const before = rest;
    if (pattern) rest = rest.replace(pattern, ' ');
    return rest !== before;
  };
  const exact = ALLERGENS.filter((one) => take(one.exact));
  const isExactlyOne = exact.length === 1 && !hasLetters(rest);
  const english = [...exact, ...ALLERGENS.filter(({ kinds }) => take(kinds))];
  const foreign = english.length ? [] : ALLERGENS.filter((one) => take(one.foreign));
  return {
    allergens: [...new Set([...english, ...foreign])],
    isEnglish: isHarmless || english.length > 0,
    isExact: isExactlyOne || (foreign.length === 1 && !hasLetters(rest)),
  };
}

export const namesAllergen = (text: string): boolean => find(text).allergens.length > 0;

const languageOf = (target: string) =>
  Math.max(0, languages.indexOf(target.toLowerCase().split('-')[0]));

/** Allergens by their English names, as the traveller's language calls them. */
export const namesFor = (english: string[], target: string): string[] =>
  ALLERGENS.filter(({ names }) => english.includes(names[0])).map(({ names }) =>
    inTargetScript(names[languageOf(target)], target),
  );

const itemsOf = (list: string): string[] =>
  list
    .toLowerCase()
    .split(/[,;/:，、；：؛،\n()[\]]|\s(?:and|or|&)\s/)
    .map((item) => item.replace(/^[^\p{L}]+|[^\p{L}]+$/gu, ''))
    .filter(Boolean);

/**
 * The allergens in lists that were asked for in English. Other items go, unless the model answered in
 * a language of its own: then nobody can tell that a word is no warning.
 */
export function readAllergens(
  lists: { list: string; level: MenuAllergen['level'] }[],
  target: string,
): MenuAllergen[] {
  const items = lists.flatMap(({ list, level }) =>
    itemsOf(list).map((item) => ({ item, level, ...find(item) })),
  );
  const language = languageOf(target);
  const isInEnglish = /^en(-|$)/i.test(target) || items.some(({ isEnglish }) => isEnglish);

  const nameOf = ({ item, allergens, isEnglish, isExact }: (typeof items)[number]) => {
    if (!allergens.length)
      return !NONE.test(item) && (isForeignScript(item) || !isInEnglish) ? item : null;
    if (!language && isEnglish) return item;
    const called = [...new Set(allergens.map(({ names }) => names[language]))].join(', ');
    // What is more exact than the table's word stays beside it: "Soja (soy sauce)".
    return inTargetScript(isExact ? called : `${called} (${item})`, target);
  };
  const found = new Map<string, MenuAllergen>();
  for (const item of items) {
    const name = nameOf(item);
    if (name && !found.has(name)) found.set(name, { name, level: item.level });
  }
  return [...found.values()];
}
