import { suitsDiets } from '../guide/diets';
import type { Diet } from '../words/lexicon';
import { everyWording, tripWords, type TripWords } from '../words/tripWords';
import type { DayPlace, Meal } from './dayTask.types';

const LATE_LUNCH = 900;
const EARLY_DINNER = 1050;

/** A table at this hour is a rest. */
export const isBetweenMeals = (from: number) => from >= LATE_LUNCH && from < EARLY_DINNER;

const meals: Meal[] = ['lunch', 'dinner'];
const titles = [...meals, 'break'] as const;

/** "Dinner at ", in each language that a day may be written in. */
const heads = titles.flatMap((title) =>
  Object.entries(everyWording(`table_${title}`)).map(([language, text]) => ({
    title,
    language,
    head: text.split('{{table}}')[0]!,
  })),
);
const names = meals.flatMap((title) =>
  Object.entries(everyWording(`meal_${title}`)).map(([language, head]) => ({
    title,
    language,
    head,
  })),
);

const heading = /^(<p><strong>(?:[\d:–]+ )?)([^<]*)/;
const titleOf = (html: string) => heading.exec(html)?.[2] ?? '';

function titleIn(html: string) {
  const title = titleOf(html);
  return (
    names.find(({ head }) => title === head) ?? heads.find(({ head }) => title.startsWith(head))
  );
}

/** Which meal a paragraph of a day's text tells of, whatever its language is. */
export function mealIn(html: string): Meal | null {
  const found = titleIn(html);
  return found && found.title !== 'break' ? found.title : null;
}

/** A table for another meal, or between meals. */
export function retitled(html: string, meal: Meal | null): string {
  const old = heads.find(({ head }) => titleOf(html).startsWith(head));
  if (!old) return html;
  const { head } = heads.find(
    ({ title, language }) => title === (meal ?? 'break') && language === old.language,
  )!;
  return html.replace(heading, (_all, start: string, title: string) =>
    [start, head, title.slice(old.head.length)].join(''),
  );
}

/** The language in which a paragraph tells of a meal. */
function wordsIn(html: string): TripWords {
  return tripWords(titleIn(html)?.language);
}

/** A meal for which no table is planned, in place of what this paragraph tells. */
export function freeMeal(html: string, meal: Meal): string {
  const words = wordsIn(html);
  return mealHtml(meal, whereToEat(meal, words), words);
}

/** The same for a table that is given up. */
export function tableGivenUp(html: string, meal: Meal): string {
  const words = wordsIn(html);
  return mealHtml(meal, words.say('eat_free', {}), words);
}

export const mealHtml = (meal: Meal, text: string, words: TripWords) =>
  `<p><strong>${words.say(`meal_${meal}`, {})}</strong> ${text}</p>`;

export function whereToEat(
  meal: Meal,
  words: TripWords,
  before?: DayPlace,
  diets?: Diet[],
): string {
  if (meal === 'dinner') return words.say('eat_tonight', {});
  if (before?.type === 'day_trip') return words.say('eat_there', {});
  if (before?.type === 'sight' && before.place.food && suitsDiets(before.place.food, diets)) {
    return before.place.food;
  }
  return before && 'place' in before
    ? words.say('eat_around', { place: before.place.name })
    : words.say('eat_near_hotel', {});
}
