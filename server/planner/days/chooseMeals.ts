import { cooksFor, feeds, suitsDiets } from '../guide/diets';
import { kilometres, type Position } from '../guide/distance';
import { windowsOn, type DayFrame, type Window } from '../guide/openHours';
import type { Restaurant, Sight } from '../guide/places.types';
import type { Taste } from '../reading/wish.types';
import type { Diet } from '../words/lexicon';
import type { DayPlace, Meal } from './dayTask.types';
import { schedule } from './schedule';
import type { DayBounds, DayFit, DayItem } from './schedule.types';

/** Kitchens open late for dinner, and later still. */
const eveningTables = ['EG', 'FR', 'GR', 'IT', 'MA', 'MC', 'MX', 'PT'];
const lateTables = ['ES', 'AR'];
const treats =
  /^(bakery|pastry shop|ice cream|baklava|churros|drinks|bar|coffee|coffee house|(?:maid )?café|breakfast|afternoon tea|tea house)$/i;

const snacks =
  /sandwich|hot dog|snack|currywurst|bifanas|sausage|pies|wine bar|fried|by the slice|bagels|^(?:chips|pasta|street food)$/i;

/** Where one has a bite, and no dinner. */
export const isSnackBar = ({ cuisine }: Restaurant) => snacks.test(cuisine);

/** Before a show there is time for something small. */
const [beforeShow, bite] = [[1050, 1170] as Window, 60];

/** When people of the country sit down to it. */
export function tableTime(meal: Meal, country: string, taste: Taste): Window {
  if (meal === 'lunch') return lateTables.includes(country) ? [780, 945] : [690, 885];
  if (taste.dinesEarly) return beforeShow;
  if (lateTables.includes(country)) return [1200, taste.kids > 0 ? 1320 : 1380];
  if (eveningTables.includes(country)) return [1140, taste.kids > 0 ? 1290 : 1350];
  return taste.kids > 0 ? [1050, 1230] : [1110, 1350];
}

function usualTime(meal: Meal, country: string, taste: Taste): number {
  const later = lateTables.includes(country) ? 90 : 0;
  if (meal === 'lunch') return 765 + later;
  if (taste.dinesEarly) return beforeShow[0];
  return (taste.kids > 0 ? 1110 : 1155) + (eveningTables.includes(country) ? 45 : later);
}

const [LATE_LUNCH, EARLY_DINNER] = [900, 1050];

/** A table at this hour is a rest. */
export const isBetweenMeals = (from: number) => from >= LATE_LUNCH && from < EARLY_DINNER;

/** Halls and markets where people go to eat: a visit there is the meal, if they eat what is sold. */
export function mealAt(sight: Sight, diets?: Diet[]): Meal | null {
  if (sight.kind !== 'market' || !sight.tags.includes('foodie_experiences')) return null;
  if (!suitsDiets(sight.summary, diets)) return null;
  return sight.best === 'midday' ? 'lunch' : sight.best === 'evening' ? 'dinner' : null;
}

/** Whether a restaurant serves meals that they eat, and at prices that suit. */
export const isTable = (restaurant: Restaurant, taste: Taste) =>
  !treats.test(restaurant.cuisine) &&
  priceGap(restaurant, taste) < 2 &&
  feeds(restaurant, taste.diets);

export function mealItem(
  meal: Meal,
  restaurant: Restaurant | null,
  day: DayFrame,
  country: string,
  taste: Taste,
): DayItem<DayPlace> {
  const [first, last] = tableTime(meal, country, taste);
  const open: Window[] = restaurant ? windowsOn(restaurant, day) : [[0, 2880]];
  return {
    what: restaurant ? { type: 'restaurant', place: restaurant, meal } : { type: 'break', meal },
    at: restaurant,
    minutes: meal === 'lunch' ? 60 : taste.dinesEarly ? bite : 90,
    windows: within(open, [first, last]),
    best: 'any',
    usual: usualTime(meal, country, taste),
  };
}

export const within = (windows: Window[], [first, last]: Window) =>
  windows
    .map(([from, to]): Window => [Math.max(from, first), Math.min(to, last)])
    .filter(([from, to]) => to > from);

function priceGap(restaurant: Restaurant, taste: Taste): number {
  const fitting = { 1: [1, 1, 2], 2: [1, 2, 3], 3: [2, 3, 4] }[taste.budget];
  if (restaurant.price < fitting[0]) return 1;
  return (
    Math.max(0, restaurant.price - fitting[2]) * 2 + Math.abs(restaurant.price - fitting[1]) / 3
  );
}

/** Puts a restaurant near the way in the place of a free meal. Null: none is open, near and fitting. */
export function seatMeal(
  fit: DayFit<DayPlace>,
  meal: Meal,
  restaurants: Restaurant[],
  day: DayFrame,
  country: string,
  taste: Taste,
  bounds: DayBounds,
): DayFit<DayPlace> | null {
  const rest = fit.items.filter((item) => item.what.type !== 'break' || item.what.meal !== meal);
  if (rest.length === fit.items.length) return null;
  const way = rest.flatMap((item): Position[] => (item.at ? [item.at] : []));
  let best: DayFit<DayPlace> | null = null;
  for (const restaurant of restaurants) {
    const aside = Math.min(...[...way, bounds.hotel].map((spot) => kilometres(spot, restaurant)));
    const isMeant = cooksFor(restaurant, taste.diets);
    const farthest = (meal === 'lunch' ? 2.5 : 4) * (isMeant ? 2 : 1);
    if (!isTable(restaurant, taste) || aside > farthest) continue;
    if (meal === 'dinner' && isSnackBar(restaurant)) continue;
    const seated = schedule([...rest, mealItem(meal, restaurant, day, country, taste)], bounds);
    const worth = isMeant ? rareTable : 0;
    const cost = seated ? seated.cost + priceGap(restaurant, taste) * 12 - worth : Infinity;
    if (cost > fit.cost + mostDetour(meal, taste) + rideHome(seated, restaurant, bounds)) continue;
    if (seated && (!best || cost < best.cost)) best = { items: seated.items, cost };
  }
  return best;
}

/** Who eats what few kitchens cook goes a longer way for it. */
const rareTable = 60;

/** Nobody crosses the town for lunch, unless the food is what they came for. */
const mostDetour = (meal: Meal, { interests }: Taste) =>
  (meal === 'lunch' ? 40 : 65) + (interests.includes('foodie_experiences') ? 30 : 0);

/** A last table round the corner of the hotel costs no way that isn't gone anyhow. */
function rideHome(fit: DayFit<DayPlace> | null, restaurant: Restaurant, { hotel }: DayBounds) {
  const [before, last] = (fit?.items ?? []).filter((item) => item.at).slice(-2);
  if (!before?.at || last?.at !== restaurant || kilometres(hotel, restaurant) > 1.5) return 0;
  return kilometres(before.at, restaurant) * 12;
}
