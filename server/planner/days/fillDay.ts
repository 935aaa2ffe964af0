import { kilometres, type Position } from '../guide/distance';
import type { Area, Sight } from '../guide/places.types';
import type { DayPlace, DayTask } from './dayTask.types';
import { schedule } from './schedule';
import type { DayFit, TimedItem } from './schedule.types';
import { sightItem } from './sightItem';
import { exhibitions } from './sightWorth';
import { hole, longestFree, longestGap, spread } from './spreadDay';

/** Minutes in an afternoon that people like to have for themselves. */
const longestRest = 200;
const mostStops = 6;

export const stopsIn = (items: TimedItem<DayPlace>[]) =>
  items.filter((item) => item.what.type !== 'break').length;

/** Whoever sees this sight sees the quarter. */
export const isIn = (area: Area, sight: Position) => kilometres(sight, area) < 0.45;

/** A stroll through a quarter by the sights or the hotel, where the day has room for one. */
export function withWalk(fit: DayFit<DayPlace>, { areas, bounds }: DayTask): DayFit<DayPlace> {
  const spots = [bounds.hotel, ...fit.items.flatMap((item) => (item.at ? [item.at] : []))];
  const away = (area: Area) => Math.min(...spots.map((spot) => kilometres(spot, area)));
  const isSeen = (area: Area) =>
    fit.items.some(
      ({ what, at }) =>
        (what.type === 'sight' && isIn(area, at!)) || (what.type === 'area' && what.place === area),
    );
  const near = areas
    .filter((area) => away(area) < 2.5 && !isSeen(area))
    .sort((a, b) => away(a) - away(b));
  for (const area of near) {
    const walk = { what: { type: 'area' as const, place: area }, at: area, minutes: 45 };
    const wider = schedule(
      [...fit.items, { ...walk, windows: [[540, 1320]], best: 'any' }],
      bounds,
    );
    if (wider && wider.cost < fit.cost + 30) return wider;
  }
  return fit;
}

/** The longest time between lunch and dinner in which nothing is planned. */
function idleAfternoon({ items }: DayFit<DayPlace>): number {
  const idle = items.slice(1).map((item, at) => (item.from > 840 ? item.from - items[at].to : 0));
  return Math.max(0, ...idle);
}

/**
 * Another sight, or a quarter to stroll through, for who would sit in the hotel from two to seven.
 * Children are glad to.
 */
export function withAfternoon(
  fit: DayFit<DayPlace>,
  sights: Sight[],
  task: DayTask,
): DayFit<DayPlace> {
  const idle = idleAfternoon(fit);
  const rests = task.taste.pace === 'relaxed' || task.taste.kids > 0;
  if (rests || idle < longestRest) return fit;
  if (stopsIn(fit.items) >= mostStops) return fit;
  const lovesArt = task.taste.interests.includes('art_galleries');
  for (const sight of sights.slice(0, 8)) {
    // Nobody is sent to a museum to pass the time, unless it is what they came for.
    const isWelcome = lovesArt || !exhibitions.includes(sight.kind);
    if (!isWelcome || sight.best === 'evening' || sight.minutes > idle - 45) continue;
    const wider = schedule([...fit.items, sightItem(sight, task)], task.bounds);
    if (wider && wider.cost < fit.cost + 45 && idleAfternoon(wider) < idle - 45) return wider;
  }
  // Each later day may need a quarter of its own.
  return task.areas.length > task.daysAfter ? withWalk(fit, task) : fit;
}

/** How often a day has nothing planned for long, from its beginning on. */
const restsIn = (items: TimedItem<DayPlace>[], { start }: DayTask['bounds']): number =>
  items.filter((item, at) => item.from - (items[at - 1]?.to ?? start) > longestFree).length;

/** So many of them are welcome, and one on a day that begins with a journey. */
const WELCOME = 2;
const lateStart = 660;

/**
 * The day without a hole, and with no more rests than are welcome: with its visits further apart, in another
 * order, or with a stroll or two.
 */
export function withoutHoles(fit: DayFit<DayPlace>, task: DayTask): DayFit<DayPlace> {
  const walk = (from: DayFit<DayPlace>) =>
    stopsIn(from.items) < mostStops ? withWalk(from, task) : from;
  const options = [
    () => fit,
    () => schedule(fit.items, { ...task.bounds, longestWait: 150 }),
    () => walk(fit),
    () => walk(walk(fit)),
  ];
  let best = { ...fit, items: spread(fit.items) };
  const welcome = task.bounds.start < lateStart ? WELCOME : 1;
  const emptiness = ({ items }: DayFit<DayPlace>) =>
    (longestGap(items) < hole ? 0 : 10) + Math.max(welcome, restsIn(items, task.bounds));
  for (const option of options) {
    if (emptiness(best) === welcome) break;
    const next = option();
    const other = next && { ...next, items: spread(next.items) };
    if (other && emptiness(other) < emptiness(best)) best = other;
  }
  return best;
}
