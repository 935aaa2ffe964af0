import { daylight } from '../guide/daylight';
import { windowsOn, type DayFrame, type Window } from '../guide/openHours';
import type { CityRecord, Sight } from '../guide/places.types';
import { mealAt, tableTime, within } from './chooseMeals';
import type { DayPlace, DayTask } from './dayTask.types';
import type { DayItem } from './schedule.types';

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

/** When a sight can be visited: what lies outdoors also needs light. */
export const visitable = (sight: Sight, city: CityRecord, day: DayFrame): Window[] =>
  needsLight(sight) ? within(windowsOn(sight, day), daylight(city, day)) : windowsOn(sight, day);

export function sightItem(
  sight: Sight,
  { day, city, taste }: Pick<DayTask, 'day' | 'city' | 'taste'>,
): DayItem<DayPlace> {
  const meal = mealAt(sight, taste.diets);
  const open = visitable(sight, city, day);
  const atTable = meal ? within(open, tableTime(meal, city.country_code, taste)) : [];
  return {
    what: { type: 'sight', place: sight },
    at: sight,
    minutes: sight.minutes,
    windows: atTable.length > 0 ? atTable : open,
    best: sight.best,
  };
}
