import { kitchenOf } from '../../../planner/guide/dishes';
import { isForMeals, isTreat } from '../../../planner/guide/treats';
import type { Meal, Place } from '../order';
import { ends, says, type Token } from '../token';
import { dayNamed } from './once';
import { whatsOf, type Told } from './whatsOf';
import { hourAt, mealAt } from './when';
import { hourOf, partOf, type Making } from './wishMarks';
import type { Wish } from './wishesOf';

/** "Another place for lunch every day", and not "my boss eats there every day, so another place" */
function isEachDay(message: Token[]): boolean {
  const at = message.findIndex(({ is }) => is === 'each');
  const isEnd = ({ is }: Token) => ends.includes(is);
  const from = message.findLastIndex((one, index) => index < at && isEnd(one)) + 1;
  const to = message.findIndex((one, index) => index > at && isEnd(one));
  return at >= 0 && says(message.slice(from, to < 0 ? undefined : to), 'other');
}

/** "Tapas for all dinners", and not "we all want tapas" */
const isEachMeal = (message: Token[]): boolean =>
  message.some(
    ({ is }, at) =>
      (is === 'all' || is === 'each') &&
      message.slice(at + 1).find((one) => one.is !== '-')?.is === 'meal',
  );

/** "A table with a view", "somewhere outdoors": what a sight can be, and a table as well. */
const qualities: Record<string, string> = {
  viewpoint: 'view',
  rooftop: 'view',
  park: 'outdoors',
  garden: 'outdoors',
  music: 'music',
  quiet: 'quiet',
  family: 'children',
  river: 'water',
  beach: 'water',
  harbour: 'water',
  bar: 'pub',
  hidden: 'local',
  local: 'local',
  gratis: 'cheap',
  romantic: 'good',
  indoors: 'indoors',
};
export function qualityOf({ is, value, sort }: Token): string | undefined {
  // A beer garden is more than any pub.
  if (is === 'indoors' || (sort && isForMeals(sort))) return sort ?? is;
  return is === 'kind' || value === 'hidden' ? qualities[value as string] : undefined;
}

/** What isn't wanted, or only says when: "not the beer garden", and not "no, a beer garden". */
const isAside = ({ isA }: Token, before = ''): boolean =>
  /^(?:not|instead|than|after|before)$/.test(before) || (before === 'no' && !isA);
export const withoutAside = (tokens: Token[]): Token[] =>
  tokens.filter((one, at) => !isAside(one, tokens[at - 1]?.is));

/** "Not the beer garden" */
export const sortsUnwanted = (tokens: Token[]): string[] => {
  const wanted = withoutAside(tokens);
  return tokens.flatMap((one) => (one.sort && !wanted.includes(one) ? one.sort : []));
};

/** How people eat, and no dish. */
const diets = /^(?:vegetarian|vegan|halal|kosher|gluten-free|jain)$/;

/** "A good carbonara", "vegan ramen": the dish that such a word belongs to. */
function dishBehind(message: Token[], isWord: (token: Token) => boolean): string | undefined {
  const at = message.findIndex(isWord);
  const next = message.find(({ is }, index) => at >= 0 && index > at && is !== '-');
  return next?.is === 'dish' ? (next.value as string) : undefined;
}

/** "That sandwich, a bifana": the dish, and not any that is like it. */
function dishMeant(said: string, message: Token[]): string {
  const own = message.find(({ is, value }) => is === 'dish' && kitchenOf(value as string) === said);
  const whole = diets.test(said) && dishBehind(message, ({ value }) => value === said);
  return (own?.value as string | undefined) ?? (whole || said);
}

/** What a table is to be like, or to serve. */
function dishIn(wish: Wish, { message }: Told): string | undefined {
  const [said] = (wish.has.what ?? []).flatMap((step) => {
    const token = typeof step === 'number' ? message[step] : undefined;
    const quality = token && qualityOf(token);
    if (quality) return [quality];
    if (token?.is === 'dish') return [dishMeant(token.value as string, message)];
    // "Pancakes for lunch"
    if (token?.sort) return [token.sort];
    // "Lunch in a coffee house"
    if (token?.is === 'kind' && isTreat(token.value as string)) return [token.value as string];
    // "With an Eiffel Tower view": where the guide speaks of it.
    if (token?.is === 'place') return [(token.value as Place).name.toLowerCase()];
    return token?.said ? [token.said] : [];
  });
  const word = (['good', 'cheap'] as const).find((one) => wish.is.includes(one));
  // "Tuesday's lunch in a pub", and not "anything but a pub"
  const isPub =
    !!wish.has.what?.includes('other') &&
    says(message, 'meal', 'part') &&
    !says(message, 'no', 'not', 'instead', 'other') &&
    message.some(({ is, value }) => is === 'kind' && value === 'bar');
  return said ?? (word ? dishBehind(message, ({ is }) => is === word) : isPub ? 'pub' : undefined);
}

/** Another table, as it is wanted. */
export const eatOrder: Making = (wish, on, told) => {
  const named = whatsOf(wish.has.instead, told, { on });
  const hour = hourOf(wish, 'at', told);
  const like = (['cheap', 'good', 'other'] as const).find((one) => wish.is.includes(one));
  const dish = dishIn(wish, told);
  const own = (wish.has.what ?? []).find((step) => step === 'lunch' || step === 'dinner') as Meal;
  const part = partOf(wish);
  const usual = part ? (part === 'evening' ? 'dinner' : 'lunch') : hour && mealAt(hour);
  const meal = own ?? usual;
  // "On Thursday we fly home", and then "another place than Armando", where they eat on Monday
  const stands = dayNamed(told.plan, [{ do: 'keep', days: null, what: named }]);
  const isOther =
    (like ?? 'other') === 'other' && !dish && !!stands && !!on && !on.includes(stands[0]!);
  const days = isOther ? stands : on;
  const isEach = dish
    ? !diets.test(dish) && isEachMeal(told.message)
    : like !== 'cheap' && isEachDay(told.message);
  const isOfAll = !days && !named.length && isEach;
  return {
    do: 'eat',
    days: isOfAll ? [...told.plan.days.keys()] : days,
    like: dish ?? like ?? 'other',
    ...(meal && { meal }),
    ...(hour && { at: hourAt(hour, meal ?? 'dinner') }),
    ...(named.length && { instead: named }),
  };
};
