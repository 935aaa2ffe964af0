import { interestPatterns } from '../../planner/words/lexicon';
import { plainText } from '../../planner/words/plainText';
import { tripWords, type TripWords } from '../../planner/words/tripWords';
import type { StoredDay } from '../../trips/trips';
import { knownPlace } from '../../trips/hours/stopEntries';
import { changesTo } from '../draftDays';
import type { DraftRun } from '../draftRun';
import { calmerDays, lateStart, lessWalking } from './calmerDays';
import { cheaperDays } from './cheaperDays';
import { dayChanges, sayChanges, warningsOn } from './dayChanges';
import { freeDay, noFlights, otherHotel, seaDay } from './emptyDays';
import { namesStranger, partsMissed, placesNamed } from './findNamed';
import { freeHours, noLater, noMeal } from './freeHours';
import { howLong } from './howLong';
import { indoors } from './indoors';
import { mealNamed } from './mealTables';
import { isRefused } from './negated';
import { moreFood } from './moreFood';
import { moreOf, sightsMeant } from './moreOf';
import { moveDates } from './moveDates';
import { isPutOff, moveHour } from './moveHour';
import { namedPlaces } from './namedPlaces';
import { openPlan } from './behind';
import { isOver, visitsOf, type Change, type Outcome, type Plan, type Task } from './plan';
import { asks, languageOfRequest, type ChangeWord } from './changeWords';
import { dateInWords, numberedDays } from './numberedDays';
import { replaceByKind } from './replaceByKind';
import { dayNamed, readRequests, withoutDays, type Request } from './readRequests';
import { saysMore } from './saysMore';
import { orderStops } from './orderStops';
import { otherTables } from './otherTables';
import { swapDays } from './swapDays';
import { swapStops } from './swapStops';
import { whichOne } from './whichOne';
import { isStill, otherDays, otherTowns } from './wholeTrip';

