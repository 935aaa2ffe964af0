import { clockOf } from '../../../planner/guide/openHours';
import { entriesOf, isSame, type DayEntry } from '../../../trips/hours/dayEntries';
import { doneBy } from '../../doing/askedDays';
import { eatenBy } from '../../doing/eatenBy';
import { cleared } from '../../doing/freeHours';
import { beginLater, startingAt } from '../../doing/laterStart';
import { oneMore } from '../../doing/moreOf';
import { atOtherHour } from '../../doing/otherHour';
import { withoutPlans } from '../../doing/withoutPlans';
import { DINNER } from '../../hours/askedHours';
import { isInTown } from '../../hours/atHour';
import { firstHour } from '../../hours/dayItems';
import { mealOf } from '../../hours/mealOf';
import { leavesTownAt } from '../../hours/laterTrain';
import { noticedOn } from '../../hours/noticed';
import { isDayTrip } from '../../hours/whatStays';
import { daysAt, type Outcome, type Work } from '../../plan';
import { windowsOf } from '../../../trips/hours/fitDay';
import { frameIn } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import type { Order } from '../order';
import { daysOr, firstOf, inTurn, onDays, onEach, refusedFor } from './working';

type Day = Extract<Order, { do: 'day' }>;

const timesOn = ({ plan }: Work, at: number) =>
  entriesOf(plan.days[at]!).filter(({ from }) => from !== null);

/** The least that is worth sleeping in for. */
const SOON = 30;

/** A day that can't begin later is full then. */
function orFull(work: Work, at: number, from: number, outcome: Outcome): Outcome {
  const isFull = 'refused' in outcome && outcome.refused === work.words.say('nothing_fits', {});
  const then = { day: at + 1, time: clockOf(from) };
  return isFull ? refusedFor(work, 'no_room_then', then) : outcome;
}

/** When a day begins: with its train, where it has one. */
const beginningOf = (work: Work, at: number) =>
  Math.min(
    leavesTownAt(work.plan.days[at]!) ?? Infinity,
    ...timesOn(work, at).map(({ from }) => from!),
  );

/** "We come the night before, so start at nine": whoever says that isn't only there at eleven, as it was planned. */
function comingBefore(work: Work, at: number, begins: number): Work {
  const day = work.plan.days[at]!;
  if (leavesTownAt(day) !== null) return work;
  const content = { ...day.content, asked: { ...day.content.asked, begins } };
  return { ...work, plan: { ...work.plan, days: work.plan.days.with(at, { ...day, content }) } };
}

/** So much later is still about as early as that. */
const SOON_AFTER = 75;

/** "Start at eight": the first stop that is open is then, and the others stay where they were. */
function beginEarlier(given: Work, at: number, begins: number): Outcome {
  const work = comingBefore(given, at, begins);
  const all = timesOn(work, at);
  const dinner = all.find((entry) => mealOf(entry) === 'dinner')?.from ?? Infinity;
  // No lunch is at half past ten, where a day begins with one, and what is seen at night isn't seen then.
  const visits = all.filter((entry) => mealOf(entry) === null && entry.from! < dinner);
  // Who is off to Versailles sees nothing else before.
  const isOut = !!visits[0] && isDayTrip(visits[0]);
  const firsts = visits.length && !isOut ? visits : all.slice(0, 1);
  if (!firsts.length) return refusedFor(work, 'easy_already');
  const tablesOn = (now: Work['plan']) =>
    entriesOf(now.days[at]!).filter(({ meal, stop }) => meal && stop).length;
  const isLost = (outcome: Outcome) =>
    'plan' in outcome && tablesOn(outcome.plan) < tablesOn(work.plan);
  const beginWith = (first: DayEntry, hour: number): Outcome => {
    const outcome = atOtherHour({ ...work, at }, (entry) => isSame(entry, first), null, {
      at: hour,
    });
    // Who begins with lunch doesn't give up the restaurant for what comes after it.
    return mealOf(all[0]!) && isLost(outcome)
      ? refusedFor(work, 'no_room_then', { day: at + 1, time: clockOf(hour) })
      : outcome;
  };
  const then = firstOf(firsts.map((first) => () => beginWith(first, begins)));
  if ('plan' in then) return then;
  // "Start at eight", where all open at nine
  const frame = frameIn(work.plan.days[at]!.record.date, work.telling.month);
  const soon = firsts
    .flatMap((first) => windowsOf(first, frame).map(([opens]) => ({ first, opens })))
    .filter(({ opens }) => opens > begins && opens <= begins + SOON_AFTER && opens < all[0]!.from!)
    .sort((one, other) => one.opens - other.opens);
  for (const { first, opens } of soon) {
    const near = beginWith(first, opens);
    const time = { day: at + 1, time: clockOf(opens) };
    if ('plan' in near)
      return { ...near, told: [work.words.say('nearest_hour', time), ...(near.told ?? [])] };
  }
  return then;
}

