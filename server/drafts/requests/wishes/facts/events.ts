import { keepsFree } from '../../../orders/making/freeOrder';
import { hourAt, mealAt, type Hour } from '../../../orders/making/when';
import type { Meal } from '../../../orders/order';
import { says } from '../../../orders/token';
import { hoursIn, type Clause } from './clauses';
import { dayOf, isOfOthers, isOnlyHour, type Fact, type Whole } from './fact';

const [NOON, EVENING] = [720, 1020];

/** So long before a wedding nobody is at a museum, and so long they are there if it is in the morning. */
const [DRESSED, A_LUNCH] = [90, 300];

/** "Friends are getting married on Friday at three" */
export function celebrating(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const isOwn =
    clause.is('wedding') || (isOnlyHour(whole) && whole.clauses.some(({ is }) => is('wedding')));
  const on = isOwn ? dayOf(clause, whole, -1) : undefined;
  const said = hourAt(hour, 'visit');
  // "A table at eight, it was a wedding present"
  const isTable = whole.clauses.some(({ tokens }) => says(tokens, 'tables'));
  if (on === undefined || on < 0 || isTable) return null;
  // "A christening that lasts until one"
  if (isOnlyHour(whole) && says(clause.tokens, 'until', '<until', 'end'))
    return { is: 'arrival', on, said, at: said + WAY };
  const [first, last] = hoursIn(clause.tokens).map((one) => hourAt(one, 'visit'));
  // "A wedding from eleven to three" is told once.
  if (first !== undefined && first < said) return { is: 'others', on, said, at: said };
  const to = last ?? (said <= NOON ? said + A_LUNCH : undefined);
  return { is: 'party', on, said, at: said - DRESSED, ...(to && { to }) };
}

/** "The kids have to be in bed by eight" is about each day. */
export function sleeping({ is }: Clause, hour: Hour): Fact | null {
  const said = hourAt(hour, 'end');
  return is('bedtime') && said >= EVENING ? { is: 'bedtime', on: 0, said, at: said } : null;
}

/** "We have to check out by eleven": the luggage can stay there, and the plan as it is. */
export function checkingOut(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  // "We have a late check-out, so we needn't be out before two"
  const isOwn =
    clause.is('checkOut') ||
    (isOnlyHour(whole) &&
      !says(clause.tokens, 'begin', 'can', 'want', 'put') &&
      !clause.is('leaving') &&
      whole.clauses.some(({ is }) => is('checkOut')));
  // "We can't leave the hotel before ten"
  const isKept = ['not', 'before', 'begin'].every((word) => says(clause.tokens, word));
  const last = whole.plan.days.length - 1;
  const on = isOwn && !isKept ? dayOf(clause, whole, last) : undefined;
  const said = hourAt(hour, 'visit');
  // "Can we leave the hotel at ten on Friday", "at ten instead of nine": that is when the day begins.
  const isBegun = says(clause.tokens, 'can', 'want') && on !== last && said < NOON;
  if (isBegun || says(clause.tokens, 'instead')) return null;
  return on === undefined ? null : { is: 'room', on, said, at: said };
}

/** "We have to be done with lunch by one": it has begun long before that. */
export function eaten(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const { tokens } = clause;
  const isEaten = says(tokens, 'meal', 'tables') && says(tokens, 'latest', 'before', 'until');
  const on = says(tokens, 'end') && isEaten ? dayOf(clause, whole, -1) : undefined;
  if (on === undefined || on < 0) return null;
  const named = tokens.find(({ is }) => is === 'meal')?.value as Meal | undefined;
  const said = hourAt(hour, named === 'dinner' ? 'end' : 'visit');
  const meal = named ?? mealAt({ ...hour, at: said });
  return { is: 'meal', on, said, at: said - A_MEAL[meal], meal };
}
const A_MEAL = { lunch: 60, dinner: 90 };

/** So long it takes to a dentist and back, and so long one is there. */
export const [WAY, THERE] = [30, 90];

/** "My interview is at two, keep one to four clear" says itself which hours that takes. */
const keptHours = ({ clauses }: Whole): number[] | undefined =>
  clauses
    .filter(({ tokens }) => says(tokens, 'keep', 'free', 'clear') && says(tokens, 'to', 'until'))
    .map(({ tokens }) => hoursIn(tokens).map((one) => hourAt(one, 'visit')))
    .find(([from, to]) => to !== undefined && to > from!);

