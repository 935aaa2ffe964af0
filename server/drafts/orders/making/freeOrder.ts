import type { Days, Meal, What } from '../order';
import { ends, says, type Token, ownOf } from '../token';
import { isEaten } from '../tokens/doings';
import { whatsOf, type Told } from './whatsOf';
import { hourAt } from './when';
import { partSaid } from './whenOf';
import type { Wish } from './wishesOf';
import { A_BIT, HOUR, hourOf, isOpenDay, lengthOf, mealIn, partOf, type Making } from './wishMarks';

const isEnd = ({ is }: Token) => ends.includes(is);

/** A class or a tour, with the way there; those of the morning begin by nine. */
const [A_CLASS, MORNING] = [150, 540];

/** When something stands in the plan; null where that is on several days, or on none. */
export function hourIn(what: What, days: Days, { plan }: Told): number | null {
  const on = plan.days.filter((_, day) => !days || days.includes(day));
  const hours = on.flatMap(({ stops, meals }) => {
    if (typeof what !== 'object') return [];
    if ('meal' in what)
      return meals.flatMap(({ meal, at }) => (meal === what.meal ? (at ?? []) : []));
    return 'place' in what
      ? stops.flatMap(({ key, at }) => (key === what.place.key ? (at ?? []) : []))
      : [];
  });
  return hours.length === 1 ? hours[0]! : null;
}

/** On which day there is dinner where the time before an evening should be; -1 where there is none. */
function dinedBefore(what: What, at: number | null, long: number, { plan }: Told): number {
  if (at === null || typeof what !== 'object' || !('place' in what)) return -1;
  return plan.days.findIndex(
    ({ stops, meals }) =>
      stops.some(({ key }) => key === what.place.key) &&
      meals.some(
        ({ meal, at: from }) => meal === 'dinner' && !!from && from < at && from + 90 > at - long,
      ),
  );
}

/** "One morning" */
export const isOnePart = ({ by }: Token): boolean => by === 'number part';

/** "One free evening", "a lie-in one day", and "two free hours", but not "two hours a day": any one day will do. */
export function isOnce({ message }: Told, isHours = false): boolean {
  if (message.some(isOnePart)) return true;
  if (says(message, 'each', 'all')) return false;
  const span = message.find(({ is }) => is === 'span');
  if (span) return span.value === 1 && !(isHours && span.isA);
  return isHours || message.some(({ is, isA }) => isA && (is === 'free' || is === 'part'));
}

/** "Leave out the palace, and keep that time free", and not "the park is free" */
export const keepsFree = (message: Token[]): boolean =>
  message.some(({ is }, at) => {
    const part = message.slice(0, at);
    return is === 'free' && says(part.slice(part.findLastIndex(isEnd) + 1), 'keep', 'want');
  });

/** Who is free until then and has lunch has it before. */
const LUNCHED = 840;

/** "Yoga every morning", and not "a waltz lesson, that was always her dream" */
function isDaily({ message }: Told): boolean {
  const doing = message.findIndex(({ isDone }) => !!isDone);
  const each = message.findIndex(({ is }) => is === 'each');
  const between = message.slice(Math.min(doing, each), Math.max(doing, each));
  return each >= 0 && !between.some(isEnd);
}

/** With the way there and back. */
const AN_APPOINTMENT = 120;

/** "An appointment at five, so keep that free" is over some time, and "free from five" isn't. */
function isAppointment({ has }: Wish, { message }: Told): boolean {
  const [step] = has.from ?? [];
  if (typeof step !== 'number') return false;
  const isSaid = ({ is }: Token) => is !== '-';
  const beside = [message.slice(0, step).findLast(isSaid), message.slice(step + 1).find(isSaid)];
  const own = ownOf(message);
  const isSince = beside.some((one) =>
    /^<?(?:from|after|since|starts|to|until)$/.test(one?.is ?? ''),
  );
  // "Friends at four, so keep the rest of the day free"
  return !isSince && !says(own, 'rest') && own.some(isEnd) && own.at(-1)!.is !== 'hour';
}

/** "Thursday evening free after dinner", "lunch, and then a siesta until four", of which only the hours were heard. */
function mealBefore(until: number | undefined, { message }: Told): What | undefined {
  const own = ownOf(message);
  const said = own.filter(({ is }) => is !== '-' && is !== 'the');
  const meal = said.find(
    ({ is, value, case: role }, at) =>
      is === 'meal' &&
      (role === 'after' ||
        said[at - 1]?.is === 'after' ||
        said[at + 1]?.is === '<after' ||
        (value === 'lunch' && !role && (until ?? 0) > LUNCHED)),
  );
  return meal && { meal: meal.value as Meal };
}

/** "We'd like to rest until dinner" */
export function isUntilMeal(message: Token[]): boolean {
  const own = ownOf(message).filter(({ is }) => is !== '-');
  return own.some(
    ({ is }, at) => is === 'meal' && (own[at - 1]?.is === 'until' || own[at + 1]?.is === '<until'),
  );
}

const [NOON, EVENING] = [720, 1050];

