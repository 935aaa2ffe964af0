import { isKnownWord } from './lexicon';
import { plainText } from './plainText';

/** What travellers say, by what they want. */
type Examples = Record<string, string[]>;

const latin = ['de', 'en', 'es', 'fr'];
/** So many sentences hold a word that is ordinary. */
const often = 3;
/** German writes every noun as a name. */
const oftenInCapitals = 6;

const segmenters = new Map<string, Intl.Segmenter>();

/** The words of a text, and where they stand. Scripts without blanks need a dictionary for them. */
export function wordsIn(text: string, language: string) {
  const segmenter =
    segmenters.get(language) ?? new Intl.Segmenter(language, { granularity: 'word' });
  segmenters.set(language, segmenter);
  return [...segmenter.segment(text)].filter((each) => each.isWordLike);
}

const kept = new Map<string, Map<string, number>>();

/** In how many sentences each word stands that ask for no trip: these name few places. */
function countsIn(language: string): Map<string, number> {
  const known = kept.get(language);
  if (known) return known;
  const { trip: _trip, ...others } = require(
    `../../../src/sentences/aims/examples/${language}.json`,
  ) as Examples;
  const counts = new Map<string, number>();
  const written = new Map<string, number>();
  for (const said of Object.values(others).flat())
    for (const word of new Set(wordsIn(said, language).map(({ segment }) => segment)))
      written.set(word, (written.get(word) ?? 0) + 1);
  for (const [word, count] of written) {
    const isName = latin.includes(language) && /^\p{Lu}/u.test(word);
    if (isName && language !== 'de') continue;
    const plain = plainText(word);
    const weight = isName ? often / oftenInCapitals : 1;
    counts.set(plain, (counts.get(plain) ?? 0) + count * weight);
  }
  kept.set(language, counts);
  return counts;
}

/** In Korean and Arabic, small words are joined to the end or the front of others. */
const isJoined = (language: string) => language === 'ko' || language === 'ar';
const arabicFront = /^(?:و|ف|ب|ك)?(?:ال|لل)/;

const keptForms = new Map<string, Map<string, number>>();

/** The same of all that a word can begin with in Korean, or end with in Arabic. */
function formsIn(language: string): Map<string, number> {
  const known = keptForms.get(language);
  if (known) return known;
  const forms = new Map<string, number>();
  for (const [word, count] of countsIn(language))
    for (let at = 0; at <= word.length; at += 1) {
      const form = language === 'ko' ? word.slice(0, at) : word.slice(at);
      forms.set(form, (forms.get(form) ?? 0) + count);
    }
  keptForms.set(language, forms);
  return forms;
}

/** Whether travellers say a plain word whatever they talk about, so that it names no place. */
export function isOrdinaryWord(word: string, language: string): boolean {
  const counts = isJoined(language) ? formsIn(language) : countsIn(language);
  const said = language === 'ar' ? word.replace(arabicFront, '') : word;
  return (counts.get(said) ?? 0) >= often;
}

/** "Bergwochenende", "Motorradtour" */
const germanTrip = /(?:urlaub|ferien|reise|tour|trip|fahrt|ausflug|woche|wochenende|tag)$/;

/** Whether a plain word in Latin letters has no other meaning that we know, so that it may be a name. */
export const mayBeName = (word: string): boolean =>
  !isKnownWord(word) &&
  !germanTrip.test(word) &&
  !latin.some((language) => isOrdinaryWord(word, language));
