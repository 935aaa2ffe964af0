import { entriesOf } from '../../../../trips/hours/dayEntries';
import { DINNER } from '../../../hours/askedHours';
import { inTownAt, trainAt } from '../../../hours/laterTrain';
import { mealOf } from '../../../hours/mealOf';
import { hourAt, mealAt, type Hour } from '../../../orders/making/when';
import type { Meal, Part } from '../../../orders/order';
import { isAbout, type Topic } from '../../../orders/questionTopics';
import { isSight, says, type Token } from '../../../orders/token';
import { isJourney, type Plan } from '../../../plan';
import { hoursIn, type Clause } from './clauses';
import { dayOf, isOfOthers, isOnlyHour, type Fact, type Whole } from './fact';
import { inSteps } from '../../../hours/dayItems';
import { visitOf } from './staying';
import { isReaching, journeyOut, journeyTo } from './toTown';

/** So long it takes to a station or from there, to an airport or with the luggage to a train, and with all that is asked there. */
const [WAY, AN_HOUR, LANDED, TO_GATE] = [30, 60, 120, 180];
const [STEP, NOON] = [5, 720];
const before = (minutes: number) => Math.floor(minutes / STEP) * STEP;

/** "My sister joins us for dinner, her train gets in at eight" */
function joining(hour: Hour, on: number, { clauses }: Whole): Fact {
  const tokens = clauses.flatMap((one) => one.tokens);
  const named = tokens.find(({ is }) => is === 'meal')?.value as Meal | undefined;
  const said = hourAt(hour, named === 'dinner' ? 'end' : 'visit');
  // "She lands at six, and then we eat together"
  const meal = named ?? (says(tokens, 'tables') ? mealAt({ ...hour, at: said }) : undefined);
  const way = clauses.some(({ is }) => is('landing')) ? LANDED : WAY;
  return { is: 'guest', on, said, at: inSteps(said + way), ...(meal && { meal }) };
}

/** So long before an hour they leave town; "picked up for the airport at one" has counted that already. */
function wayTo({ is, tokens }: Clause, whole: Whole): number {
  const { clauses, language } = whole;
  const isOff = is('settingOff') || says(tokens, 'leave');
  // "They've changed our flight, we now leave at noon"
  const isOfLast = isOnlyHour(whole) && !isOff && !is('airport') && !is('port');
  if (
    (is('landing') && !says(tokens, 'leave')) ||
    (isOfLast && clauses.some((one) => one.is('landing')))
  )
    return TO_GATE;
  // "You have to be there an hour before"
  const sooner = clauses.flatMap(({ tokens }) =>
    tokens.filter((one, at) => one.is === 'length' && tokens[at + 1]?.is === 'before'),
  );
  // "Our train is at four", and not "at the station by four"
  const isTrain =
    !says(tokens, 'end', 'latest', 'put', 'want') &&
    tokens.some(({ is, said }) => /^(?:they|tell)$/.test(is) && isAbout(said, 'leaving', language));
  const isFar = is('airport') || is('port') || isTrain;
  const away = isFar && !is('settingOff') ? AN_HOUR : WAY;
  return away + ((sooner[0]?.value as number | undefined) ?? 0);
}

/** How long after an hour they can see something: "not in town before three" has counted the way already. */
function readyAfter({ is, tokens }: Clause, whole: Whole): number {
  const isSaid = (topic: Topic) => whole.clauses.some((one) => one.is(topic));
  if (is('inTown') || says(tokens, 'there')) return 0;
  // "We land at noon, give us two hours"
  const waits = whole.clauses.flatMap(({ tokens }) =>
    says(tokens, 'hour') ? [] : tokens.filter((one) => one.is === 'length'),
  );
  if (waits.length === 1) return waits[0]!.value as number;
  if (is('landing') || is('airport') || (isOnlyHour(whole) && isSaid('landing'))) return LANDED;
  return isSaid('luggage') ? 2 * WAY : WAY;
}

/** "Our flight isn't until eleven, so there's room for one more thing" */
const hasMoreTime = ({ clauses }: Whole): boolean =>
  clauses.some(
    ({ tokens }) =>
      says(tokens, 'more', 'longer') &&
      !tokens.some((one) => isSight(one) || /^(?:no|not|meal|tables|hour)$/.test(one.is)),
  );

