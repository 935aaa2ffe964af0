import { isKnownWord } from './lexicon';
import { plainText } from './plainText';

/** What travellers say, by what they want. */
type Examples = Record<string, string[]>;

const latin = ['de', 'en', 'es', 'fr'];
/** So many sentences hold a word that is ordinary. */
const often = 3;
/** German writes every noun as a name. */
const oftenInCapitals = 6;

/** The words of a text, and where they stand. Scripts without blanks need a dictionary for them. */
export const wordsIn = (text: string, language: string) =>
  [...new Intl.Segmenter(language, { granularity: 'word' }).segment(text)].filter(
    (each) => each.isWordLike,
  );

const kept = new Map<string, Map<string, number>>();

/** In how many sentences each word stands that ask for no trip: these name few places. */
function countsIn(language: string): Map<string, number> {
  const known = kept.get(language);
  if (known) return known;
  const { trip: _trip, ...others } = require(
    `../../../src/sentences/aims/examples/${language}.json`,
  ) as Examples;
  const counts = new Map<string, number>();
  for (const said of Object.values(others).flat()) {
    for (const word of new Set(wordsIn(said, language).map(({ segment }) => segment))) {
      const isName = latin.includes(language) && /^\p{Lu}/u.test(word);
      if (isName && language !== 'de') continue;
      const plain = plainText(word);
      counts.set(plain, (counts.get(plain) ?? 0) + (isName ? often / oftenInCapitals : 1));
    }
  }
  kept.set(language, counts);
  return counts;
}

/** In Korean and Arabic, small words are joined to the end or the front of others. */
const isFormOf: Record<string, (form: string, word: string) => boolean> = {
  ko: (form, word) => form.startsWith(word),
  ar: (form, word) => form.endsWith(word.replace(/^(?:و|ف|ب|ك)?(?:ال|لل)/, '')),
};

/** Looking through all words takes a while, and requests are read again and again. */
const mostKept = 10_000;
const forms = new Map<string, boolean>();

/** Whether travellers say a plain word whatever they talk about, so that it names no place. */
export function isOrdinaryWord(word: string, language: string): boolean {
  const counts = countsIn(language);
  const isForm = isFormOf[language];
  if (!isForm) return (counts.get(word) ?? 0) >= often;
  const key = `${language} ${word}`;
  const known = forms.get(key);
  if (known !== undefined) return known;
  let sum = 0;
  for (const [form, count] of counts) if (isForm(form, word)) sum += count;
  if (forms.size >= mostKept) forms.clear();
  forms.set(key, sum >= often);
  return sum >= often;
}

/** "Bergwochenende", "Motorradtour" */
const germanTrip = /(?:urlaub|ferien|reise|tour|trip|fahrt|ausflug|woche|wochenende|tag)$/;

/** Whether a plain word in Latin letters has no other meaning that we know, so that it may be a name. */
export const mayBeName = (word: string): boolean =>
  !isKnownWord(word) &&
  !germanTrip.test(word) &&
  !latin.some((language) => isOrdinaryWord(word, language));
