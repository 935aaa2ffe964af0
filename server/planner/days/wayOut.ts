import type { DayPlace } from './dayTask.types';
import type { TimedItem } from './schedule.types';

type Item = TimedItem<DayPlace>;

const minutesOut = (item?: Item) =>
  item?.what.type === 'day_trip' ? item.what.place.travel_minutes : undefined;

/** How long the way out of town to a place takes, or back from there to it. */
export function wayOut(item: Item, items: Item[]): number | undefined {
  const before = items.slice(0, items.indexOf(item)).findLast(({ what }) => what.type !== 'break');
  return minutesOut(item) ?? minutesOut(before);
}