/** "Leave half an hour for that" has counted the way. */
const wayTo = ({ clauses }: Whole): number =>
  clauses.some(({ tokens }) => says(tokens, 'length') && says(tokens, 'keep', 'free')) ? 0 : WAY;

/** So long one is there, if somebody says it: "the dentist at eleven, that takes an hour". */
export const lengthSaid = ({ clauses }: Whole): number | undefined => {
  const [length, ...more] = clauses.flatMap(({ tokens }) =>
    tokens.flatMap(({ is, value }) => (is === 'length' ? (value as number) : [])),
  );
  return more.length ? undefined : length;
};

/** "The dentist at eleven", "a conference until two": nobody is at a museum until the minute before. */
export function busy(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const on = dayOf(clause, whole, -1) ?? -1;
  // "Back at the hotel by nine, for a call"
  if (on < 0 || clause.is('hotel')) return null;
  if (!whole.clauses.some(({ is }) => is('appointment'))) return null;
  // "A boat trip on Friday night, they pick us up at nine"
  const isLate = whole.clauses.some(({ tokens }) =>
    tokens.some((one) => one.is === 'part' && one.value === 'evening'),
  );
  const said = hourAt(hour, isLate && isOnlyHour(whole) ? 'end' : 'visit');
  const isEnd = says(clause.tokens, 'end', 'until');
  // "Finish by three, we have a massage": it is the day that ends then.
  const isOfDay = isEnd && !clause.is('appointment') && !says(clause.tokens, 'it', 'is', 'until');
  if (isOfDay && isOnlyHour(whole)) return null;
  // "My husband works until two" is about him alone.
  if (isEnd && isOnlyHour(whole))
    return isOfOthers(clause, whole) ? null : { is: 'arrival', on, said, at: said + WAY };
  // "Pick up the car at nine and drop it off by six" is no appointment for all day.
  const isOwn = (one: Clause) =>
    one === clause || says(one.tokens, 'until', '<until', 'end') || one.is('back');
  const all = whole.clauses.flatMap((one) => (isOwn(one) ? hoursIn(one.tokens) : []));
  const ends = all.map((one) => hourAt(one, 'visit')).find((one) => one > said);
  const [first, last] = hoursIn(clause.tokens);
  // "From two to four" is told once.
  if (first && last && hourAt(first, 'visit') < said) return { is: 'others', on, said, at: said };
  const kept = keptHours(whole);
  if (kept) return { is: 'busy', on, said, at: kept[0]!, to: kept[1]! };
  const way = wayTo(whole);
  // "Meeting friends for lunch at one" is that lunch.
  const isMeal = clause.tokens.some((one) => one.is === 'meal');
  if (clause.is('appointment') && (!isEnd || ends) && !isMeal)
    return {
      is: 'busy',
      on,
      said,
      at: said - way,
      to: (ends ?? said + (lengthSaid(whole) ?? THERE)) + way,
    };
  return isEnd ? { is: 'others', on, said, at: said } : null;
}

/** "We never get up before ten": nobody is at a museum by then. */
export function rising(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const said = hourAt(hour, 'begin');
  const isUp = clause.is('rising') && says(clause.tokens, 'before', 'until') && said < NOON;
  return isUp ? { is: 'rising', on: dayOf(clause, whole, 0) ?? 0, said, at: said + WAY } : null;
}

/** "A surf lesson in the morning, back around two" */
export function comingBack(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const on = clause.is('back') && !clause.is('hotel') ? dayOf(clause, whole, -1) : undefined;
  const said = hourAt(hour, 'visit');
  if (on === undefined || on < 0) return null;
  // "We're back from Malmö at five": nothing is before that.
  const isAway = whole.clauses.length === 1 && says(clause.tokens, 'from');
  return isAway ? { is: 'arrival', on, said, at: said + WAY } : { is: 'back', on, said, at: said };
}

/** "My friend is joining us from eleven": the plan goes on as it is. */
export function joined(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const on = clause.is('joining') ? dayOf(clause, whole, -1) : undefined;
  const said = hourAt(hour, 'visit');
  // "My cousin wants to meet us at eleven, so keep an hour free"
  const isFree = whole.clauses.some(({ tokens }) => keepsFree(tokens));
  if (on === undefined || on < 0 || isFree) return null;
  const all = whole.clauses.flatMap(({ tokens }) => tokens);
  const meal = all.find(({ is }) => is === 'meal')?.value as Meal | undefined;
  // "And we'd like to have lunch with them then"
  return { is: meal ? 'guest' : 'others', on, said, at: said, ...(meal && { meal }) };
}
