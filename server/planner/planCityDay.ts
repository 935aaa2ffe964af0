import { daylight } from './daylight';
import { kilometres } from './distance';
import { mealAt, mealItem, seatMeal, tableTime, within, type Meal } from './chooseMeals';
import { windowsOn, type DayFrame } from './openHours';
import { orderDay, type DayBounds, type DayFit, type DayItem, type TimedItem } from './orderDay';
import type { Area, CityRecord, DayTrip, Restaurant, Sight } from './places.types';
import { exhibitions, sightWorth, suits } from './sightWorth';
import type { Taste } from './wish.types';

export type DayPlace =
  | { type: 'sight'; place: Sight }
  | { type: 'day_trip'; place: DayTrip }
  | { type: 'area'; place: Area }
  | { type: 'restaurant'; place: Restaurant; meal: Meal }
  | { type: 'break'; meal: Meal };

export interface DayTask {
  city: CityRecord;
  day: DayFrame;
  taste: Taste;
  bounds: DayBounds;
  /** What earlier days have not used. */
  sights: Sight[];
  restaurants: Restaurant[];
  areas: Area[];
  /** Most sights for the day: time may be short, and later days keep some. */
  most: number;
  /** The only day in the city: nobody wants to spend it in one palace. */
  isOnly: boolean;
  /** Days in the city that are still to be planned after this one. */
  daysAfter: number;
  meals: Meal[];
  /** How many of the meals may take a restaurant; the others are free. */
  tables: number;
  least?: number;
  /** Longest visit, for days that have something big already. */
  longest?: number;
}

const sightsOfPace = { relaxed: 2, normal: 3, full: 4 };
const minutesOfPace = { relaxed: 180, normal: 300, full: 390 };

/** Minutes in an afternoon that people like to have for themselves. */
const longestRest = 200;
const mostStops = 6;

const outdoors = [
  'beach',
  'garden',
  'island',
  'lake',
  'mountain',
  'park',
  'viewpoint',
  'waterfall',
  'zoo',
];

const needsLight = ({ kind, indoor, best }: Sight) =>
  !indoor && best !== 'evening' && outdoors.includes(kind);

function sightItem(sight: Sight, { day, city, taste }: DayTask): DayItem<DayPlace> {
  const meal = mealAt(sight);
  const open = needsLight(sight)
    ? within(windowsOn(sight, day), daylight(city, day))
    : windowsOn(sight, day);
  const atTable = meal ? within(open, tableTime(meal, city.country_code, taste)) : [];
  return {
    what: { type: 'sight', place: sight },
    at: sight,
    minutes: sight.minutes,
    windows: atTable.length > 0 ? atTable : open,
    best: sight.best,
  };
}

/** One day inside a city: sights that lie together, in a good order, with tables near the way. */
export function planCityDay(task: DayTask): TimedItem<DayPlace>[] {
  const { city, day, taste, bounds } = task;
  const worth = new Map(
    city.sights.map((sight, rank) => [sight.id, sightWorth(sight, rank, taste, city, day)]),
  );
  const open = task.sights.filter(
    (sight) => suits(sight, taste, day) && sight.minutes <= (task.longest ?? Infinity),
  );
  const enough = sightsOfPace[taste.pace];
  const most = Math.min(enough + 1, task.most);
  const minutes = minutesOfPace[taste.pace] - (taste.kids > 0 ? 45 : 0);
  const minutesLeft = () => chosen.reduce((left, sight) => left - sight.minutes, minutes);
  const together = (sights: Sight[]) => {
    const eaten = sights.map(mealAt);
    const free = task.meals.filter((meal) => !eaten.includes(meal));
    const breaks = free.map((meal) => mealItem(meal, null, day, city.country_code, taste));
    return orderDay([...sights.map((sight) => sightItem(sight, task)), ...breaks], bounds);
  };

  let chosen: Sight[] = [];
  let fit = together([]);
  while (chosen.length < most && (chosen.length < (task.least ?? 0) || minutesLeft() > 20)) {
    // Few sights are longer than two hours: a day of short ones gets more of them.
    const share = Math.min(
      120,
      minutesLeft() / Math.max(1, Math.min(most, enough) - chosen.length),
    );
    const longest = chosen.length > 0 ? Math.max(60, minutesLeft() + 75) : Infinity;
    const next = ranked(task, open, chosen, worth, share)
      .filter((sight) => sight.minutes <= longest)
      .slice(0, 12);
    let added = false;
    for (const sight of next) {
      const wider = together([...chosen, sight]);
      if (!wider) continue;
      chosen = [...chosen, sight];
      fit = wider;
      added = true;
      break;
    }
    if (!added) break;
  }
  // A famous corner round the corner is seen in passing.
  const passing = open
    .filter((sight) => isShortAndFamous(sight) && !chosen.includes(sight))
    .filter((sight) => chosen.some((each) => kilometres(each, sight) < 0.9));
  for (const sight of passing) {
    if (taste.pace === 'relaxed' || chosen.length + task.tables >= 6) break;
    const wider = together([...chosen, sight]);
    if (!wider || !fit || wider.cost > fit.cost + 16) continue;
    chosen = [...chosen, sight];
    fit = wider;
  }
  if (!fit) return [];
  const seated = seatMeals(fit, task);
  const isSpare = chosen.length < most && open.length - chosen.length > task.daysAfter * 3;
  const spare = isSpare ? ranked(task, open, chosen, worth, 75) : [];
  const filled = withAfternoon(seated, spare, task);
  return (stopsIn(filled.items) < 3 ? withWalk(filled, task) : filled).items;
}

