import type { Days, Meal, Order, Part, What } from '../order';
import type { NamedPlace } from '../placeNames';
import { stopsOn } from '../seenPlan';
import { ends, isEachTown, says, ownOf } from '../token';
import { isOnePart } from './freeOrder';
import { dayNamed } from './once';
import { asTheyLike, easedBy, withoutReason } from './qualities';
import { whatsOf, type Told } from './whatsOf';
import { mealAt, NOON } from './when';
import { whenOf } from './whenOf';
import { hourOf, mealIn, partOf, type Making } from './wishMarks';
import type { Wish } from './wishesOf';

type Put = Extract<Order, { do: 'put' }>;

/** "A different museum on Tuesday": in place of the one that is there. */
function otherThan(what: What[], on: Days, { message, plan }: Told): What[] {
  const [one, ...more] = what;
  const words = message.filter(({ is }) => is !== '-');
  const isOther = words.some(
    ({ is, isA }, at) => is === 'other' && isA && words[at + 1]?.is === 'kind',
  );
  if (!isOther || !on || more.length || typeof one !== 'object' || !('kind' in one)) return [];
  const there = stopsOn(plan, on).filter(({ stop }) => stop.kinds.includes(one.kind));
  return there.length === 1
    ? there.map(({ stop: { key, name } }) => ({ place: { key, name } }))
    : [];
}

/** "Add one market" is any. */
const anyOne = (what: What): What =>
  typeof what === 'object' && 'kind' in what && what.count === 1 ? { kind: what.kind } : what;

/** "Put the museum back": nothing else is said of it, and the day of the last message was another matter. */
function isPutBack({ is, has: { on = [], ...has } }: Wish, { message, isAnew }: Told): boolean {
  const since = message.findLastIndex((token) => token.is === '|');
  const isBefore = on.every((step) => typeof step === 'number' && step < since);
  return !is.length && Object.keys(has).length === 1 && isBefore && !isAnew;
}

/** "Skip the museum", and then "a walk instead": of that one, and of no other museum. */
const isOfLast = ({ has: { instead = [] } }: Wish, { message }: Told): boolean =>
  instead.every(
    (step) => step === 'own' || Number(step) < message.findLastIndex(({ is }) => is === '|'),
  );

/**
 * "Two museums on Friday are a lot, can one go to another day?", "move one of the museums to Sunday": the last of the day
 * that has the most of them, and no new one.
 */
function oneOfThem(what: What[], wish: Wish, { message, plan }: Told): What[] {
  const [one, ...more] = what;
  const [link, ...days] = wish.has.on ?? [];
  const isAway = link === 'not';
  const day = isAway ? days[0] : link;
  const on = typeof day === 'number' ? message[day]?.value : undefined;
  if (typeof one !== 'object' || !('kind' in one) || more.length || !Array.isArray(on)) return what;
  const isOneOf = message.some(({ is, isA, value }) => is === 'kinds' && isA && value === one.kind);
  if (isAway ? !one.count : !isOneOf) return what;
  const there = [...plan.days.keys()]
    .filter((at) => on.includes(at) === isAway)
    .map((at) => stopsOn(plan, [at]).filter(({ stop }) => stop.kinds.includes(one.kind)))
    .sort((some, others) => others.length - some.length);
  const last = there[0]?.at(-1)?.stop;
  return last ? [{ place: { key: last.key, name: last.name } }] : what;
}

/** What shall be in the plan: a table at eight is for dinner. */
function wanted(wish: Wish, on: Days, told: Told): What[] {
  const isBack = isPutBack(wish, told);
  const to = whenOf(wish, [], on, { ...told, unclear: [] }) ? null : on;
  const named = whatsOf(wish.has.what, told, { on: null, isNew: true, isBack, to });
  const what = oneOfThem(named, wish, told).map(anyOne);
  const hour = hourOf(wish, 'at', told);
  const isTable = what.length === 1 && what[0] === 'tables';
  return isTable && (hour ?? partOf(wish) === 'evening')
    ? [{ meal: hour ? mealAt(hour) : 'dinner' }]
    : what;
}

function nearOf({ has: { near = [] } }: Wish, told: Told): Put['near'] {
  const isHotel = near.some(
    (step) => typeof step === 'number' && told.message[step]?.is === 'hotel',
  );
  return isHotel ? 'hotel' : whatsOf(near, told, { on: null })[0];
}

/** "Not on Wednesday", and then "lunch somewhere near the gallery": on the one day on which they are there. */
function dayNear(near: Put['near'], on: Days, { plan }: Told): Days {
  const what = near && near !== 'hotel' ? [near] : [];
  const there = on && on.length > 1 ? dayNamed(plan, [{ do: 'keep', days: null, what }]) : null;
  return there && on?.includes(there[0]!) ? there : on;
}

const isGone = (what: What, { plan: { gone = [] } }: Told) =>
  typeof what === 'object' &&
  'place' in what &&
  gone.some(({ stop }) => stop.key === what.place.key);