/** "We're only in town from two" */
const isOnlyThen = (clause: Clause, whole: Whole): boolean =>
  (clause.is('downtown') || says(clause.tokens, 'town')) &&
  says(clause.tokens, 'only', 'from') &&
  says(clause.tokens, 'we', 'is') &&
  !says(clause.tokens, 'want', 'can', 'put', 'add', 'keep', 'free', 'meal', 'tables') &&
  !clause.tokens.some(isSight) &&
  dayOf(clause, whole, 0) === 0;

/** "We can be out sightseeing by three", of those who have told of their flight */
const isOutThen = ({ is }: Clause, { clauses, earlier }: Whole): boolean =>
  is('inTown') &&
  (clauses.some((one) => one.is('landing') || one.is('coming')) ||
    earlier.some((fact) => fact.is === 'arrival'));

/** "We land at one" */
const isComing = (clause: Clause, whole: Whole): boolean =>
  clause.is('coming') ||
  isReaching(clause, whole.plan) ||
  isOnlyThen(clause, whole) ||
  isOutThen(clause, whole);

/**
 * "Our train on Friday is at two", and then "no, two is when we arrive, not when we leave"; on the first and the last day,
 * it may be at home that they leave or arrive then.
 */
function otherWay(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const said = hourAt(hour, 'visit');
  const old = whole.earlier.find((fact) => fact.said === said);
  const last = whole.plan.days.length - 1;
  if (!old || !/^(?:arrival|leaving|errand)$/.test(old.is) || says(clause.tokens, 'days'))
    return null;
  const isComing = clause.is('coming');
  const isHome = isComing ? old.on === last && last > 0 : old.is === 'arrival';
  if (isComing === (old.is === 'arrival') || !(isComing || clause.is('leaving'))) return null;
  return isHome
    ? { is: 'others', on: old.on, said, at: said }
    : isComing
      ? { is: 'arrival', on: old.on, said, at: inSteps(said + readyAfter(clause, whole)) }
      : null;
}

/** When they are in town who come at an hour, or have to be out of it who leave then. */
export function travelling(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const turned = otherWay(clause, hour, whole);
  if (turned) return turned;
  const { plan } = whole;
  const last = plan.days.length - 1;
  // "Not before eight on Monday evening", "at half past seven on Tuesday morning"
  const isPart = (part: Part) =>
    // "On Sunday evening, at eight"
    clause.about.some(({ is, value }) => is === 'part' && value === part);
  // "Dinner on Friday? We fly at nine, so something quick before"
  const all = whole.clauses.flatMap(({ tokens }) => tokens);
  const isDined =
    says(all, 'before') && all.some(({ is, value }) => is === 'meal' && value === 'dinner');
  // "We check out at two, and our flight is at nine"
  const isAfter = whole.clauses
    .slice(0, whole.clauses.indexOf(clause))
    .some(({ tokens }) => hoursIn(tokens).some((one) => hourAt(one, 'visit') > hour.at));
  const isLate = isPart('evening') || isDined || (isAfter && !isComing(clause, whole));
  const said = isPart('forenoon') ? hour.at : hourAt(hour, isLate ? 'end' : 'visit');
  // "The taxi comes at two"
  if (isComing(clause, whole) && !clause.is('settingOff')) {
    // "We'd like to arrive at the Uffizi at ten"
    const isThing = (one: Token) => isSight(one) && one.value !== 'centre';
    if (clause.about.some(isThing) && !clause.is('leaving') && !clause.is('landing')) return null;
    const on = dayOf(clause, whole, journeyTo(clause.about, plan) ?? 0);
    if (on === undefined) return null;
    // On any other day, it is somebody else who comes.
    const isMeant = on === 0 || isJourney(plan.days[on]!);
    if (!isMeant || isOfOthers(clause, whole)) return joining(hour, on, whole);
    const at = inSteps(said + readyAfter(clause, whole));
    // "We dock at seven, so we can start early"
    const isEarly = whole.clauses.some(
      ({ tokens }) => says(tokens, 'begin', 'can') && says(tokens, 'earlier'),
    );
    return { is: 'arrival', on, said, at, ...(isEarly && { isEarly }) };
  }
  const isAirport = clause.is('airport');
  // "We have to set off by one", and not "we set off at nine"
  const isOff = clause.is('settingOff') && said >= NOON;
  if (!(clause.is('leaving') || clause.is('port') || isAirport || isOff)) return null;
  // "They have to be at the station by four", and not "our friends pick us up at noon"
  if (isOfOthers(clause, whole) && !clause.is('settingOff')) {
    const isOver = whole.clauses.some(({ tokens }) => says(tokens, 'end'));
    return isOver ? null : { is: 'others', on: dayOf(clause, whole, last) ?? last, said, at: said };
  }
  // "We have to leave the hotel by eleven": that is no way home, nor is "maybe the ferry at midday", which is planned.
  const isVisit = !says(clause.tokens, 'tell', 'we', 'they', 'travel', 'leave');
  if (clause.is('checkOut') || (isVisit && visitOf(clause.tokens, whole))) return null;
  const on = dayOf(clause, whole, journeyOut(clause, plan) ?? last);
  // Who sleeps on the ship has dinner there.
  if (on !== undefined && ((on === last && on > 0) || clause.is('aboard')))
    return {
      is: 'leaving',
      on,
      said,
      at: before(said - wayTo(clause, whole)),
      ...(hasMoreTime(whole) && { isMore: true }),
    };
  if (on === undefined) return null;
  // "Our train to Florence isn't until noon"
  const day = plan.days[on]!;
  const leaves = trainAt(day);
  if (leaves === null && whole.clauses.some((one) => one.is('appointment'))) return null;
  if (leaves === null) return { is: 'errand', on, said, at: before(said - WAY) };
  // "At the station by half past eight" is in time for the train at nine.
  return said <= leaves
    ? { is: 'others', on, said, at: said }
    : { is: 'arrival', on, said, at: said + inTownAt(day) - leaves };
}