/** So soon after dinner one is there, if that isn't over later than this. */
const [STROLL, LATE] = [60, 1320];

/** "We can stay out an hour longer": for something after dinner, or after the last visit. */
function endLater(work: Work, at: number): Outcome {
  const all = timesOn(work, at);
  const dinner = all.find((entry) => mealOf(entry) === 'dinner');
  const last = Math.max(...all.flatMap((entry) => (entry === dinner ? [] : entry.to!)));
  const moreFrom = (from: number, to: number) => oneMore(onDays(work, [at]), true, [from, to]);
  return firstOf([
    ...(dinner && dinner.to! <= LATE ? [() => moreFrom(dinner.to!, dinner.to! + STROLL)] : []),
    () => moreFrom(last, dinner?.from ?? Infinity),
  ]);
}

/** Later or earlier than planned, by so many minutes. */
function shifted(work: Work, at: number, edge: Day['edge'], by?: number): Outcome {
  const all = timesOn(work, at);
  if (!all.length) return refusedFor(work, 'easy_already');
  if (edge === 'end') {
    const visits = all.filter((one) => mealOf(one) !== 'dinner');
    const last = Math.max(...visits.map(({ to }) => to!));
    return by !== undefined && by < 0 ? doneBy(last + by)(onDays(work, [at])) : endLater(work, at);
  }
  const own = onDays(work, [at]);
  const first = Math.min(...all.map(({ from }) => from!));
  if (by === undefined) return orFull(work, at, first + SOON, beginLater(own, null));
  if (by < 0) return beginEarlier(work, at, first + by);
  return firstOf([() => beginLater(own, first + by), () => beginLater(own, null)]);
}

/** Who lands after that does nothing more that day. */
const NIGHT = 1260;

/** And who lands an hour or two before that has dinner, and sees nothing before it. */
const SUPPER = 1080;
/** The same for those who come by a train that is only in the plan. */
const EVENING = 1170;

const isDinner = (one: DayEntry) => mealOf(one) === 'dinner';

/** Who comes by train is on a later one then. */
function onLateTrain(work: Work, at: number, begins: number, before: StoredDay): Outcome {
  const arrives = firstHour(entriesOf(before));
  const { day } = startingAt(work.plan.days[at]!, begins, arrives);
  const plan = { ...work.plan, days: work.plan.days.with(at, day) };
  const isLater = timesOn({ ...work, plan }, at).every(({ from }) => from! >= begins);
  return isLater
    ? { plan }
    : atOtherHour({ ...work, plan, at }, isDinner, 'dinner', { at: begins });
}

