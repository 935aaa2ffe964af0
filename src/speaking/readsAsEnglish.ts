/** The small words that most sentences hold. */
const COMMON: Record<string, string> = {
  en: 'the a an and of in at to from with by for on or is are was were it its that which when where you your if',
  fr: 'le la les un une des du de et à au aux en dans sur par pour avec ou où est sont il elle ce qui que se son sa vous',
  es: 'el la los las un una del de y al en por para con o es son se su lo que cuando donde si tu',
  de: 'der die das den dem des ein eine einen und in im am an zu zum von vom mit für auf oder ist sind war es sich du wenn',
};

const isCommon = Object.fromEntries(
  Object.entries(COMMON).map(([language, words]) => [language, new Set(words.split(' '))]),
);

/** Texts about places are often in English, whose letters say nothing amid French or German. */
export function readsAsEnglish(text: string, language: string): boolean {
  const own = isCommon[language];
  if (!own) return false;
  const words = text.toLowerCase().match(/\p{L}+/gu) ?? [];
  const count = (known: Set<string>) => words.filter((word) => known.has(word)).length;
  return count(isCommon.en) > count(own);
}
