import { cooksFor, feeds, hasSomeFor } from '../../../planner/guide/diets';
import { serves } from '../../../planner/guide/dishes';
import type { Restaurant, Sight } from '../../../planner/guide/places.types';
import { readDiets } from '../../../planner/reading/readDiets';
import { plainText } from '../../../planner/words/plainText';
import type { Diet } from '../../../planner/words/lexicon';
import { tableOf } from '../../doing/tablesTold';
import { tablesOf } from '../../orders/apply/eating/eatenLike';
import type { Found } from '../../orders/apply/found';
import { mealThere } from '../../orders/apply/eating/putMeal';
import { isUsual } from '../../hours/mealTables';
import { says } from '../../orders/token';
import { cityOfDay } from '../../plan';
import {
  daysAsked,
  isThing,
  placesAsked,
  valueOf,
  whatsOf,
  type Named,
  type Question,
} from './asked';
import { sightsAsked } from './guideAsked';
import type { Reply } from './offer';
import { offerOf } from './tips/offerOf';
import { dishIn } from '../wishes/dishIn';
import { isEatery, type Spot } from './tips/soughtIn';
import { praised, tableInstead, tipsAsked } from './tips/tipsAsked';

type Table = Named & { known: { type: 'restaurant'; place: Restaurant } };
const isTable = (one: Named): one is Table => one.known?.type === 'restaurant';

/** The restaurants that a question names. */
const tablesNamed = (question: Question): Table[] =>
  placesAsked({
    ...question,
    tokens: question.tokens.filter(({ is, case: role }) => is === 'place' && role !== 'near'),
  }).filter(isTable);

/** The same, or else those of its days. */
function tablesAsked(question: Question): Table[] {
  const named = tablesNamed(question);
  if (named.length) return named;
  // "Is there somewhere vegan on day 2?"
  const isAny = !question.tokens.some((token) => whatsOf(token).length);
  const tokens = isAny ? [{ is: 'tables', said: '' }] : question.tokens;
  return placesAsked({ ...question, tokens }, daysAsked(question) ?? undefined).filter(isTable);
}

const dietsIn = ({ text, whole = text, tokens }: Question): Diet[] => {
  const dish = valueOf<string>(tokens, 'dish')?.replace('-', '_');
  const { diets } = readDiets(plainText(whole));
  return diets.length || !/^(?:vegetarian|vegan|halal|kosher|gluten_free)$/.test(dish ?? '')
    ? diets
    : [dish as Diet];
};

/** "Do the Italians begin with the soup?" and "what's Italian for cheers?" don't ask who has any. */
const isSought = ({ tokens, is }: Question) =>
  valueOf(tokens, 'dish') !== undefined &&
  // "Do they take cards at the trattoria?"
  (is('served') ||
    (!tokens.some(isThing) && says(tokens, 'place', 'meal', 'tables', 'days', 'town')));

/** Whether a question is about what can be eaten, and not when or where. */
export const isAboutFood = (question: Question): boolean =>
  (isSought(question) || dietsIn(question).length > 0) && tablesAsked(question).length > 0;

/** "Is the Time Out Market good for vegetarians?": so many stalls cook there. */
const hallAsked = (question: Question): Sight | undefined =>
  sightsAsked({
    ...question,
    tokens: question.tokens.filter(({ is, case: role }) => is === 'place' && role !== 'near'),
  }).find(({ kind }) => kind === 'market');

/** "Anything for a vegetarian at Felice?" looks for no other table near there. */
export const isAboutKitchen = (question: Question): boolean =>
  tablesNamed(question).length > 0
    ? isAboutFood(question)
    : dietsIn(question).length > 0 && !!hallAsked(question);

