import { kilometres } from '../../../planner/guide/distance';
import { placeById } from '../../../planner/guide/places';
import type { Place } from '../../order';

/** In kilometres: a church and the square before it. */
const BESIDE = 0.3;

/** Whether two places of the guide stand side by side. */
export function isBeside(one: Place, other: Place): boolean {
  const [spot, next] = [one, other].map(
    ({ key }) => placeById(Number(key.replace('d:', '')))?.place,
  );
  return !!spot && !!next && kilometres(spot, next) < BESIDE;
}
