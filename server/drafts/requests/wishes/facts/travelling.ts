import { entriesOf } from '../../../../trips/hours/dayEntries';
import { DINNER } from '../../../hours/askedHours';
import { inTownAt, trainAt } from '../../../hours/laterTrain';
import { mealOf } from '../../../hours/mealOf';
import { hourAt, type Hour } from '../../../orders/making/when';
import type { Meal } from '../../../orders/order';
import { isSight, says } from '../../../orders/token';
import { isJourney, type Plan } from '../../../plan';
import type { Clause } from './clauses';
import { dayOf, isOfOthers, type Fact, type Whole } from './fact';

/** So long it takes to a station or from there, to an airport, and the same with all that is asked there. */
const [WAY, TO_AIRPORT, LANDED, TO_GATE] = [30, 60, 120, 180];
const [STEP, NOON] = [5, 720];
const inSteps = (minutes: number) => Math.ceil(minutes / STEP) * STEP;
const before = (minutes: number) => Math.floor(minutes / STEP) * STEP;

/** "My sister joins us for dinner, her train gets in at eight" */
function joining(hour: Hour, on: number, { clauses }: Whole): Fact {
  const tokens = clauses.flatMap((one) => one.tokens);
  const meal = tokens.find(({ is }) => is === 'meal')?.value as Meal | undefined;
  const said = hourAt(hour, meal === 'dinner' ? 'end' : 'visit');
  const way = clauses.some(({ is }) => is('landing')) ? LANDED : WAY;
  return { is: 'guest', on, said, at: inSteps(said + way), ...(meal && { meal }) };
}

/** So long before an hour they leave town; "picked up for the airport at one" has counted that already. */
function wayTo({ is }: Clause): number {
  if (is('landing')) return TO_GATE;
  return is('airport') && !is('settingOff') ? TO_AIRPORT : WAY;
}

/** When they are in town who come at an hour, or have to be out of it who leave then. */
export function travelling(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const { plan, clauses } = whole;
  const last = plan.days.length - 1;
  // "Not before eight on Monday evening"
  const isLate = clause.tokens.some(({ is, value }) => is === 'part' && value === 'evening');
  const said = hourAt(hour, isLate ? 'end' : 'visit');
  // "The taxi comes at two"
  if (clause.is('coming') && !clause.is('settingOff')) {
    const isByAir = clauses.some(({ is }) => is('landing'));
    // "We'd like to arrive at the Uffizi at ten"
    if (clause.tokens.some(isSight) && !clause.is('leaving')) return null;
    const on = dayOf(clause, whole, 0);
    if (on === undefined) return null;
    // On any other day, it is somebody else who comes.
    const isMeant = on === 0 || isJourney(plan.days[on]!);
    if (!isMeant || isOfOthers(clause, whole)) return joining(hour, on, whole);
    const at = inSteps(said + (isByAir ? LANDED : WAY));
    return { is: 'arrival', on, said, at };
  }
  const isAirport = clause.is('airport');
  // "We have to set off by one", and not "we set off at nine"
  const isOff = clause.is('settingOff') && said >= NOON;
  if (!(clause.is('leaving') || isAirport || isOff)) return null;
  // "Our friends pick us up at noon"
  if (isOfOthers(clause, whole) && !clause.is('settingOff')) return null;
  // "We have to leave the hotel by eleven": that is no way home.
  if (clause.is('checkOut')) return null;
  const on = dayOf(clause, whole, last);
  // Who sleeps on the ship has dinner there.
  if (on !== undefined && ((on === last && on > 0) || clause.is('aboard')))
    return {
      is: 'leaving',
      on,
      said,
      at: before(said - wayTo(clause)),
    };
  if (on === undefined) return null;
  // "Our train to Florence isn't until noon"
  const day = plan.days[on]!;
  const leaves = trainAt(day);
  return leaves === null
    ? { is: 'errand', on, said, at: said - WAY }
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

/** "We're leaving on Saturday straight after lunch" */
export function leavingAfterMeal({ tokens, is }: Clause, plan: Plan): Fact | null {
  const on = plan.days.length - 1;
  const isLast = tokens.some((one) => one.is === 'days' && `${one.value as number[]}` === `${on}`);
  const meal = says(tokens, 'after', '<after') && tokens.find((one) => one.is === 'meal')?.value;
  if (!isLast || !meal || !is('goingHome') || tokens.some(isSight)) return null;
  const at = entriesOf(plan.days[on]!).find((one) => mealOf(one) === meal)?.to;
  return at ? { is: 'leaving', on, said: at, at } : null;
}
