import type { Days, Meal, Order, What, When } from './order';
import { daysOf, takeWhats, whatOf, withCase, type Said } from './said';
import { hourIn, mealAt, takeWhen } from './when';
import { whats } from './token';

/** "Put Tuesday's dinner on Thursday" */
function goalOf(said: Said): Days {
  const named = said.left().filter(({ is, case: own }) => is === 'days' && (!own || own === 'to'));
  return named.length === 2 ? (said.takeAll('days', 'days.to')[1]!.value as number[]) : null;
}

/** "Push the castle back a day" */
function laterDays(said: Said): Days {
  const { plan, take, left } = said;
  const place = left().find(({ is }) => is === 'place' || is === 'kind');
  if (!place || !left().some(({ is }) => is === 'span')) return null;
  const [what] = whatOf(said, place, { on: null });
  const key = typeof what === 'object' && 'place' in what ? what.place.key : '';
  const at = plan.days.findIndex(({ stops }) => stops.some((stop) => stop.key === key));
  const by = (take('span')!.value as number) * (said.says('earlier') ? -1 : 1);
  return at >= 0 && at + by in plan.days ? [at + by] : null;
}

/** "From Monday to Wednesday" is where something stands, and where it goes. */
function movedFrom(said: Said): Days {
  const isMoved = said.left().some((one) => one.is === 'days' && one.case === 'to');
  return isMoved ? ((said.take('days.from')?.value as number[] | undefined) ?? null) : null;
}

/** What shall be there, and what instead of it no longer. */
function exchanged(said: Said, found: (...types: string[]) => What[]): [What[], What[]] {
  const given = found(...withCase(whats, 'instead', 'not'));
  const [old, other] = [found(...whats), found(...withCase(whats, 'to', 'with', 'from'))];
  const all = [...old, ...other];
  if (given.length || all.length < 2) return [all, given];
  // "Rather the castle, not so much the tower"
  if (said.says('rather') && old.length === 2) return [old.slice(0, 1), old.slice(1)];
  // "Replace the castle with the tower"
  if (!said.says('turn', 'swap', 'drop')) return [all, given];
  return other.length ? [other, old] : [old.slice(1), old.slice(0, 1)];
}

const mealOf = (what: What[]): Meal | undefined =>
  what.flatMap((one) => (typeof one === 'object' && 'meal' in one ? [one.meal] : []))[0];

/** "Add one market" */
const anyOne = (what: What): What =>
  typeof what === 'object' && 'kind' in what && what.count === 1 ? { kind: what.kind } : what;

type Put = Omit<Extract<Order, { do: 'put' }>, 'do'>;

/** Something new, or something of the plan at another time. */
export function put(said: Said, edge?: When['edge']): Put | null {
  const from = movedFrom(said);
  const days = laterDays(said) ?? goalOf(said) ?? daysOf(said);
  // "On Tuesday at nine" is about what stands there, and "on Tuesday" about what shall.
  const isGoal = !from && !said.says('hour', 'part', 'sun');
  const sought = { on: from ?? days, isGoal, isNew: isGoal && said.says('add') };
  const [what, instead] = exchanged(said, (...types) => takeWhats(said, types, sought));
  const near = said.take('hotel.near')
    ? 'hotel'
    : takeWhats(said, withCase(whats, 'near'), { on: null })[0];
  const hour = hourIn(said);
  if (hour && what.length === 1 && what[0] === 'tables') what[0] = { meal: mealAt(hour) };
  const meal = mealOf(what);
  const when = takeWhen(said, meal, !!days && !meal, edge);
  // "After lunch and not in the morning"
  if (when ?? days) said.takeAll(...withCase(['hour', 'part'], 'not', 'instead'));
  if (!what.length && said.says('all', 'stops')) what.push('all');
  if (!what.length) return null;
  return {
    days,
    what: (what.length > 1 ? what.filter((one) => one !== 'tables') : what).map(anyOne),
    ...(when && { when }),
    ...(instead.length && { instead }),
    ...(near && { near }),
  };
}
