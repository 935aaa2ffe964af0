import type { TripWords } from '../../planner/words/tripWords';
import { newInPart } from './changes/askedStops';
import { calmerDays, lateStart, lessWalking } from './changes/calmerDays';
import { cheaperDays } from './changes/cheaperDays';
import { cheaperTables } from './changes/cheaperTables';
import { coffeeBreak } from './changes/coffeeBreak';
import { freeDay, noFlights, otherHotel, seaDay } from './changes/emptyDays';
import { namesStranger, placesNamed } from './words/findNamed';
import { freeHours, noLater, noMeal } from './changes/freeHours';
import { clocksSaid } from './words/hourAsked';
import { howLong } from './changes/howLong';
import { indoors } from './changes/indoors';
import { isRefused } from './words/negated';
import { moreFood } from './changes/moreFood';
import { moreOf } from './changes/moreOf';
import { moveDates } from './changes/moveDates';
import { moveHour } from './changes/moveHour';
import { severalHours } from './changes/severalHours';
import { namedPlaces } from './changes/namedPlaces';
import { noTables } from './changes/noTables';
import { partOfDay } from './changes/partOfDay';
import { isOver, visitsOf, type Change, type Outcome, type Plan, type Task } from './plan';
import { asks, type ChangeWord } from './words/changeWords';
import { daysMeant, readDays, withOneDay } from './words/daysMeant';
import { replaceByKind } from './changes/replaceByKind';
import { dayNamed, withoutDays } from './words/daysNamed';
import { isRemark } from './words/readRequests';
import { saysMore } from './words/saysMore';
import { orderStops } from './changes/orderStops';
import { otherTables } from './changes/otherTables';
import { swapDays } from './changes/swapDays';
import { swapStops } from './changes/swapStops';
import { whichOne } from './changes/whichOne';
import { isTold } from './words/isTold';
import { isStill, otherDays, otherTowns } from './words/wholeTrip';
import { isDone } from '../doing/isDone';

/** What can be asked for. The first that a request fits answers it. */
const changes: Change[] = [
  seaDay,
  howLong,
  orderStops,
  newInPart,
  partOfDay,
  severalHours,
  moveHour,
  swapStops,
  otherTables,
  cheaperTables,
  noTables,
  coffeeBreak,
  otherTowns,
  indoors,
  replaceByKind,
  namedPlaces,
  swapDays,
  lateStart,
  noMeal,
  freeHours,
  noLater,
  freeDay,
  noFlights,
  lessWalking,
  calmerDays,
  otherHotel,
  cheaperDays,
  moreFood,
  whichOne,
  moreOf,
];

/** What a word of money or food would be taken for, where both are about tables. */
const otherThanTables: Change[] = [cheaperDays, moreFood, moreOf, noTables];

/** With an example that would work. */
export function notUnderstood({ days }: Plan, words: TripWords): string {
  const place = days.flatMap(visitsOf)[0]?.name;
  const example = place ? words.say('request_example', { place }) : words.say('which_days', {});
  return `${words.say('not_understood', {})} ${example}`;
}

/** What a request asks for on the day that it names, or else in the whole trip. */
function answerOn(task: Task): Outcome {
  const { plan, plain, words } = task;
  if (task.does) {
    const at = task.at ?? (task.daysBefore?.named?.length === 1 ? task.daysBefore.named[0]! : null);
    return task.does({ ...task, at }) ?? { refused: notUnderstood(plan, words) };
  }
  const count = plan.days.length;
  const named = dayNamed(plain, count);
  const isOpen = (change: Change) => !task.isAboutCost || !otherThanTables.includes(change);
  for (const change of changes.filter(isOpen)) {
    // "Make day 2 calmer" is about that day, but "move the tower to day 2" is not.
    const isAboutDay = ![namedPlaces, swapDays].includes(change);
    const own = task.daysBefore?.named;
    const before = own?.length === 1 ? own[0]! : null;
    const day = named === null ? before : named - 1;
    const outcome = change(
      task.at === null && isAboutDay && day !== null ? { ...task, at: day } : task,
    );
    if (outcome) return outcome;
  }
  const isAboutStop = asks(plain, 'remove', 'move');
  // "Cancel the boat", where there is none
  if (isAboutStop && saysMore(withoutDays(plain))) return { refused: words.say('which_stop', {}) };
  const isNewPlace = namesStranger(task) && !isAboutStop;
  return { refused: isNewPlace ? words.say('unknown_stop', {}) : notUnderstood(plan, words) };
}

