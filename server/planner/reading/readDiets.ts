import { dietPatterns, foodPatterns, wordsOf, type Diet } from '../words/lexicon';

const allergy = dietPatterns.find(([diet]) => diet === 'allergy')![1].source;
/** "No allergies", "アレルギーはありません" */
const noAllergy = new RegExp(
  `${wordsOf('without')} ?${allergy}|${allergy} ?(?:は|が|는|은|가)? ?(?:${wordsOf('leftOut')}|ありません|ない|없)`,
  'gu',
);
/** "Nussallergie" is one about nuts. */
const compound = /(?<=\p{L}{2})(?=allergi|intoleran|unvertraglich)/gu;

const anyDiet = new RegExp(dietPatterns.map(([, { source }]) => source).join('|'), 'gu');

const small = "(?:to|any|all|the|gegen|auf|aux?|al?|las?|el|los|les?|des?|du|d|من)[ ']";
const foods = `(?:(?:${foodPatterns.map(([, { source }]) => source).join('|')})(?: ?(?:,|&|and|or|nor|und|oder|et|ou|ni|y|o|u|、|和|或|と|や|와|과|이나|나|و|أو) ?(?:${small}){0,2})?)+`;
/** "Allergic to nuts and eggs", "don't eat seafood", "魚介類は食べません" */
const uneaten = new RegExp(
  [
    `(?:${allergy}|${wordsOf('without')}|${wordsOf('notEaten')})[ ']?(?:${small}){0,2}${foods}`,
    `${foods}[ -]?(?:類|类|류)?(?:は|が|を|も|に|の|은|는|이|가|을|를|에)? ?(?:${allergy}|${wordsOf('leftOut')}|${wordsOf('notEatenAfter')})`,
  ].join('|'),
  'gu',
);

/** What the travellers can't or won't eat, and the plain text without it. */
export function readDiets(plain: string): { diets: Diet[]; rest: string } {
  const text = plain.replace(noAllergy, ' ').replace(compound, ' ');
  const found: Diet[] = dietPatterns.flatMap(([diet, pattern]) => (pattern.test(text) ? diet : []));
  const named = (text.match(uneaten) ?? []).join(' ');
  const left = foodPatterns.flatMap(([food, pattern]) => (pattern.test(named) ? food : []));
  return {
    diets: [...found.filter((diet) => diet !== 'vegetarian' || !found.includes('vegan')), ...left],
    rest: text.replace(uneaten, ' ').replace(anyDiet, ' '),
  };
}
