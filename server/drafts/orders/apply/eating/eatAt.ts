import { isBetweenMeals, mealAt } from '../../../../planner/days/chooseMeals';
import type { Sight } from '../../../../planner/guide/places.types';
import { isForTreats } from '../../../../planner/guide/treats';
import { treatAt } from '../../../doing/coffee';
import { sitAt } from '../../../doing/sitAt';
import { mealOf } from '../../../hours/mealOf';
import type { Outcome, Work } from '../../../plan';
import type { Days, Meal, Place, When } from '../../order';
import { daysNear, onBestOf } from '../placing/bestDay';
import { guidePlace, standingOf } from '../found';
import { entryOf } from '../setTime';

const [FIRST_TABLE, FIRST_HALL, EVENING] = [660, 690, 960];

/** For which meal a restaurant is wanted; null for a coffee, or where only the table is named. */
function mealAsked({ at, part }: When): Meal | null {
  if (at !== undefined) return at < FIRST_TABLE ? null : at < EVENING ? 'lunch' : 'dinner';
  return part === 'afternoon' ? 'lunch' : part === 'evening' ? 'dinner' : null;
}

/** Who wants to have lunch at a market can. */
export const hasFood = ({ kind, tags }: Sight) =>
  kind === 'market' && tags.includes('foodie_experiences');

/** And for which one a food hall or a café is, where people also go between meals. */
const mealBetween = ({ at, part }: When): Meal | null =>
  part === 'afternoon' || (at !== undefined && (at < FIRST_HALL || isBetweenMeals(at)))
    ? null
    : mealAsked({ at, part });

/** "Lunch at Pandeli on Tuesday": the day has one lunch, and it is there. Null: it is about no meal. */
export function eatAt(
  work: Work,
  place: Place,
  days: Days,
  when: When = {},
  meal?: Meal,
): Outcome | null {
  const found = guidePlace(place);
  const isHall = found?.type === 'sight' && (meal ? hasFood(found.place) : !!mealAt(found.place));
  if (!found || (found.type !== 'restaurant' && !isHall)) return null;
  if (when.beside || when.by !== undefined || when.limit) return null;
  const own = standingOf(work.plan, place, days);
  const entry = own && entryOf(work.plan, own);
  const had = entry && mealOf(entry);
  const isCafe = found.type === 'restaurant' && isForTreats(found.place);
  const asked = isHall || isCafe ? mealBetween(when) : mealAsked(when);
  // Who eats at the market on Thursday instead of Friday still has dinner there.
  const isOpen = when.at === undefined && !when.part;
  const eaten = meal ?? asked ?? (isHall && !isOpen ? null : had);
  const on = days ?? (own ? [own.at] : isHall && meal ? daysNear(work, found) : null);
  // "Dishoom on Tuesday": who names no meal has dinner in mind.
  if (!eaten && !own && isOpen && on?.length === 1 && found.type === 'restaurant') {
    const dinner = treatAt(found.place) ? null : sitAt(work, found, on[0]!, 'dinner');
    return dinner && 'plan' in dinner ? dinner : null;
  }
  const isThere = own && on?.includes(own.at) && had === eaten;
  if (!eaten || !on?.length || isThere || own?.stop.booking) return null;
  // Who strolls over a Christmas market has dinner after it.
  if (!meal && found.type === 'sight' && eaten === 'dinner' && !found.place.indoor) return null;
  const sit = (at: number) => sitAt(work, found, at, eaten, when.at);
  // "At Felice, any day is fine": where that takes no other table's place.
  return on.length === 1 ? sit(on[0]!) : onBestOf(work, on, sit);
}
