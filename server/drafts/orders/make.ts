import type { Days, Order, Part, What, When } from './order';
import { put } from './put';
import type { NamedPlace } from './placeNames';
import { daysOf, takeWhats, withCase, type Said } from './said';
import { stopsOn } from './seenPlan';
import { hourIn, NOON, mealAt, takeHour, takePart, takeShift } from './when';
import { whats, type Token } from './token';

/** The row that fits, with what it says of the order. */
export interface Row {
  do: Order['do'];
  says: string;
  may: string;
  why?: string;
  like?: string;
  edge?: string;
  /** What makes it something else. */
  without?: string;
  /** The only marks that it is about. */
  takes?: string;
}

/** In Korean, dinner and the evening are one word. */
function takeEvening(said: Said): Part | undefined {
  const isDinner = said.left().some(({ is, value }) => is === 'meal' && value === 'dinner');
  return isDinner && said.take('meal') ? 'evening' : undefined;
}

const isMeal = (what: What) => typeof what === 'object' && 'meal' in what;
/** "Too many museums, drop two of them" */
const fewer = (what: What, count = 1): What =>
  typeof what === 'object' && 'kind' in what && !what.count ? { ...what, count } : what;

const isInFigures = ({ is, said }: Token) => is === 'hour' && /\d/.test(said);

/** "Three temples are too many" */
const oneOf = (what: What): What =>
  typeof what === 'object' && 'kind' in what ? { kind: what.kind, count: 1 } : what;

/** "Cut it tomorrow" doesn't say what. */
const isVague = (said: Said) => said.says('it') && said.says('drop');

/** "Take things off Tuesday" leaves others, and "all the things" doesn't. */
const leavesSome = (said: Said) =>
  said.says('drop') &&
  !said.says('all') &&
  said.left().some(({ is, isThe }) => (is === 'stops' || is === 'stop') && !isThe);

/** Without "day 3" the trip is shorter, and without Tuesday it isn't. */
const isShorter = (said: Said) =>
  !said.left().some(({ is, by = '' }) => is === 'days' && !/(?<!week)day/.test(by));

/** "Ramiro is too expensive", "something cheaper on Tuesday night" */
function isAboutTables(said: Said): boolean {
  const places = said.left().filter(({ is, case: own }) => is === 'place' && !own);
  if (places.length) return places.every(({ value }) => isTable(value as NamedPlace));
  const isEvening = said.left().some(({ is, value }) => is === 'part' && value === 'evening');
  return isEvening || said.says('tables', 'meal', 'dish');
}
const isTable = ({ kinds }: NamedPlace) => kinds.includes('table');

/** What stands in no plan yet can't change places. */
function areStanding(said: Said, what: What[]): boolean {
  const keys = stopsOn(said.plan, null).map(({ stop }) => stop.key);
  return what.every(
    (one) => typeof one !== 'object' || !('place' in one) || keys.includes(one.place.key),
  );
}

/** "Sick of churches drop the Pantheon", "drop the Prado no more museums" */
function areTwo(said: Said): boolean {
  const all = said.left();
  const [from = -1, to = -1] = ['no', 'drop']
    .map((verb) => all.findIndex(({ is }) => is === verb))
    .sort((one, other) => one - other);
  const isSaid = (some: Token[]) => some.some(({ is }) => whats.includes(is));
  return from >= 0 && isSaid(all.slice(from, to)) && isSaid(all.slice(to));
}

