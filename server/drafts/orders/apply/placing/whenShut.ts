import { clockOf, windowsOn, type Window } from '../../../../planner/guide/openHours';
import { cityOf } from '../../../../planner/guide/places';
import type { Sight } from '../../../../planner/guide/places.types';
import { frameIn } from '../../../../trips/hours/stopEntries';
import { A_LOOK, isLandmark, seeFromOutside } from '../../../doing/fromOutside';
import { isDone } from '../../../doing/isDone';
import { notOff } from '../../../hours/askedHours';
import { inSteps } from '../../../hours/dayItems';
import { noticedOn } from '../../../hours/noticed';
import { cityOfDay, daysAt, type Outcome, type Work } from '../../../plan';
import type { Days, Place, When } from '../../order';
import { guidePlace, standingOf } from '../found';
import { hoursAsked, isAfterDinner, isOpenThen } from '../sunHours';
import { onDays } from '../working';
import { isHomeBound, onBestOf } from './bestDay';

/** Since when it is too late to go in, and no longer too early. */
const LATE = 1020;
/** So much sooner or later than asked for is still about that. */
const ABOUT = 120;
/** In June, the sun sets hours after a park has closed. */
const LONG_BEFORE = 240;
/** Who has tickets for an hour isn't there at another one. */
const ON_TIME = 15;
/** Who is on board before the last boat leaves sees all of it, and most of a museum is better than none. */
const [ABOARD, MOST_OF_IT] = [5, 0.7];

/** A sight, when it shall be seen, and on which days it could be, its own first. */
interface Sought {
  sight: Sight;
  when: When;
  days: number[];
  own?: number;
}
type Put = (days: Days, when: When) => Outcome;

/** The days in its town. */
const daysIn = (work: Work, { id }: Sight): number[] =>
  daysAt(work).filter((at) => cityOfDay(work.plan.days[at]!) === cityOf(id));

const openOn = ({ plan, telling }: Work, sight: Sight, at: number): Window[] =>
  windowsOn(sight, frameIn(plan.days[at]!.record.date, telling.month));

const askedOn = ({ plan, telling }: Work, { sight, when }: Sought, at: number, minutes?: number) =>
  hoursAsked(plan, at, when, telling.month, minutes ?? sight.minutes);

/** Nobody gets in any more, or yet: as the sun rises, or after dark. */
function fromOutside(work: Work, sought: Sought): Outcome | null {
  const { sight, when, days } = sought;
  if (!isLandmark(sight)) return null;
  for (const at of days) {
    const asked = askedOn(work, sought, at, A_LOOK);
    if (!asked || (asked[0] < LATE && when.sun !== 'rise')) continue;
    const isExact = asked[0] === asked[1] || when.sun === 'rise';
    const seen = seeFromOutside(work, sight, at, isExact ? asked[0] : asked);
    if (seen) return seen;
  }
  return null;
}

/** The hour of each day at which a visit can begin that is the nearest to those that were asked for, the nearest first. */
function nearestHours(work: Work, sought: Sought, most: number) {
  const { sight, days } = sought;
  const around = (least: number) =>
    days
      .flatMap((at) => {
        const [asked, open] = [askedOn(work, sought, at), openOn(work, sight, at)];
        return open.flatMap(([opens, closes]) => {
          if (!asked || closes - opens < least) return [];
          const from = Math.max(opens, Math.min(asked[0], closes - least));
          return { at, from, off: Math.max(asked[0] - from, from - asked[1], 0), open };
        });
      })
      .filter(({ off }) => off <= (sought.when.isBooked ? ON_TIME : most))
      .sort((one, other) => one.off - other.off);
  const whole = around(sight.kind === 'cruise' ? ABOARD : sight.minutes);
  return whole.length ? whole : around(inSteps(sight.minutes * MOST_OF_IT));
}

function atNearestHour(work: Work, sought: Sought, put: Put, most: number = ABOUT): Outcome | null {
  const { words } = work;
  // An hour before it sets, the sun is just the sun, unless they only want to be there then.
  const { sun, limit } = sought.when;
  if (sun === 'set' && !limit && sought.sight.kind !== 'cruise') return null;
  const ways = nearestHours(work, sought, most).map((one) => {
    const { at, from, off, open } = one;
    const then = put([at], { at: from });
    const told = words.say('open_then', {
      ...{ place: sought.sight.name, day: at + 1, time: clockOf(from) },
      hours: words.list(open.map((hours) => hours.map(clockOf).join('–'))),
    });
    // On the day on which it stands, others may move for it.
    const isOwn = at === sought.own;
    const change = 'plan' in then ? noticedOn(work.plan.days, then.plan.days) : Infinity;
    return { then, told, cost: isOwn && 'plan' in then ? 0 : change + off };
  });
  const isSo = ({ then }: (typeof ways)[number]) =>
    'refused' in then && isDone(then.refused, words);
  const same = ways.find(isSo);
  if (same) return { refused: same.told };
  const [best] = ways.sort((one, other) => one.cost - other.cost);
  if (best && 'plan' in best.then)
    return { ...best.then, told: [best.told, ...(best.then.told ?? [])] };
  return null;
}

/**
 * What is shut at the hours that were asked for is seen on a day on which it isn't, unless one was named; a tower after
 * dark, from outside; and anything else at the nearest hour.
 */
export function whenShut(
  work: Work,
  place: Place,
  days: Days,
  said: When,
  put: Put,
): Outcome | null {
  const found = guidePlace(place);
  if (found?.type !== 'sight') return null;
  const sight = found.place;
  const isIndoors = !isLandmark(sight) && sight.kind !== 'cruise';
  // No museum is open as late as that, but some are in the evening.
  const isNight = said.sun === 'dark' || isAfterDinner(said);
  const when: When = isIndoors && isNight ? { part: 'evening' } : said;
  const own = standingOf(work.plan, place, days);
  const all = { sight, when, days: daysIn(onDays(work, days), sight) };
  // Nobody comes back in the evening who has gone home.
  const isThere = (at: number) =>
    (askedOn(work, all, at)?.[0] ?? 0) < LATE || !isHomeBound(work, at);
  const isOwn = (at: number) => Number(at === own?.at);
  // Nobody gives up a free afternoon for that, unless they name it.
  const calm = days ? all.days : notOff(work.plan.days, all.days);
  const there = all.days
    .filter((at) => isThere(at) && (isOwn(at) || calm.includes(at)))
    .sort((one, other) => isOwn(other) - isOwn(one));
  const sought = { ...all, days: there, own: own?.at };
  const isShut = (at: number) => {
    const asked = askedOn(work, sought, at);
    return !!asked && !isOpenThen(openOn(work, sight, at), asked, sight.minutes, when);
  };
  const [first] = there;
  // In June a park closes as it gets dark, and is open in the evening.
  if (first === undefined || !isShut(first))
    return when === said || isAfterDinner(said) ? null : put(days, when);
  const open = there.filter((at) => !isShut(at));
  const moved = open.length ? onBestOf(work, open, (at) => put([at], when), own?.stop) : null;
  if (moved && 'plan' in moved) return moved;
  const outside = () => fromOutside(work, sought);
  const inside = (most?: number) => atNearestHour(work, sought, put, most);
  // "One evening" they rather go up sooner than stand below it.
  if (when.sun === 'set' && when.limit) return inside() ?? outside() ?? inside(LONG_BEFORE);
  return when.part ? (inside() ?? outside()) : (outside() ?? inside());
}
