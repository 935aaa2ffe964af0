import { treatAt } from '../../../doing/coffee';
import { isOn } from '../../../doing/movePlace';
import { isBehind } from '../../../hours/behind';
import type { Outcome, Work } from '../../../plan';
import type { Days, Place, When } from '../../order';
import { addNew } from './addNew';
import { onBestOf } from './bestDay';
import { eatAt } from '../eating/eatAt';
import { guidePlace, isVisited, standingOf } from '../found';
import { onAnyDay } from './onAnyDay';
import { moveThere } from './timeThere';
import { putTreat } from './putTreat';
import { setTime } from '../setTime';
import { dayBeside } from '../together/onOneDay';
import { onDays, refusedFor } from '../working';

/** A place on a day, at a time, or both: it is added, or moved there. */
export function putPlace(work: Work, place: Place, days: Days, when?: When): Outcome {
  const { plan, telling } = work;
  const meant = standingOf(plan, place, days);
  if (isVisited(plan, place) || (meant && isBehind(meant, plan, telling)))
    return refusedFor(work, 'place_behind', { place: place.name });
  const eaten = eatAt(work, place, days, when);
  if (eaten) return eaten;
  const found = guidePlace(place);
  const treat = !meant && found?.type === 'restaurant' && treatAt(found.place);
  if (treat) return putTreat(work, treat, days, when, { only: found.place });
  if (!meant) return addNew(work, place, days ?? dayBeside(plan, when), when);
  if (!days || days.includes(meant.at)) {
    if (when)
      return days ? setTime(onDays(work, days), meant, when) : onAnyDay(work, meant, place, when);
    return days ? refusedFor(work, 'nothing_changed') : isOn(work, meant);
  }
  return onBestOf(work, days, (at) => moveThere(work, meant, place, at, when), meant.stop);
}
