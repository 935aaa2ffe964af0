import { kilometres } from '../guide/distance';
import type { Area, Sight } from '../guide/places.types';
import type { DayPlace, DayTask } from './dayTask.types';
import { orderDay, type DayFit, type TimedItem } from './orderDay';
import { sightItem } from './sightItem';
import { exhibitions } from './sightWorth';
import { hole, longestGap, spread } from './spreadDay';

const mostStops = 6;

export const stopsIn = (items: TimedItem<DayPlace>[]) =>
  items.filter((item) => item.what.type !== 'break').length;

/** A stroll through a quarter by the sights or the hotel, where the day has room for one. */
export function withWalk(fit: DayFit<DayPlace>, { areas, bounds }: DayTask): DayFit<DayPlace> {
  const spots = [bounds.hotel, ...fit.items.flatMap((item) => (item.at ? [item.at] : []))];
  const away = (area: Area) => Math.min(...spots.map((spot) => kilometres(spot, area)));
  const isSeen = (area: Area) =>
    fit.items.some(
      ({ what, at }) =>
        (what.type === 'sight' && kilometres(at!, area) < 0.45) ||
        (what.type === 'area' && what.place === area),
    );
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

const isBeforeEvening = (sight: Sight) => sight.best !== 'evening';

/** The day without a hole: with its visits further apart, or else with one more or a stroll. */
export function withoutHoles(
  fit: DayFit<DayPlace>,
  sights: Sight[],
  task: DayTask,
): DayFit<DayPlace> {
  const isWhole = ({ items }: DayFit<DayPlace>) => longestGap(items) < hole;
  const spaced = { ...fit, items: spread(fit.items) };
  if (isWhole(spaced)) return spaced;
  const other = orderDay(fit.items, { ...task.bounds, longestWait: 150 });
  const reordered = other && { ...other, items: spread(other.items) };
  if (reordered && isWhole(reordered)) return reordered;
  const gap = longestGap(spaced.items);
  if (stopsIn(fit.items) >= mostStops) return spaced;
  const isBetter = (wider: DayFit<DayPlace> | null) =>
    wider && wider.cost < fit.cost + 45 && longestGap(spread(wider.items)) < Math.min(hole, gap);
  const lovesArt = task.taste.interests.includes('art_galleries');
  // Nobody is sent to a museum to pass the time, unless it is what they came for.
  const isWelcome = ({ kind }: Sight) => lovesArt || !exhibitions.includes(kind);
  for (const sight of sights.filter(isBeforeEvening).filter(isWelcome).slice(0, 8)) {
    const wider = orderDay([...fit.items, sightItem(sight, task)], task.bounds);
    if (isBetter(wider)) return { ...wider!, items: spread(wider!.items) };
  }
  // Each later day may need a quarter of its own.
  const wider = task.areas.length > task.daysAfter ? withWalk(fit, task) : fit;
  return { ...wider, items: spread(wider.items) };
}
