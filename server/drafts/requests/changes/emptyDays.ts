import { has } from '../../../planner/words/lexicon';
import { plainText } from '../../../planner/words/plainText';
import { stopsOf } from '../../draftDays';
import { withStopsInOrder } from '../../writeDay';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { clocksSaid, countsTime } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import { sightsMeant } from '../words/sightsMeant';
import { daysAt, isAtSea, type Change } from '../plan';
import { dayNamed, withoutDays } from '../words/daysNamed';
import { isAllGone } from '../words/saysMore';
import { isStill } from '../words/wholeTrip';
import { withoutPlans } from '../../doing/withoutPlans';
import { whyFlights } from '../../doing/flights';

/** A day without plans, in the hotel or wherever one likes. */
export const freeDay: Change = (task) => {
  const { plain, text, at, words, plan } = task;
  const atHotel = asks(plain, 'hotel') && (asks(plain, 'rest') || has(plain, 'relaxed'));
  // "Free things to do" are none for a day.
  // "Monday lunch free" is about an hour of it.
  const isPart = mealNamed(plain) !== null || clocksSaid(plain).length > 0 || countsTime(plain);
  const isFree =
    at !== null && !isPart && asks(plain, 'free') && !asks(plain, 'cheaper', 'food', 'more');
  // "Cancel Thursday" leaves it empty, and "remove day 2" would make the trip shorter.
  const isCalledOff =
    at !== null &&
    !asks(plain, 'calmer', 'lessWalking') &&
    dayNamed(plain, plan.days.length) !== null &&
    dayNamed(plainText(text), plan.days.length) === null &&
    isAllGone(withoutDays(plain)) &&
    isStill(placesNamed(task));
  if (!atHotel && !isFree && !isCalledOff && !asks(plain, 'freeDay')) return null;
  return at === null
    ? { refused: words.say('which_day', {}) }
    : withoutPlans(task, at, atHotel ? 'nothing_but_rest' : 'nothing_planned');
};

/** A cruise day without a port, between two nights aboard. */
export const seaDay: Change = (task) => {
  const { plain, plan, words, telling } = task;
  if (!asks(plain, 'seaDay')) return null;
  const isAboard = (index: number) => !!plan.days[index]?.record.overnight_aboard;
  const at = daysAt(task)
    .filter((index) => isAboard(index) && isAboard(index - 1) && !isAtSea(plan.days[index]!))
    .sort((a, b) => stopsOf(plan.days[a]!).length - stopsOf(plan.days[b]!).length)[0];
  if (at === undefined) return { refused: words.say('no_sea_day', {}) };
  const day = plan.days[at]!;
  const atSea = { ...day, record: { ...day.record, at_sea: true } };
  return { plan: { ...plan, days: plan.days.with(at, withStopsInOrder(atSea, [], telling)) } };
};

export const noFlights: Change = (task) =>
  asks(task.plain, 'flights') && asks(task.plain, 'remove') ? whyFlights(task) : null;

/** "A cheaper hotel" is no cheaper day, unlike "a cheaper restaurant near the hotel". */
export const otherHotel: Change = ({ plain, words }) => {
  const isAboutDay = asks(plain, 'food', 'begin', 'earlier', 'later') || !!sightsMeant(plain);
  return asks(plain, 'hotel') && !isAboutDay
    ? { refused: words.say('nights_elsewhere', {}) }
    : null;
};
