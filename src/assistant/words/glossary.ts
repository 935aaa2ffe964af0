/** From a word in lower case to its translations. */
export type Dictionary = ReadonlyMap<string, readonly string[]>;

/**
 * One hint. The source is the word in lower case as the text has it, "museums" even when the
 * dictionary only knows "museum", so the model can find it in the text.
 */
export interface GlossEntry {
  source: string;
  targets: string[];
}

/**
 * Counts hints, not words: a word that the dictionary lacks takes no place.
 */
export const MAX_GLOSS_ENTRIES = 5;

/** Words that any model translates well by itself. */
const STOP_WORDS: Record<string, Set<string>> = {
  en: new Set(
    `a an the this that these those is are was were be been am do does did have has had will would
    can could should may might must shall to of in on at for from with by about into over under and
    or but not no yes i you he she it we they me him her us them my your his its our their what which
    who whom whose where when why how much many some any all each every very too also just only please
    here there than then so if as let lets get got give take want like need make`.split(/\s+/),
  ),
  sw: new Set(
    `na ya wa za la cha vya kwa ni si hii huyu hiki hili huu hizi hawa yangu wangu changu langu yako
    wako yetu wetu gani nini wapi lini je kuna sana tafadhali hapa pale kama au lakini pia tu nina una
    ana tuna mna wana kwenye katika mimi wewe yeye sisi nyinyi wao`.split(/\s+/),
  ),
};

/**
 * The word must be in lower case already: "The" would not be found.
 */
export const isEnglishFunctionWord = (word: string): boolean => STOP_WORDS.en.has(word);

/**
 * Only the letters a to z count, so "Don't" gives "don't", and a text in another script gives an
 * empty list.
 */
export const lineWords = (text: string): string[] =>
  text.toLowerCase().match(/[a-z][a-z'-]*/g) ?? [];

/** Also finds "museums" and "dishes" under "museum" and "dish". */
export function lookUp(dictionary: Dictionary, word: string): readonly string[] | undefined {
  // The word itself comes first, then the shorter forms: "dishes" is tried as "dishes", "dish" and
  // "dishe". A word with an entry of its own therefore never gets that of a shorter one.
  const forms = [word, ...['es', 's'].filter((end) => word.endsWith(end)).map(without(word))];
  return forms.map((form) => dictionary.get(form)).find((found) => found !== undefined);
}
/**
 * The ending must not be empty, or slice(0, -0) would leave nothing of the word.
 */
const without = (word: string) => (end: string) => word.slice(0, -end.length);

/** Hints for the less common words of a text. */
export function glossaryFor(
  text: string,
  language: string,
  dictionary?: Dictionary,
  most = MAX_GLOSS_ENTRIES,
): GlossEntry[] {
  if (!dictionary) return [];
  // "en-GB" counts as "en". A language without a list skips no words but the short ones.
  const stopWords = STOP_WORDS[language.toLowerCase().split('-')[0]];
  // A set keeps the order of first appearance, so a repeated word gives one hint and the limit
  // keeps the earliest.
  const words = new Set(lineWords(text));
  return [...words]
    .filter((word) => word.length >= 3 && !stopWords?.has(word))
    .map((source) => ({ source, targets: (lookUp(dictionary, source) ?? []).slice(0, 2) }))
    .filter(({ targets }) => targets.length)
    .slice(0, most);
}

export function glossaryInstruction(entries: GlossEntry[] | undefined, target: string): string {
  if (!entries?.length) return '';
  const hints = entries.map(
    ({ source, targets }) => `"${source}" = ${targets.map((word) => `"${word}"`).join(' or ')}`,
  );
  // The blank in front lets the sentence follow straight on another instruction.
  return ` Use these ${target} words where they fit: ${hints.join('; ')}.`;
}