/** "Only the morning is free", "we're only free in the morning": that is when they have time for what is planned. */
function isOnlyTimeLeft({ message }: Told): boolean {
  const own = ownOf(message);
  const free = own.findIndex(({ is }) => is === 'free');
  const begins = own.slice(0, Math.max(0, free)).findLastIndex(isEnd) + 1;
  const length = own.slice(begins).findIndex(isEnd);
  const clause = own.slice(begins, length < 0 ? undefined : begins + length);
  const isWished = says(clause, 'want', 'keep', 'can', 'put');
  return says(clause, 'only') && says(clause, 'part') && says(clause, 'we', 'is') && !isWished;
}

/** Time without plans, as a wish tells it. */
export const freeOrder: Making = (wish, days, told) => {
  const part = partOf(wish);
  if (part && isOnlyTimeLeft(told)) {
    const to = part === 'evening' ? EVENING : NOON;
    return { do: 'free', days, ...(part === 'forenoon' ? { from: NOON } : { to }) };
  }
  const [from, to] = [hourOf(wish, 'from', told), hourOf(wish, 'to', told)];
  const [heard] = whatsOf(wish.has.after, told, { on: days });
  // "A nap after lunch", "some rest between the two museums", and not "after the museum until dinner"
  const isShortRest = wish.is.includes('while') && !isUntilMeal(told.message);
  const aWhile = isShortRest ? (heard && !mealIn([heard]) ? A_BIT : HOUR) : undefined;
  // Who cooks in the evening eats that.
  // "Friday afternoon free for the spa" is all of it.
  const isAllOfIt = !!part && says(ownOf(told.message), 'free');
  const aClass = wish.activity && part !== 'evening' && !isAllOfIt ? A_CLASS : undefined;
  const minutes = lengthOf(wish, told) ?? aWhile ?? aClass;
  const [before] = whatsOf(wish.has.before, told, { on: days });
  // "Monday evening from eight"
  const said = part ?? partSaid(wish.has.from ?? wish.has.to, told);
  const use = said === 'evening' ? 'end' : said === 'forenoon' ? 'begin' : 'visit';
  const isEarly = wish.activity && part === 'forenoon';
  const since = from ? hourAt(from, use) : isEarly ? MORNING : undefined;
  // "Coffee with a friend at eleven, for an hour or so": only that is kept free.
  const length = told.message.find(({ is }) => is === 'length')?.value as number | undefined;
  const isShort = !part && isAppointment(wish, told);
  const lasts = minutes ?? length ?? (isShort ? AN_APPOINTMENT : undefined);
  const until = to ? hourAt(to, use) : since && lasts ? since + lasts : undefined;
  const isRest = part === 'evening' || (!part && !since && !!until);
  const isLate = wish.activity && part === 'evening' && !from && !isEaten(told.message);
  const dined: What | undefined = isLate ? { meal: 'dinner' } : undefined;
  const after = heard ?? (isRest ? mealBefore(until, told) : undefined) ?? dined;
  if (before) {
    const long = minutes ?? HOUR;
    const at = hourIn(before, days, told);
    const meal = mealIn([before]);
    if (at === null && !days && !says(told.message, 'each', 'all'))
      told.unclear.push({ about: 'day' });
    const activity = wish.activity && { activity: wish.activity };
    const own = dinedBefore(before, at, long, told);
    if (own >= 0) return { do: 'free', days: [own], part: 'afternoon', minutes: long, ...activity };
    // "A tasting before lunch": what stands there makes room, and not the lunch.
    if (at !== null && !(activity && meal))
      return { do: 'free', days, from: at - long, to: at, ...activity };
    return meal
      ? {
          do: 'free',
          days,
          part: meal === 'dinner' ? 'afternoon' : 'forenoon',
          minutes: long,
          ...activity,
        }
      : null;
  }
  const isOpen = isOpenDay(wish, days, told) && !since && !until && !after && (!!minutes || !!part);
  // "We'd all love a cooking class" is one of them.
  // "Not on Friday" is one of the others.
  const isAny = wish.has.on?.some((step) => step === 'not' || step === 'other') && !!days?.[1];
  // "A cooking class after the mosque" is on its day.
  const isBeside = typeof after === 'object' && 'place' in after;
  const isAClass =
    !!wish.activity && !isBeside && (isAny || isOpenDay(wish, days, told)) && !isDaily(told);
  // "More free time in Rome" is an afternoon there, and not all of its days.
  const isSome =
    !!days?.[1] && !part && !minutes && !since && !until && !after && says(told.message, 'town');
  const within = isSome ? 'afternoon' : part;
  const isAnyDay = isAClass || isSome || (isOpen && isOnce(told, !!minutes));
  return {
    do: 'free',
    days,
    ...(isAnyDay && { isOnce: true }),
    ...(wish.activity && { activity: wish.activity }),
    ...(within && { part: within }),
    ...(minutes && since === undefined && { minutes }),
    ...(since !== undefined && { from: since }),
    ...(until !== undefined && { to: since && until < since ? until + 720 : until }),
    ...(after && { after }),
  };
};
