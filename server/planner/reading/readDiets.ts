import { dietPatterns, wordsOf, type Diet } from '../words/lexicon';

const allergy = dietPatterns.find(([diet]) => diet === 'allergy')![1].source;
/** "No allergies", "アレルギーはありません" */
const noAllergy = new RegExp(
  `${wordsOf('without')} ?${allergy}|${allergy} ?(?:は|が|는|은|가)? ?(?:${wordsOf('leftOut')}|ありません|ない|없)`,
  'gu',
);

const anyDiet = new RegExp(dietPatterns.map(([, { source }]) => source).join('|'), 'gu');

/** What the travellers can't or won't eat, and the plain text without it. */
export function readDiets(plain: string): { diets: Diet[]; rest: string } {
  const text = plain.replace(noAllergy, ' ');
  const found = dietPatterns.filter(([, pattern]) => pattern.test(text)).map(([diet]) => diet);
  return {
    diets: found.includes('vegan') ? found.filter((diet) => diet !== 'vegetarian') : found,
    rest: text.replace(anyDiet, ' '),
  };
}