/** The same on each of several days, or on none: what one of them has already needs no change. */
function answerOnEach(task: Task, days: number[]): Outcome {
  const { words } = task;
  let { plan } = task;
  let refusal: Outcome | null = null;
  let isChanged = false;
  const told: string[] = [];
  for (const day of days) {
    const plain = withOneDay(task.plain, day);
    const outcome = answerOn({ ...task, plan, plain, daysBefore: { named: [day], kept: [] } });
    if ('refused' in outcome) {
      if (!isDone(outcome.refused, words)) return outcome;
      refusal = outcome;
      continue;
    }
    isChanged = true;
    plan = outcome.plan;
    told.push(...(outcome.told ?? []));
  }
  return isChanged || !refusal ? { plan, told } : refusal;
}

/** "The museum is closed on Tuesday", with nothing that should come of it. */
const isOnlyState = ({ text, plain }: Task) =>
  isRemark(text) && !asks(plain, ...ordersBesides) && !clocksSaid(plain).length;
const ordersBesides = [
  'begin',
  'change',
  'cleared',
  'everything',
  'food',
  'hotel',
  'indoors',
  'instead',
  'other',
  'rain',
] as const satisfies ChangeWord[];

/** Does what has been read as one thing, on the days that go with it. */
export function answerRead(task: Task): Outcome {
  const { plan, words, telling, daysBefore } = task;
  const days = daysBefore?.named ?? [];
  const past = days.find((day) => isOver(plan.days[day]!, telling));
  if (past !== undefined) return { refused: words.say('day_over', { day: past + 1 }) };
  const whole = moveDates(task) ?? otherDays(task);
  return whole ?? (days.length > 1 ? answerOnEach(task, days) : answerOn(task));
}

/** Does what one request asks for, or says why not. */
export function answerOne(given: Task): Outcome {
  const { plan, words } = given;
  const count = plan.days.length;
  if (given.at !== null && !plan.days[given.at])
    return { refused: words.say('no_such_day', { count }) };
  if (isRefused(given)) return { refused: words.say('nothing_changed', {}) };
  const whole = otherDays(given) ?? moveDates(given);
  if (whole) return whole;
  if (isTold(given.plain) || isOnlyState(given)) return { refused: notUnderstood(plan, words) };
  const read = readDays(given);
  if ('refused' in read) return read;
  // "Don't touch day 1" alone
  if (read.kept.length && !read.saysMore) return { plan };
  const { named, kept } = daysMeant(given);
  const days = named ?? [];
  if (days.some((day) => !plan.days[day])) return { refused: words.say('no_such_day', { count }) };
  const isSwap = asks(read.plain, 'swap');
  const past = isSwap ? undefined : days.find((day) => isOver(plan.days[day]!, given.telling));
  if (past !== undefined) return { refused: words.say('day_over', { day: past + 1 }) };
  const isAboutPlace = !isStill(placesNamed(given));
  const task: Task = {
    ...given,
    at: read.named && !isSwap && !isAboutPlace ? null : given.at,
    plain: kept.length || days.length > 1 ? read.plain : read.numbered,
    daysBefore: { named, kept },
  };
  if (days.length < 2 || (isSwap && read.named))
    return answerOn({ ...task, plain: isSwap ? read.numbered : task.plain });
  if (!isAboutPlace) return answerOnEach(task, days);
  // "Move the tower from Monday to Tuesday"
  const isMove = asks(read.plain, 'move', 'change');
  return answerOn({
    ...task,
    plain: isMove ? withOneDay(read.plain, days.at(-1)!) : withoutDays(read.plain),
    daysBefore: { named: null, kept },
  });
}
