import { restaurantsOf } from '../../../../planner/guide/places';
import { plainText } from '../../../../planner/words/plainText';
import { cityOfDay } from '../../../plan';
import { isTreat } from '../../../../planner/guide/treats';
import { hourAt, mealAt, type Hour } from '../../../orders/making/when';
import type { Meal, Place } from '../../../orders/order';
import type { NamedPlace } from '../../../orders/placeNames';
import { isStrange, says, type Token } from '../../../orders/token';
import { nameIn } from '../../replies/questions';
import { hoursIn, type Clause } from './clauses';
import { THERE, WAY } from './events';
import { dayOf, isOnlyHour, type Fact, type Whole } from './fact';

/** When people sit down at a table. */
const isMealHour = (said: number): boolean =>
  (said >= LUNCH[0] && said <= LUNCH[1]) || said >= EVENING;
const [LUNCH, EVENING, FED] = [[690, 870] as const, 1020, 840];

const tokensOf = ({ clauses }: Whole): Token[] => clauses.flatMap(({ tokens }) => tokens);
const mealNamed = (tokens: Token[]) =>
  tokens.find(({ is }) => is === 'meal')?.value as Meal | undefined;
const saidAt = (hour: Hour, meal?: Meal) => hourAt(hour, meal === 'lunch' ? 'lunch' : 'end');

const booking = ['tables', 'dish', 'meal', 'want', 'ticket', 'at', 'add', 'put', 'we'];
/** "A table at Da Enzo", which the guide knows. */
const tableIn = (tokens: Token[]): NamedPlace | undefined =>
  tokens
    .flatMap(({ is, value }) => (is === 'place' ? (value as NamedPlace) : []))
    .find(({ kinds }) => kinds.includes('table'));

/** The name of the house, as the traveller has written it. */
function houseIn({ text, ...whole }: Whole): string | null {
  // "A booking at Narisawa"
  const all = tokensOf({ text, ...whole }).filter(
    (one) => !isStrange(one) || !/^(?:booking|res|reso)$/.test(one.said),
  );
  if (tableIn(all)) return null;
  const plain = plainText(text);
  // "A table at eight on Friday at Lulu"
  const isAtName = ({ said }: Token) =>
    new RegExp(`\\b(?:at|chez|bei|beim|im) ${said}`).test(plain);
  const found = all.find(
    (one, at) =>
      isStrange(one) && (isAtName(one) || (!one.isDone && booking.includes(all[at - 1]?.is ?? ''))),
  );
  return found ? (nameIn(text, found.said, all) ?? found.said) : null;
}

/** "La Degustation" is the beginning of a longer name. */
function houseOf(name: string, on: number, { plan }: Whole): Place | undefined {
  const city = plan.days[on] && cityOfDay(plan.days[on]);
  const [one, ...more] = (city ? restaurantsOf(city) : []).filter((place) =>
    plainText(place.name).startsWith(`${plainText(name)} `),
  );
  return one && !more.length ? { key: `d:${one.id}`, name: one.name } : undefined;
}

/**
 * "We've booked a table at Lulu for eight", where nobody knows Lulu: they eat there, and nowhere else. What is booked for
 * four is no table.
 */
export function reserved(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const isOwn = isOnlyHour(whole) && whole.clauses.some(({ is }) => is('reserved'));
  const house = isOwn ? houseIn(whole) : null;
  // "We've booked a table at seven, so be done by five"
  const isSeat = clause.is('reserved') && says(clause.tokens, 'tables', 'meal');
  const on = house || isSeat ? dayOf(clause, whole, -1) : -1;
  if (on === undefined || on < 0) return null;
  const all = house ? tokensOf(whole) : clause.tokens;
  const named = mealNamed(all);
  const said = saidAt(hour, named);
  // "Afternoon tea at Sketch at three" is no lunch.
  const isTreatThen = all.some(({ is, value }) => is === 'kind' && isTreat(value as string));
  if (house && !named && !isMealHour(said) && (isTreatThen || !says(all, 'tables')))
    return { is: 'busy', on, said, at: said - WAY, to: said + THERE + WAY };
  const meal = named ?? mealAt({ ...hour, at: said });
  const known = house ? houseOf(house, on, whole) : tableIn(tokensOf(whole));
  const place = known && { place: { key: known.key, name: known.name } };
  return house && !place
    ? { is: 'table', on, said, at: said, meal, house }
    : { is: 'seat', on, said, at: said, meal, ...place };
}

/** "Friends have invited us for lunch at one", "from one to four": that is the lunch of that day. */
export function invited(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const [first, last, ...more] = hoursIn(clause.tokens);
  const isSpan = !!last && !more.length && hour === first && says(clause.tokens, 'to', 'until');
  const isOwn = (isSpan || isOnlyHour(whole)) && whole.clauses.some(({ is }) => is('invited'));
  const on = isOwn ? (dayOf(clause, whole, -1) ?? -1) : -1;
  const named = mealNamed(tokensOf(whole));
  const said = saidAt(hour, named);
  // "A birthday from two to six" is no lunch.
  const isFed = isMealHour(said) && !(isSpan && said >= FED && said < EVENING);
  if (on < 0 || !(named || isFed)) return null;
  const meal = named ?? mealAt({ ...hour, at: said });
  const to = isSpan && { to: saidAt(last, 'lunch') };
  return { is: 'table', on, said, at: said, meal, house: '', ...to };
}
