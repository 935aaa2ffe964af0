import { serving, treatAt } from '../../../doing/coffee';
import { isLook, seeFromOutside } from '../../../doing/fromOutside';
import { isDone } from '../../../doing/isDone';
import { isOn } from '../../../doing/movePlace';
import { isBehind } from '../../../hours/behind';
import { cityOf } from '../../../../planner/guide/places';
import { cityOfDay, daysAt, type Outcome, type Work } from '../../../plan';
import type { Days, Place, When } from '../../order';
import { addNew } from './addNew';
import { isHomeBound, onBestOf } from './bestDay';
import { eatAt } from '../eating/eatAt';
import { foundOn, guidePlace, isVisited, standingOf } from '../found';
import { onAnyDay, withEvening } from './onAnyDay';
import { moveThere } from './timeThere';
import { putTreat } from './putTreat';
import { setTime } from '../setTime';
import { whenShut } from './whenShut';
import { dayBeside } from '../together/onOneDay';
import { onDays, refusedFor } from '../working';

/** A place on a day, at a time, or both: it is added, or moved there. */
export function putPlace(work: Work, place: Place, days: Days, when?: When): Outcome {
  const put = placed(work, place, days, when);
  if ('plan' in put || !when || isDone(put.refused, work.words)) return put;
  return whenShut(work, place, days, when, (on, then) => placed(work, place, on, then)) ?? put;
}

const EVENING = 1080;

/** "An hour later" is said of the tower after dark, also where they go up by day. */
function lookLater(work: Work, place: Place, days: Days, when: When = {}): Outcome | null {
  const { at: hour, by } = when;
  if (by === undefined && (hour ?? 0) < EVENING) return null;
  const [look] = foundOn(work.plan, { place }, null).filter(({ entry }) => isLook(entry));
  if (!look?.entry.stop || look.entry.from === null) return null;
  const { entry, at } = look;
  if (!days || days.includes(at)) return setTime(work, { stop: entry.stop!, at }, when);
  const found = guidePlace(place);
  const from = hour ?? entry.from! + by!;
  return found?.type === 'sight' ? seeFromOutside(work, found.place, days[0]!, from) : null;
}

/** "We'd like to hear fado": where no day has a gap for a restaurant, one has dinner there. */
function dinnerThere(work: Work, place: Place, when?: When): Outcome | null {
  const found = guidePlace(place);
  if (found?.type !== 'restaurant') return null;
  const evenings = daysAt(work).filter(
    (at) => cityOfDay(work.plan.days[at]!) === cityOf(found.place.id) && !isHomeBound(work, at),
  );
  const eaten = eatAt(work, place, evenings, { part: 'evening', ...when });
  return eaten && 'plan' in eaten ? eaten : null;
}

function placed(work: Work, place: Place, days: Days, when?: When): Outcome {
  const { plan, telling } = work;
  const meant = standingOf(plan, place, days);
  if (isVisited(plan, place) || (meant && isBehind(meant, plan, telling)))
    return refusedFor(work, 'place_behind', { place: place.name });
  const look = lookLater(work, place, days, when);
  if (look) return look;
  const found = guidePlace(place);
  const isDrink = work.isDrink && found?.type === 'restaurant' && serving('bar')(found.place);
  const eaten = isDrink ? null : eatAt(work, place, days, when);
  if (eaten) return eaten;
  // White sausages before noon are no dinner, in whichever house.
  const isEarly = when?.part === 'forenoon' && 'cafe';
  const treat =
    !meant && found?.type === 'restaurant' && (isDrink ? 'bar' : (treatAt(found.place) ?? isEarly));
  if (treat) return putTreat(work, treat, days, when, { only: found.place });
  if (!meant) {
    const eaten = () => (days ? null : dinnerThere(work, place, when));
    const seated = when?.part === 'evening' ? eaten() : null;
    if (seated) return seated;
    const added = addNew(work, place, days ?? dayBeside(plan, when), when);
    return ('refused' in added && eaten()) || added;
  }
  if (!days || days.includes(meant.at)) {
    if (when)
      return days ? setTime(onDays(work, days), meant, when) : onAnyDay(work, meant, place, when);
    return days ? refusedFor(work, 'nothing_changed') : isOn(work, meant);
  }
  return onBestOf(
    work,
    withEvening(plan, days, when),
    (at) => moveThere(work, meant, place, at, when),
    meant.stop,
  );
}