/** The longest time between lunch and dinner in which nothing is planned. */
function idleAfternoon({ items }: DayFit<DayPlace>): number {
  const idle = items.slice(1).map((item, at) => (item.from > 840 ? item.from - items[at]!.to : 0));
  return Math.max(0, ...idle);
}

/**
 * Another sight, or a quarter to stroll through, for who would sit in the hotel from two to seven.
 * Children are glad to.
 */
function withAfternoon(fit: DayFit<DayPlace>, sights: Sight[], task: DayTask): DayFit<DayPlace> {
  const idle = idleAfternoon(fit);
  const rests = task.taste.pace === 'relaxed' || task.taste.kids > 0;
  if (rests || idle < longestRest) return fit;
  if (stopsIn(fit.items) >= mostStops) return fit;
  const lovesArt = task.taste.interests.includes('art_galleries');
  for (const sight of sights.slice(0, 8)) {
    // Nobody is sent to a museum to pass the time, unless it is what they came for.
    const isWelcome = lovesArt || !exhibitions.includes(sight.kind);
    if (!isWelcome || sight.best === 'evening' || sight.minutes > idle - 45) continue;
    const wider = orderDay([...fit.items, sightItem(sight, task)], task.bounds);
    if (wider && wider.cost < fit.cost + 45 && idleAfternoon(wider) < idle - 45) return wider;
  }
  // Each later day may need a quarter of its own.
  return task.areas.length > task.daysAfter ? withWalk(fit, task) : fit;
}

const isShortAndFamous = ({ minutes, tags }: Sight) =>
  minutes <= 45 && tags.includes('iconic_sites');

export const stopsIn = (items: TimedItem<DayPlace>[]) =>
  items.filter((item) => item.what.type !== 'break').length;

/** A stroll through a quarter by the sights or the hotel, where the day has room for one. */
function withWalk(fit: DayFit<DayPlace>, { areas, bounds }: DayTask): DayFit<DayPlace> {
  const spots = [bounds.hotel, ...fit.items.flatMap((item) => (item.at ? [item.at] : []))];
  const away = (area: Area) => Math.min(...spots.map((spot) => kilometres(spot, area)));
  const isSeen = (area: Area) =>
    fit.items.some(({ what, at }) => what.type === 'sight' && kilometres(at!, area) < 0.45);
  const near = areas
    .filter((area) => away(area) < 2.5 && !isSeen(area))
    .sort((a, b) => away(a) - away(b));
  for (const area of near) {
    const walk = { what: { type: 'area' as const, place: area }, at: area, minutes: 45 };
    const wider = orderDay(
      [...fit.items, { ...walk, windows: [[540, 1320]], best: 'any' }],
      bounds,
    );
    if (wider && wider.cost < fit.cost + 30) return wider;
  }
  return fit;
}

/** Restaurants for as many meals as the day may have, the best placed first. */
function seatMeals(fit: DayFit<DayPlace>, task: DayTask): DayFit<DayPlace> {
  const { city, day, taste, bounds } = task;
  let seated = fit;
  for (let left = task.tables; left > 0; left -= 1) {
    const free = task.restaurants.filter((each) => !isSeated(seated, each));
    const next = task.meals
      .map((meal) => seatMeal(seated, meal, free, day, city.country_code, taste, bounds))
      .filter((each) => each !== null)
      .sort((a, b) => a.cost - b.cost)[0];
    if (!next) break;
    seated = next;
  }
  return seated;
}

const isSeated = (fit: DayFit<DayPlace>, restaurant: Restaurant) =>
  fit.items.some((item) => item.what.type === 'restaurant' && item.what.place.id === restaurant.id);

const isAlike = (one: Sight, other: Sight) =>
  (one.kind === other.kind && kilometres(one, other) > 1.2) ||
  [one, other].every(({ kind }) => exhibitions.includes(kind));

/** The best next sights: worth a visit, and near what the day already has. */
function ranked(
  { taste, isOnly, least = 2 }: DayTask,
  open: Sight[],
  chosen: Sight[],
  worth: Map<number, number>,
  minutes: number,
): Sight[] {
  // Two museums a day are enough, unless one comes for them.
  const repeated = taste.interests.includes('art_galleries') ? 0 : 14;
  const value = (sight: Sight) => {
    const away = chosen.map((each) => kilometres(each, sight));
    const far = taste.gentle ? 1.6 : 1;
    const near = away.length === 0 ? 0 : (Math.min(...away) * 16 + Math.max(...away) * 8) * far;
    const again = chosen.some((each) => isAlike(each, sight)) ? repeated : 0;
    // Neighbours are seen together, as the Colosseum and the Forum are: one ticket, one walk.
    const isNext = away.some((km) => km < 1.2) ? 14 : 0;
    const evenings = chosen.some((each) => each.best === 'evening' && sight.best === 'evening');
    // The first sight of a day is the one worth coming for, however long it takes.
    const isFirst = chosen.length === 0;
    const length = isFirst ? 0 : Math.abs(minutes - sight.minutes) / 5;
    const long = isOnly ? Math.max(0, sight.minutes - (isFirst ? 210 : 90)) / 2 : 0;
    return worth.get(sight.id)! + isNext - near - again - length - long - (evenings ? 25 : 0);
  };
  const isThin = chosen.reduce((sum, sight) => sum + sight.minutes, 0) < 150;
  return open
    .filter((sight) => !chosen.includes(sight))
    .map((sight) => ({ sight, value: value(sight) }))
    .filter((each) => chosen.length < least || each.value > (isThin ? -70 : -40))
    .sort((a, b) => b.value - a.value || a.sight.id - b.sight.id)
    .map((each) => each.sight);
}
