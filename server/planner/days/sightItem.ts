import { daylight } from '../guide/daylight';
import { windowsOn } from '../guide/openHours';
import type { Sight } from '../guide/places.types';
import { mealAt, tableTime, within } from './chooseMeals';
import type { DayPlace, DayTask } from './dayTask.types';
import type { DayItem } from './orderDay';

const outdoors = [
  'beach',
  'cruise',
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

export function sightItem(
  sight: Sight,
  { day, city, taste }: Pick<DayTask, 'day' | 'city' | 'taste'>,
): DayItem<DayPlace> {
  const meal = mealAt(sight, taste.diets);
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