/** What can be asked for. The first that a request fits answers it. */
const changes: Change[] = [
  seaDay,
  howLong,
  orderStops,
  moveHour,
  swapStops,
  otherTables,
  otherTowns,
  indoors,
  replaceByKind,
  namedPlaces,
  swapDays,
  lateStart,
  moveDates,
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

/** With an example that would work. */
function notUnderstood({ days }: Plan, words: TripWords): string {
  const place = days.flatMap(visitsOf)[0]?.name;
  const example = place ? words.say('request_example', { place }) : words.say('which_days', {});
  return `${words.say('not_understood', {})} ${example}`;
}

/** "Start on 8 May" moves the trip; "more museums on 8 May" is about a day of it. */
const isAboutTrip = ({ plain }: Task) =>
  !asks(plain, ...doneOnDays) && !interestPatterns.some(([, pattern]) => pattern.test(plain));
const doneOnDays: ChangeWord[] = [
  'add',
  'more',
  'remove',
  'replace',
  'calmer',
  'cheaper',
  'food',
  'free',
  'freeDay',
  'lateStart',
  'lessWalking',
];

/** `sameDay` is the day that the sentence has named before, from 1. */
function answer(given: Task, sameDay: number | null): Outcome {
  const { plan, words } = given;
  const count = plan.days.length;
  if (given.at !== null && !plan.days[given.at])
    return { refused: words.say('no_such_day', { count }) };
  if (isRefused(given)) return { refused: words.say('nothing_changed', {}) };
  const whole = otherDays(given);
  if (whole) return whole;
  const isPast = (at: number) => isOver(plan.days[at]!, given.telling);
  const pastDay = (at: number) => ({ refused: words.say('day_over', { day: at + 1 }) });
  if (given.at !== null && isPast(given.at)) return pastDay(given.at);
  const numbered = numberedDays(given);
  if ('refused' in numbered) {
    const { inPlan, others } = placesNamed(given);
    const isFree = !inPlan.length && !others.length && isAboutTrip(given);
    return (isFree ? moveDates(given) : null) ?? numbered;
  }
  const task = { ...given, ...numbered };
  const { plain } = task;
  for (const change of changes) {
    if (change === moveDates) {
      const moved = plain === given.plain || isAboutTrip(given) ? moveDates(given) : null;
      if (moved) return moved;
      continue;
    }
    // "Make day 2 calmer" is about that day, but "move the tower to day 2" is not.
    const isAboutDay = ![namedPlaces, swapDays].includes(change);
    const day = task.at === null && isAboutDay ? (dayNamed(plain, count) ?? sameDay) : null;
    if (day !== null && !plan.days[day - 1])
      return { refused: words.say('no_such_day', { count }) };
    if (day !== null && isPast(day - 1)) return pastDay(day - 1);
    const outcome = change(day === null ? task : { ...task, at: day - 1 });
    if (outcome) return outcome;
  }
  const isAboutStop = asks(plain, 'remove', 'move');
  // "Cancel the boat", where there is none
  if (isAboutStop && saysMore(withoutDays(plain))) return { refused: words.say('which_stop', {}) };
  const isNewPlace = namesStranger(task) && !isAboutStop;
  return { refused: isNewPlace ? words.say('unknown_stop', {}) : notUnderstood(plan, words) };
}

/** The day that a request names, from 1. */
function dayOf(task: Task): number | null {
  const numbered = numberedDays(task);
  return 'plain' in numbered ? dayNamed(numbered.plain, task.plan.days.length) : null;
}

/** "Drop it" with the name of the museum that the remark before was about. */
function withRemark(task: Task): Task {
  const { text, plain, remark } = task;
  const isInstead = asks(plain, 'replace', 'change', 'other', 'instead');
  if (!remark || !(isInstead || asks(plain, 'remove', 'move'))) return task;
  const { inPlan } = placesNamed({ ...task, text: remark, plain: plainText(remark) });
  const isTable = inPlan.some(({ stop }) => knownPlace(stop)?.type === 'restaurant');
  const isMeal = mealNamed(plain) !== null || asks(plain, 'food');
  const isOfKind = !!sightsMeant(plain) && !isInstead;
  if (inPlan.length !== 1 || isOfKind || (isMeal && !isTable)) return task;
  if (!isStill(placesNamed(task))) return task;
  // A capital in a sentence would be a name.
  const whole = `${inPlan[0]!.stop.name}, ${text.charAt(0).toLowerCase()}${text.slice(1)}`;
  return { ...task, text: whole, plain: plainText(whole) };
}

/** The only day that has lost something, from 1: what is added next takes its place. */
function dayEmptied(before: Plan, after: Plan): number | null {
  const days = after.days.flatMap((day, at) =>
    visitsOf(day).length < visitsOf(before.days[at]!).length ? [at + 1] : [],
  );
  return days.length === 1 ? days[0]! : null;
}

/** What has left the plan. */
const goneFrom = (before: Plan, after: Plan): string[] => {
  const kept = after.days.flatMap(visitsOf).map(({ stop_key }) => stop_key);
  const keys = before.days.flatMap(visitsOf).flatMap(({ stop_key }) => stop_key ?? []);
  return keys.filter((key) => !kept.includes(key));
};

interface Asked extends Pick<Task, 'plan' | 'telling' | 'words' | 'today' | 'newRow'> {
  message: string;
  /** The trip's own days. The request builds on those of the draft. */
  trip: StoredDay[];
  /** The plan before its last change, if there was one. */
  before?: Plan;
}

export interface Answered {
  result: DraftRun['result'];
  /** Numbers of the days that have changed. */
  days: number[];
  reply: string;
}

/** "Put it back as it was", and not "put lunch back as it was" */
const isUndo = (task: Task) =>
  asks(task.plain, 'undo') &&
  !asks(task.plain, 'food') &&
  !sightsMeant(task.plain) &&
  isStill(placesNamed(task));

/** Whoever writes French reads French, whatever the app speaks. */
const wordsOfMessage = (requests: Request[], own: TripWords) =>
  tripWords(languageOfRequest(requests.map(({ plain }) => plain).join(' '), own.language));

const refusal = (refused: string): Answered => ({ result: { refused }, days: [], reply: refused });

/** What has become of a plan. */
function answered(
  trip: StoredDay[],
  plan: Plan,
  now: Plan,
  told: string[],
  words: TripWords,
): Answered {
  const isChanged = (day: StoredDay, at: number) => {
    const { id, record } = plan.days[at]!;
    return (
      day.id !== id || day.record.details !== record.details || day.record.at_sea !== record.at_sea
    );
  };
  const days = now.days.flatMap((day, at) => (isChanged(day, at) ? [at + 1] : []));
  const isMoved = now.fromDate !== plan.fromDate;
  if (!days.length && !isMoved) return refusal(words.say('nothing_changed', {}));
  const changed = dayChanges(plan.days, now.days);
  const date = now.fromDate && dateInWords(now.fromDate, words);
  // What the change says itself, as of a meal without a table, needs no "other hours".
  const toldOf = told.length ? days.filter((day) => changed.some((one) => one.day === day)) : days;
  const moved = isMoved && date ? [words.say('trip_moved', { date })] : [];
  return {
    days,
    reply: [...moved, sayChanges(changed, toldOf, words), ...told].filter(Boolean).join('\n'),
    result: {
      changes: changesTo(trip, now.days, now.fromDate),
      dayChanges: changed,
      warnings: warningsOn(now.days, days),
    },
  };
}

/** Does all that a message asks for, or nothing: what is left undone would go unseen. */
export function answerRequest({
  message,
  trip,
  plan,
  before: undone,
  words: own,
  ...more
}: Asked): Answered {
  const requests = readRequests(message);
  const words = wordsOfMessage(requests, own);
  if (!requests.length) return refusal(notUnderstood(plan, words));
  if (plan.days.every((day) => isOver(day, more.telling)))
    return refusal(words.say('trip_over', {}));
  const text = requests.map((one) => one.text).join(' ');
  if (isUndo({ ...requests[0]!, ...more, text, plain: plainText(text), words, plan }))
    return undone
      ? answered(trip, plan, undone, [], words)
      : refusal(words.say('nothing_undone', {}));
  const putOff = requests.map((one) => isPutOff(withRemark({ ...one, ...more, words, plan })));
  const open = openPlan(plan, more.telling, (entry) => putOff.some((isMeant) => isMeant(entry)));
  let now = open.plan;
  let sameDay: number | null = null;
  let emptied: number | null = null;
  const told: string[] = [];
  for (const request of requests) {
    const task = withRemark({
      ...request,
      ...more,
      telling: open.telling,
      words,
      plan: now,
    });
    const day = dayOf(task);
    // "…and add a garden" fills the room that has just been made.
    const hasRoom =
      !!request.goesOn &&
      emptied !== null &&
      day === null &&
      asks(task.plain, 'add', 'other', 'instead', 'move') &&
      !asks(task.plain, 'more');
    const said = request.remark ? { ...task, plain: plainText(request.remark) } : null;
    const before = request.goesOn ? sameDay : said && dayOf(said);
    const outcome = answer({ ...task, hasRoom }, hasRoom ? emptied : before);
    if ('refused' in outcome) {
      const { text: part } = request;
      const why = outcome.refused;
      return refusal(requests.length > 1 ? words.say('part_undone', { part, why }) : why);
    }
    emptied = asks(task.plain, 'remove') ? dayEmptied(now, outcome.plan) : null;
    sameDay = day ?? (request.goesOn ? sameDay : null);
    told.push(...(outcome.told ?? []));
    told.push(...partsMissed(task).map((part) => words.say('part_missed', { part })));
    now = { ...outcome.plan, gone: [...(now.gone ?? []), ...goneFrom(now, outcome.plan)] };
  }

  return answered(trip, plan, open.whole(now), told, words);
}
