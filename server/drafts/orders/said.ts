import { inTown, span } from './dayMarks';
import { isAnyOf, isCalled, orElse } from './kindsOf';
import type { Ask, Days, Meal, What } from './order';
import type { NamedPlace } from './placeNames';
import { stopsOn, type SeenPlan } from './seenPlan';
import { typeOf, type Token } from './token';

/** What one order is made of. Each mark is taken once, and none may be left. */
export interface Said {
  plan: SeenPlan;
  /** The days that the message has been about so far. */
  around: Days;
  /** The next mark of one of these types, in the order in which they stand. */
  take: (...types: string[]) => Token | undefined;
  takeAll: (...types: string[]) => Token[];
  says: (...codes: string[]) => boolean;
  left: () => Token[];
  remove: (token: Token) => void;
  /** What has to be asked before anything is done. */
  unclear: Ask[];
}

export function saidIn(tokens: Token[], plan: SeenPlan, around: Days = null): Said {
  const left = [...tokens];
  const take = (...types: string[]) => {
    const at = left.findIndex((token) => types.includes(typeOf(token)));
    return at < 0 ? undefined : left.splice(at, 1)[0];
  };
  return {
    plan,
    around,
    take,
    takeAll: (...types) => {
      const found: Token[] = [];
      for (let one = take(...types); one; one = take(...types)) found.push(one);
      return found;
    },
    says: (...codes) => tokens.some(({ is }) => codes.includes(is)),
    left: () => left,
    remove: (token) => void left.splice(left.indexOf(token), 1),
    unclear: [],
  };
}

export const withCase = (types: string[], ...cases: string[]) =>
  cases.flatMap((one) => types.map((type) => `${type}.${one}`));

/** Which days an order is about. */
export function daysOf(said: Said): Days {
  const { plan, take } = said;
  const all = span(0, plan.days.length - 1);
  const value = (token: Token | undefined) => token?.value as number[] | undefined;
  const away = value(take('days.except', 'days.not', 'days.instead'));
  const isThere = said
    .left()
    .some(({ is, value }) => is === 'town' && inTown(plan, value as string).length);
  const town = isThere ? (take('town')!.value as string) : undefined;
  const [from, until] = [value(take('days.from')), value(take('days.until', 'days.before'))];
  const days = [...new Set(said.takeAll('days').flatMap((one) => one.value as number[]))];
  const to = value(take('days.to'));
  const within = town === undefined ? all : inTown(plan, town);
  if (from && to) return span(from[0]!, to.at(-1)!);
  if (days.length === 1 && to) return span(days[0]!, to.at(-1)!);
  if (to) return to;
  if (from) return all.filter((at) => at >= from[0]!);
  if (until) return all.filter((at) => at < until[0]!);
  if (days.length) return days;
  if (away) return within.filter((at) => !away.includes(at));
  if (said.says('each')) return within;
  return town === undefined || within.length === all.length ? null : within;
}

/** Where something is looked for first: on its day, or away from the one that it shall go to. */
export interface Sought {
  on: Days;
  isGoal?: boolean;
  /** It is to be added. */
  isNew?: boolean;
}

/** All that a kind can mean, those that are called so before others, and no sight of another town. */
function standing({ plan }: Said, said: string, kind: string, { on, isGoal }: Sought) {
  const all = stopsOn(plan, null);
  const exact = all.filter(({ stop }) => stop.kinds.includes(kind));
  const other = orElse(kind);
  const known =
    exact.length || !other ? exact : all.filter(({ stop }) => stop.kinds.includes(other));
  const called = known.filter(({ stop }) => isCalled(stop.name, said, kind));
  const own = called.length ? called : known;
  const towns = on?.map((day) => plan.days[day]?.town);
  const near = own.filter(({ day }) => !towns || towns.includes(plan.days[day]!.town));
  const found = near.length ? near : own;
  const first = found.filter(({ day }) => !on || on.includes(day) !== !!isGoal);
  return first.length ? first : found;
}

const placeOf = ({ key, name }: NamedPlace): What => ({ place: { key, name } });

/**
 * What a mark means: "the museum" is one of the plan, or has to be asked for where there are several;
 * "a museum" is any, and "museums" are all.
 */
export function whatOf(said: Said, token: Token, sought: Sought): What[] {
  const { is, value } = token;
  if (is === 'place') return [placeOf(value as NamedPlace)];
  if (is === 'meal') return [{ meal: value as Meal }];
  if (is === 'tables') return ['tables'];
  if (is === 'pick') return value as What[];
  const kind = value as string;
  // "No museum on Monday" is any of them.
  const isNone = said.says('no') && said.says('days') && !token.isThe && !said.says('drop', 'it');
  const isExcepted = token.case === 'except' && !!token.isThe;
  const isAny =
    is === 'kinds' ||
    token.isA ||
    isNone ||
    (said.says('more', 'all', 'less', 'busy') && !isExcepted);
  const isOther =
    sought.isNew ||
    (token.case === 'to' && said.says('turn')) ||
    (isAnyOf(kind) && !said.says('drop', 'no', 'clear', 'later', 'earlier', 'swap'));
  const isOne = said.says('only') ? !token.isThe : token.isA && said.says('drop');
  if (isOne) return [{ kind, count: 1 }];
  if (isAny || (isOther && !token.isThe)) return [{ kind }];
  const found = standing(
    said,
    token.said,
    kind,
    sought.on ? sought : { ...sought, on: said.around },
  );
  if (found.length === 1) return [placeOf(found[0]!.stop)];
  // Only what stands somewhere can be moved, also where a language has no "the".
  const isAnother = (sought.isGoal && !said.says('move', 'turn', 'anew')) || said.says('no');
  if (found.length > 1 && (token.isThe || !isAnother))
    said.unclear.push({
      about: 'which',
      said: token.said,
      of: found.map(({ stop: { key, name }, day }) => ({ place: { key, name }, day })),
    });
  return [{ kind }];
}

/** What these marks mean, each once: "the castle, Nijo Castle". */
export function takeWhats(said: Said, types: string[], sought: Sought): What[] {
  const tokens = said.takeAll(...types);
  // "Bondi Beach in the morning, for a swim" is one place.
  const isThere = ({ is, value }: Token) =>
    is === 'kind' &&
    tokens.some(
      (one) => one.is === 'place' && (one.value as NamedPlace).kinds.includes(value as string),
    );
  const found = tokens
    .filter((token) => !isThere(token))
    .flatMap((token) => whatOf(said, token, sought));
  return [...new Map(found.map((what) => [JSON.stringify(what), what])).values()];
}