/** One of these makes each order. It takes the marks that it has a place for. */
const makers: Record<Order['do'], (said: Said, row: Row) => Omit<Order, 'do'> | null> = {
  put: (said, { edge }) => put(said, edge as When['edge']),
  drop: (said) => {
    if (areTwo(said)) return null;
    const days = daysOf(said);
    const but = takeWhats(said, withCase(whats, 'except'), { on: days });
    // "Schönbrunn without the zoo"
    const from = said.left().findIndex(({ is }) => is === 'no');
    const isKept = ({ is, case: own }: Token, at: number) =>
      at < from && whats.includes(is) && !own;
    if (said.left().some((one, at) => at > from && whats.includes(one.is) && from > 0))
      said.left().filter(isKept).forEach(said.remove);
    const named = takeWhats(said, [...whats, ...withCase(whats, 'not', 'instead')], { on: days });
    // "On Saturday no restaurant for lunch"
    const found = named.some(isMeal) ? named.filter((what) => what !== 'tables') : named;
    const part = takePart(said);
    // "Only the castle", "keep the castle and drop the rest"
    const isOnly =
      (said.says('only') || (said.says('keep') && said.says('rest'))) && !said.says('less', 'busy');
    // "Too many churches and museums" doesn't say which.
    if (said.says('busy') && found.length > 1) return null;
    // "Keep only the castle, the tower can go"
    if (isOnly && said.says('keep') && said.says('drop') && found.length > 1) return null;
    const left = isOnly ? found.map((one) => (said.says('kind') ? fewer(one) : one)) : but;
    const what: What[] = isOnly || !found.length ? ['all'] : found;
    const less = said.left().find(({ is }) => is === 'less');
    return {
      days,
      what: said.says('busy')
        ? what.map(oneOf)
        : less
          ? what.map((one) => fewer(one, less.value as number | undefined))
          : what,
      ...(part && { part }),
      ...(left.length && { but: left }),
    };
  },
  swap: (said, { takes }) => {
    if (takes) {
      // "Tuesday's plan on Wednesday and Wednesday's on Tuesday" names both twice.
      const named = said.takeAll('days', 'days.to').flatMap(({ value }) => value as number[]);
      const both = [...new Set(named)];
      if (takes.includes('town')) said.takeAll('town');
      return both.length === 2 ? { days: both.sort((one, other) => one - other) } : null;
    }
    const days = daysOf(said);
    const named = takeWhats(said, [...whats, ...withCase(whats, 'to')], { on: days });
    // "Swap the restaurants for dinner on Monday and Tuesday"
    const what = named.some(isMeal) ? named.filter((one) => one !== 'tables') : named;
    if (days?.length === 2 && what.length === 1 && isMeal(what[0]!)) return { days, what };
    // "Swap the castle and Vyšehrad", which is one
    return what.length > 1 && areStanding(said, what) ? { days, what } : null;
  },
  eat: (said) => {
    if (!isAboutTables(said)) return null;
    const places = ['place', ...withCase(whats, 'instead', 'not')];
    const instead = takeWhats(said, places, { on: null });
    const days = daysOf(said);
    const part = takePart(said);
    const named = said.takeAll('meal', 'tables').find(({ is }) => is === 'meal');
    const hour = hourIn(said);
    const usual = part ? (part === 'evening' ? 'dinner' : 'lunch') : hour && mealAt(hour);
    const meal = (named?.value as typeof usual) ?? usual;
    // "Sushi lundi midi" is for lunch, whenever that is.
    const isNoon = hour?.isExact && hour.at === NOON && !said.left().some(isInFigures);
    const at = takeHour(said, meal ?? 'dinner')?.at;
    // "Pizza, and no sushi"
    const avoided = said.takeAll('dish.instead', 'dish.not');
    // "Change the ramen to a steak"
    const areTwo = said.left().filter(({ is }) => is === 'dish').length === 2;
    if (areTwo && said.says('turn', 'swap')) said.take('dish');
    const dish = said.take('dish')?.value as string | undefined;
    // "I hate fish" doesn't say which table has to go.
    const isTold = !dish && !days && !meal && !said.says('tables', 'other') && avoided.length > 0;
    if (isTold && !instead.length) return null;
    const wish = said.says('cheap', 'dear') ? 'cheap' : said.says('good') ? 'good' : 'other';
    return {
      days,
      like: dish ?? wish,
      ...(meal && { meal }),
      ...(at !== undefined && !isNoon && { at }),
      ...(instead.length && { instead }),
    };
  },
  free: (said) => {
    if (isVague(said) || leavesSome(said)) return null;
    const days = daysOf(said);
    const [after] = takeWhats(said, withCase(whats, 'after'), { on: days });
    // "Nothing after the castle, before dinner", which stays
    if (after) said.takeAll('meal.before');
    const part = takeEvening(said) ?? takePart(said);
    // "One day with nothing at all"
    if (said.left().some(({ is, value }) => is === 'span' && value === 1)) said.take('span');
    const minutes = said.take('length')?.value as number | undefined;
    // "An hour's rest before dinner"
    const meal = minutes && said.take('meal.before')?.value;
    if (minutes && meal) {
      const [day, more] = days ?? [];
      const known = said.plan.days[day ?? -1]?.meals.find((one) => one.meal === meal)?.at;
      return known && more === undefined
        ? { days, from: known - minutes, to: known }
        : { days, part: meal === 'dinner' ? 'afternoon' : 'forenoon', minutes };
    }
    // "Nothing after seven" is when every day ends.
    const since = days ? ['hour.from', 'hour.after'] : ['hour.from'];
    const from = takeHour(said, 'visit', since) ?? takeHour(said, 'visit', ['hour']);
    const to = takeHour(said, 'visit', ['hour', 'hour.until', 'hour.latest']);
    return {
      days,
      ...(part && { part }),
      ...(minutes && { minutes }),
      ...(from && { from: from.at }),
      // "From six to eight"
      ...(to && { to: from && to.at < from.at ? to.at + NOON : to.at }),
      ...(after && { after }),
    };
  },
  day: (said, row) => {
    const days = daysOf(said);
    const part = takePart(said);
    const isBegin = part === 'forenoon' || row.edge !== 'end';
    // "Mornings a bit later", and no evenings
    if (row.says.endsWith(' part') && part !== 'forenoon') return null;
    // "We finish at eleven" is at night, and in the morning where one travels home.
    const isGoing = days?.length === 1 && days[0] === said.plan.days.length - 1;
    const hour = takeHour(said, isBegin ? 'begin' : isGoing ? 'visit' : 'end');
    // Who has to leave at two is done by then, and who leaves at nine begins.
    const isLast = row.edge === 'leave' && !!hour && (isGoing || hour.at >= NOON);
    const edge = row.edge === 'end' || isLast ? 'end' : 'begin';
    // "At ten and not at nine"
    said.takeAll('hour.not', 'hour.instead');
    if (hour) return { days, [edge === 'begin' ? 'begins' : 'ends']: hour.at };
    // "A slow start" is as late as the day allows.
    const by = said.left().some(({ is }) => is === 'length') || said.says('earlier');
    // "Half an hour more in bed"
    const more = takeShift(said) ?? (said.take('length')?.value as number | undefined);
    return { days, edge, ...(by && { by: more ?? 60 }) };
  },
  ease: (said, { like }) => {
    const days = daysOf(said);
    const part = takeEvening(said) ?? takePart(said);
    return { days, like, ...(part && { part }) };
  },
  keep: (said) => {
    const days = daysOf(said);
    // "Don't drop the castle"
    const what = takeWhats(said, [...whats, ...withCase(whats, 'not')], { on: days });
    const part = takePart(said);
    return { days, ...(what.length && { what }), ...(part && { part }) };
  },
  trip: (said) => {
    // "On the 10th instead of the 3rd"
    said.takeAll(...withCase(['date', 'days'], 'instead', 'not'));
    const by = said.take('span')?.value as number | undefined;
    if (by !== undefined) return { days: null, by: said.says('earlier') ? -by : by };
    const date = said.take('date')?.value as string | undefined;
    const known = said.take('days', 'days.to')?.value as Days | undefined;
    const begins = date ?? (known && said.plan.days[known[0]!]?.date);
    return begins ? { days: null, begins } : null;
  },
  undo: (said) => {
    // "The last change"
    said.takeAll('edge');
    return { days: null };
  },
  refuse: (said, { why, takes = '' }) => {
    const isLength = why === 'length' && said.says('drop');
    if (isLength && (isVague(said) || !isShorter(said))) return null;
    said.takeAll(...takes.split(' ').flatMap((type) => (type === 'what' ? whats : type)));
    return { days: null, why };
  },
};

/** The order that a row makes of what was said. */
export function make(row: Row, said: Said): Order | null {
  const made = makers[row.do](said, row);
  return made && ({ do: row.do, ...made } as Order);
}
