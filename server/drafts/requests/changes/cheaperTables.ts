import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { mealNamed } from '../hours/mealTables';
import { kindsIn } from '../words/sightsMeant';
import type { Change } from '../plan';
import { isStill } from '../words/wholeTrip';
import { withCheaperTables } from '../../doing/cheaperTables';

/** "Cheaper restaurants" are other tables, and no other sights. */
export const cheaperTables: Change = (task) => {
  const { plain } = task;
  const meal = mealNamed(plain);
  const isDear = asks(plain, 'remove') && asks(plain, 'dear');
  if (!(isDear || asks(plain, 'cheaper')) || !(meal || asks(plain, 'food', 'tables'))) return null;
  if (kindsIn(plain).length || !isStill(placesNamed(task))) return null;
  return withCheaperTables(task, meal);
};