/** "Move the castle", "change the time of lunch": it isn't said to when. */
function isMovedOnly(what: What[], { has }: Wish, { message, plan }: Told): boolean {
  const isMoved = says(message, 'anew', 'move', 'turn', 'other');
  const isStanding = what.some(
    (one) =>
      typeof one === 'object' &&
      'place' in one &&
      plan.days.some(({ stops }) => stops.some(({ key }) => key === one.place.key)),
  );
  const isMeal = what.length === 1 && !!mealIn(what);
  return isMeal || (isMoved && (isStanding || !!has.what?.includes('own')));
}

/** "Ice cream after lunch every day" */
function isDaily(what: What[], { message }: Told): boolean {
  const own = ownOf(message);
  const isEach = own.some((token) => token.is === 'each' && !isEachTown(token));
  return isEach && what.every((one) => typeof one === 'object' && 'kind' in one);
}

/** "Lunch at the market", "lunch at Café Central": it is had there. Who goes there after lunch, or has that elsewhere, names it otherwise. */
function mealThere(wish: Wish, { message }: Told): What[] {
  const [place, ...more] = wish.has.what ?? [];
  const token = typeof place === 'number' ? message[place] : undefined;
  const kinds = (token?.value as NamedPlace | undefined)?.kinds ?? [];
  const isSince = partOf(wish) === 'afternoon';
  // Lunch in a restaurant is all that "in the afternoon" can be there; in a café, it isn't.
  const isFood = kinds.includes('market') || (isSince && kinds.includes('table'));
  if (token?.is !== 'place' || !isFood || more.length) return [];
  const own = ownOf(message);
  // "For lunch, not dinner"
  const [meal, ...others] = own.filter(
    ({ is }, at) => is === 'meal' && !/^(?:no|not|instead)$/.test(own[at - 1]?.is ?? ''),
  );
  const isNamed = Object.values(wish.has)
    .flat()
    .some((step) => step === 'lunch' || step === 'dinner' || message[step as number] === meal);
  if (!meal || others.length || isNamed) return [];
  const [from = 0, to] = [own.indexOf(token), own.indexOf(meal)].sort((one, next) => one - next);
  const isBeside = from >= 0 && !says(own.slice(from, to), ...ends, 'hour');
  // "It's the food hall. Maybe for lunch?" is heard as the afternoon.
  return isBeside || (isSince && !says(own, 'part')) ? [{ meal: meal.value as Meal }] : [];
}

/** "We'll eat right after the museum", which is over by noon: that is lunch. */
function mealAfter(what: What[], when: Put['when'], { message, plan }: Told): What[] {
  const own = ownOf(message);
  const there = when?.beside?.what;
  if (when?.beside?.side !== 'after' || says(own, 'meal', 'part') || what.length > 1) return what;
  const key = typeof there === 'object' && 'place' in there ? there.place.key : null;
  const stop = plan.days.flatMap(({ stops }) => stops).find((one) => one.key === key);
  return mealIn(what) === 'dinner' && stop?.at && stop.at < NOON ? [{ meal: 'lunch' }] : what;
}

/** "A beach afternoon on Friday", of which only the beach was heard */
function partBehind({ has }: Wish, { message }: Told): Put['when'] {
  const [step, ...more] = has.what ?? [];
  const next = typeof step === 'number' && !more.length ? message[step + 1] : undefined;
  return next?.is === 'part' && message[step as number]!.is === 'kind'
    ? { part: next.value as Part }
    : undefined;
}

const SOMEWHERE = JSON.stringify([{ kind: 'stop' }]);

/** Something shall be in the plan, at another time or on another day. */
export const putOrder: Making = (wish, on, told) => {
  const old = whatsOf(wish.has.instead, told, { on, isBack: isOfLast(wish, told) });
  const named = [
    ...asTheyLike(withoutReason(wanted(wish, on, told), wish, told), wish, told),
    ...mealThere(wish, told),
  ];
  const instead = old.length ? old : otherThan(named, on, told);
  const near = nearOf(wish, told);
  const isBack = isPutBack(wish, told) && named.every((what) => isGone(what, told));
  const days = isBack ? null : dayNear(near, on, told);
  const when = whenOf(wish, named, days, told) ?? partBehind(wish, told);
  // "The Forum? Do it first, and then the Colosseum": it doesn't come after itself.
  const beside = when?.beside && JSON.stringify(when.beside.what);
  if (named.some((one) => JSON.stringify(one) === beside)) return null;
  // "The sunset, please": from wherever one sees it.
  const isAnywhere = !named.length || JSON.stringify(named) === SOMEWHERE;
  const what: What[] =
    when?.sun && isAnywhere ? [{ kind: 'viewpoint' }] : mealAfter(named, when, told);
  if (!what.length) return null;
  const isOpen = !when && !days && !near && !instead.length;
  if (isOpen && isMovedOnly(what, wish, told)) told.unclear.push({ about: 'when' });
  // "Really early one morning, at seven or so"
  const isOnce = !days && when?.at !== undefined && told.message.some(isOnePart);
  const isEachDay = !days && !instead.length && isDaily(what, told);
  const order: Put = {
    do: 'put',
    days: isEachDay ? [...told.plan.days.keys()] : days,
    what,
    ...(when && { when }),
    ...(instead.length && { instead }),
    ...(near && { near }),
    ...(isOnce && { isOnce }),
  };
  return easedBy(order, on) ?? order;
};