/** "Back at the hotel by three"; who comes home from dinner is on the way already. */
export function goingBack(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const said = hourAt(hour, 'end');
  // "Our flight is late, we're only at the hotel at eleven"
  const isLanding = clause.is('hotel') && whole.clauses.some(({ is }) => is('landing'));
  if (isLanding && dayOf(clause, whole, 0) === 0) return { is: 'arrival', on: 0, said, at: said };
  const isMeant = clause.is('hotel') && said <= DINNER;
  return isMeant ? { is: 'errand', on: dayOf(clause, whole, 0) ?? 0, said, at: said - WAY } : null;
}

/** "We're leaving on Saturday straight after lunch", or at lunchtime */
export function leavingAfterMeal({ tokens, is }: Clause, plan: Plan): Fact | null {
  const on = plan.days.length - 1;
  const isLast = tokens.some((one) => one.is === 'days' && `${one.value as number[]}` === `${on}`);
  const meal = tokens.find((one) => one.is === 'meal')?.value;
  if (!isLast || !meal || !is('goingHome') || tokens.some(isSight)) return null;
  if (!says(tokens, 'after', '<after'))
    return is('noon') ? { is: 'leaving', on, said: NOON, at: NOON - WAY } : null;
  const at = entriesOf(plan.days[on]!).find((one) => mealOf(one) === meal)?.to;
  return at ? { is: 'leaving', on, said: at, at } : null;
}

/** Who arrives then, has the rest of the day, and who goes home then, what comes before it. */
const partsOfDay: Partial<Record<Part, [from: number, to: number]>> = {
  forenoon: [0, 0],
  afternoon: [900, 810],
  evening: [1140, 1080],
};

/** "We don't get in until Thursday evening", "on Sunday we leave in the morning", when nobody says an hour. */
export function travellingIn(clause: Clause, whole: Whole): Fact | null {
  const { tokens, is } = clause;
  const isDawn = tokens.some((one) => one.is === 'sun' && one.value === 'rise');
  const part = isDawn
    ? 'forenoon'
    : (tokens.find((one) => one.is === 'part')?.value as Part | undefined);
  const [from, to] = (part && partsOfDay[part]) ?? [];
  const isTimed = whole.clauses.some((one) => says(one.tokens, 'hour', 'meal'));
  if (from === undefined || isTimed || tokens.some(isSight) || isOfOthers(clause, whole))
    return null;
  const last = whole.plan.days.length - 1;
  if (is('coming') && from && dayOf(clause, whole, 0) === 0)
    return { is: 'arrival', on: 0, said: from, at: from };
  return (is('goingHome') || is('landing')) && last > 0 && dayOf(clause, whole, -1) === last
    ? { is: 'leaving', on: last, said: to!, at: to! }
    : null;
}