/** "Where is the steak good in Florence?": where they have it already, or else at another table. */
function servedAt(question: Question, dish: string): Reply | null {
  const { tokens, plan } = question;
  const days = valueOf<number[]>(tokens, 'days');
  // "Seafood on Saturday" is eaten where they are by then.
  const there = days && cityOfDay(plan.days[days[0]!]!)?.city;
  const town = valueOf<string>(tokens, 'town') ?? there;
  const meal = valueOf(tokens, 'part') === 'evening' ? 'dinner' : valueOf(tokens, 'meal');
  const own = tablesOf({ do: 'eat', like: dish, days: null }, plan).filter(
    ({ at }) => !town || cityOfDay(plan.days[at]!)?.city === town,
  );
  const then = own.filter(
    ({ entry, at }) => (!days || days.includes(at)) && (!meal || entry.meal === meal),
  );
  // First comes what the guide praises for it.
  const best = (all: Found[]) => {
    const praised = all.filter(({ entry }) => serves({ ...tableOf(entry)!, known_for: [] }, dish));
    return praised.length ? praised : all;
  };
  const served = then.length ? best(then) : best(own).slice(0, 1);
  const tables = served.flatMap(({ entry }) => tableOf(entry) ?? []);
  if (!tables.length) return tipsAsked(question);
  const isOne = tables.length === 1;
  const known = [
    ...(isOne ? praised(tables, question) : []),
    ...served.map((one) => mealThere(question, one)),
  ];
  const offer = then.length
    ? null
    : offerOf(question, tables, { isMeal: true, suits: isEatery }, null);
  const reply = [...known, offer?.says ?? []].flat().join('\n');
  return offer ? { reply, order: offer.order } : reply;
}

/** What there is for a dish or a kitchen that isn't near a meal; null where that is nothing. */
export function tablesElse(question: Question): Reply | null {
  const dish = dishIn(question.tokens);
  return dish ? servedAt(question, dish) : tipsAsked(question);
}

/** "That one needs booking months ahead": another table in place of the one that a message is about. */
export function tableElse(question: Question): Reply | null {
  const { tokens } = question;
  const days = valueOf<number[]>(tokens, 'days');
  const isMeal = days?.length === 1 && says(tokens, 'meal');
  const named = tablesNamed(question);
  const [one, ...more] = named.length ? named : isMeal ? tablesAsked(question) : [];
  return one?.at === undefined || more.length
    ? null
    : tableInstead(question, one, (place) => isEatery(place) && isUsual(place));
}

type Verdict = 'food_fits' | 'food_open' | 'food_fails';

/** What the guide says of the one table that they ask about, or a better one for them in its place. */
function forOne(question: Question, one: Table, diets: Diet[], verdict: Verdict): Reply | null {
  const { words } = question;
  const { place } = one.known;
  const told = words.say(verdict, { places: one.name });
  if (verdict === 'food_fits')
    return words.language === 'en' ? [told, ...praised([place], question)].join('\n') : told;
  if (one.at === undefined) return null;
  const isFed = (table: Spot) => isEatery(table) && feeds(table, diets);
  const other =
    tableInstead(question, one, (table) => isEatery(table) && cooksFor(table, diets)) ??
    (verdict === 'food_fails' ? tableInstead(question, one, isFed) : null);
  const why = verdict === 'food_fails' ? words.say('food_difficult', { places: one.name }) : told;
  return other && { reply: `${why}\n${other.reply}`, order: other.order };
}

/** "Is Trattoria Mario good for her? She eats no meat." */
export function foodAsked(question: Question): Reply | null {
  const { tokens, words } = question;
  const diets = dietsIn(question);
  const hall = diets.length && !tablesNamed(question).length ? hallAsked(question) : undefined;
  if (hall) {
    const about = words.language === 'en' ? [hall.summary] : [];
    return [words.say('food_fits', { places: hall.name }), ...about].join('\n');
  }
  const dish = dishIn(tokens);
  if (dish && !diets.length && !tablesNamed(question).length) return servedAt(question, dish);
  const verdictOn = (table: Restaurant): Verdict => {
    if (!diets.length) return serves(table, dish ?? '') ? 'food_fits' : 'food_open';
    if (cooksFor(table, diets) || hasSomeFor(table, diets)) return 'food_fits';
    return feeds(table, diets) ? 'food_open' : 'food_fails';
  };
  const tables = tablesAsked(question);
  const lines = (['food_fits', 'food_open', 'food_fails'] as const).flatMap((verdict) => {
    const own = tables.filter(({ known }) => verdictOn(known.place) === verdict);
    return own.length
      ? [words.say(verdict, { places: words.list(own.map(({ name }) => name)) })]
      : [];
  });
  const [one, ...more] = tables;
  const other =
    one && !more.length && diets.length
      ? forOne(question, one, diets, verdictOn(one.known.place))
      : null;
  return other ?? (lines.join('\n') || null);
}

/** "What kind of food do they have on Tuesday?" The guide describes it in English. */
export function kitchenAsked(question: Question): string | null {
  const lines = tablesAsked(question).map(
    ({ known }) => `${known.place.name}: ${known.place.summary}`,
  );
  return question.words.language === 'en' ? lines.join('\n') || null : null;
}