function onlyDinner(work: Work, at: number, begins: number): Outcome {
  const rest = cleared(work, at, (one) => !isDinner(one));
  const now = 'plan' in rest ? { ...work, plan: rest.plan } : work;
  const before = work.plan.days[at]!;
  if (leavesTownAt(before) !== null) return onLateTrain(now, at, begins, before);
  const isLater = timesOn(now, at).every(({ from }) => from! >= begins);
  return isLater
    ? rest
    : firstOf([
        () => beginLater(onDays(now, [at]), begins),
        // Few kitchens are open by then: wherever they like.
        () => atOtherHour({ ...now, at }, isDinner, 'dinner', { at: begins }),
        () => withoutPlans(now, at),
      ]);
}

/** Who names no day, and wants to begin earlier than that, gets up for it on each of them. */
const USUAL = 540;
/** What begins later than that is the day on which they come. */
const ARRIVED = 630;
/** Who begins then hasn't had an early morning. */
const NO_RUSH = 600;

/** How long dinner takes. */
const A_DINNER = 90;

/** Nobody goes hungry who wants to be home by seven: they have dinner earlier, unless they go home for good. */
function endBy(work: Work, ends: number, isLeaving = false): Outcome {
  const done = doneBy(ends, isLeaving)(work);
  if (isLeaving || ends <= DINNER || 'refused' in done) return done;
  const dinnersIn = ({ plan }: Pick<Work, 'plan'>) =>
    daysAt(work).flatMap((at) =>
      timesOn({ ...work, plan }, at).filter((one) => mealOf(one) === 'dinner'),
    );
  const tablesIn = (now: Pick<Work, 'plan'>) => dinnersIn(now).filter(({ stop }) => stop).length;
  const isHungry = dinnersIn(done).length < dinnersIn(work).length;
  if (!isHungry && tablesIn(done) === tablesIn(work)) return done;
  const fed = inTurn(work, [eatenBy('dinner', ends - A_DINNER), doneBy(ends)]);
  if ('refused' in fed) return done;
  const { days } = work.plan;
  // For a table alone, nobody sees the sights of the day in another order.
  const isCalm = noticedOn(days, fed.plan.days) <= noticedOn(days, done.plan.days);
  return isHungry || (isCalm && tablesIn(fed) > tablesIn(done)) ? fed : done;
}

/** When a day begins and ends. */
export function day(order: Day, work: Work): Outcome {
  const { begins, isNotBefore, isEach, ends, edge, by, days, isLeaving } = order;
  const on = daysOr(work, days);
  const isEarly = (at: number) =>
    begins! < USUAL && isInTown(work.plan.days[at]!) && beginningOf(work, at) <= ARRIVED;
  const isMeant = (at: number) => (!!on && !isEach) || isEarly(at);
  if (begins !== undefined)
    return onEach(work, on ?? daysAt(work), (now, at) => {
      if (begins >= NIGHT) return withoutPlans(now, at);
      const isDined = timesOn(now, at).some((one) => mealOf(one) === 'dinner');
      const isByTrain = leavesTownAt(now.plan.days[at]!) !== null;
      if (begins >= (isByTrain ? EVENING : SUPPER) && isNotBefore && isDined)
        return onlyDinner(now, at, begins);
      return isMeant(at) && !isNotBefore && begins < beginningOf(now, at)
        ? beginEarlier(now, at, begins)
        : orFull(work, at, begins, beginLater(onDays(now, [at]), begins));
    });
  if (ends !== undefined) return endBy(onDays(work, on), ends, isLeaving);
  const all = daysAt(work);
  // "We need late mornings": who only lands at eleven has none on that day.
  const inTown = all.filter((at) => beginningOf(work, at) <= ARRIVED);
  // "No early mornings": a day that begins at ten has none.
  const early = by === undefined ? inTown.filter((at) => beginningOf(work, at) < NO_RUSH) : [];
  const mornings = early.length ? early : inTown;
  const isLie = edge === 'begin' && (by ?? 1) > 0 && mornings.length > 0;
  return onEach(work, on ?? (isLie ? mornings : all), (now, at) => shifted(now, at, edge, by));
}
