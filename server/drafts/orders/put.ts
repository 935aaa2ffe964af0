import type { Days, Meal, Order, What, When } from './order';
import { daysOf, takeWhats, whatOf, withCase, type Said } from './said';
import type { NamedPlace } from './placeNames';
import type { SeenPlan } from './seenPlan';
import { hourIn, mealAt, NOON, takeWhen } from './when';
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
function exchanged(
  said: Said,
  given: What[],
  found: (...types: string[]) => What[],
): [What[], What[]] {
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

const isTableOf = (value: unknown) => (value as NamedPlace).kinds.includes('table');
const isPlace = (what: What) => typeof what === 'object' && 'place' in what;

const standsOn = ({ days: all }: SeenPlan, what: What, days: number[]): boolean =>
  typeof what === 'object' &&
  'place' in what &&
  days.some((day) => all[day]!.stops.some(({ key }) => key === what.place.key));

const EVENING = 1080;
const ofEvenings = ['theatre', 'bar'];
const isInEvening = ({ days }: SeenPlan, what: What): boolean =>
  typeof what === 'object' &&
  ('place' in what
    ? days.some(({ stops }) =>
        stops.some(({ key, at }) => key === what.place.key && at !== null && at >= EVENING),
      )
    : 'kind' in what && ofEvenings.includes(what.kind));

type Put = Omit<Extract<Order, { do: 'put' }>, 'do'>;

/** Something new, or something of the plan at another time. */
export function put(said: Said, edge?: When['edge']): Put | null {
  const from = movedFrom(said);
  const days = laterDays(said) ?? goalOf(said) ?? daysOf(said);
  // "On Tuesday at nine" is about what stands there, and "on Tuesday" about what shall.
  const isBeside = said.left().some((one) => one.case === 'before' || one.case === 'after');
  const isGoal = !from && !edge && !isBeside && !said.says('hour', 'part', 'sun', 'edge', 'town');
  const sought = { on: from ?? days, isGoal, isNew: isGoal && said.says('add') };
  // "The beach instead of the museum on Tuesday" is about the museum that stands there.
  const instead = takeWhats(said, withCase(whats, 'instead', 'not'), { on: from ?? days });
  const areTables = said
    .left()
    .some(({ is, value, case: own }) => is === 'place' && !own && isTableOf(value));
  const [what, old] = exchanged(said, instead, (...types) => takeWhats(said, types, sought));
  const near = said.take('hotel.near')
    ? 'hotel'
    : takeWhats(said, withCase(whats, 'near'), { on: null })[0];
  const hour = hourIn(said);
  const isEvening = said.left().some(({ is, value }) => is === 'part' && value === 'evening');
  const isDinner = isEvening || said.says('later', 'earlier');
  if (what.length === 1 && what[0] === 'tables' && (hour ?? isDinner))
    what[0] = { meal: hour ? mealAt(hour) : 'dinner' };
  // "Ramiro at eight" is dinner.
  const meal = mealOf(what) ?? (areTables && hour && !said.says('part') ? mealAt(hour) : undefined);
  // "The Pantheon on Wednesday a bit later", where it stands on Wednesday
  const isThere = !!days && what.some((one) => standsOn(said.plan, one, days));
  const when = takeWhen(said, meal, days, edge, isThere);
  // "The castle first, rather than the cathedral"
  if (when?.edge === 'first' && old.length === 1 && !said.says('turn', 'swap', 'drop')) {
    delete when.edge;
    when.beside = { side: 'before', what: old.pop()! };
  }
  // "The tower at eight", which stands in the evening, and "a concert at eight"
  const isLate = what.some((one) => isInEvening(said.plan, one));
  if (isLate && hour && !hour.isExact && when?.at !== undefined && when.at < NOON) when.at += NOON;
  // "After lunch and not in the morning"
  if (when ?? days) said.takeAll(...withCase(['hour', 'part', 'edge'], 'not', 'instead'));
  if (!what.length && said.says('all', 'stops')) what.push('all');
  // "Somewhere to watch the sunset"
  if (!what.length && when?.sun) what.push({ kind: 'viewpoint' });
  // "We have tickets for the opera" only tells why.
  const isTold =
    said.says('ticket') && what.some((one) => typeof one === 'object' && 'kind' in one);
  // "Choose the restaurants accordingly" says nothing of when or where.
  const isAnyTable =
    what.every((one) => one === 'tables') && !said.says('more') && !when && !days && !near;
  // "Three museums on Tuesday!" only counts them.
  const isCounted =
    !said.says('put', 'add', 'see', 'move', 'want', 'can', 'more', 'turn') &&
    what.some((one) => typeof one === 'object' && 'kind' in one && (one.count ?? 1) > 1);
  // "Change the park to the garden", where the plan has only one of both
  const isSame = old.length > 0 && JSON.stringify(what) === JSON.stringify(old);
  if (!what.length || isTold || isAnyTable || isCounted || isSame) return null;
  // "Move the castle", "the church at another time"
  const isOpen = !when && !days && !near && !old.length;
  if (isOpen && said.says('anew', 'move')) said.unclear.push({ about: 'when' });
  // "The cathedral in Florence" is only that one.
  const isNamed = said.says('town') && !said.says('days') && what.every(isPlace);
  return {
    days: isNamed ? null : days,
    what: (what.length > 1 ? what.filter((one) => one !== 'tables') : what).map(anyOne),
    ...(when && { when }),
    ...(old.length && { instead: old }),
    ...(near && { near }),
  };
}
