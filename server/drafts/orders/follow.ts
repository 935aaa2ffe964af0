import { says } from './asides';
import type { Ask, Read } from './order';
import type { NamedPlace } from './placeNames';
import { stopsOn, type SeenPlan } from './seenPlan';
import { isMark, isSameUse, isSight, isStrange, times, withDinner, type Token } from './token';

/** Beside these, a message is no order of its own: "No, make it Thursday instead". */
const light =
  'correct no not , . ?? and also rather it put move turn can want we is other then more figure'.split(
    ' ',
  );
/** "Ten is fine", where a time was asked for or has just been changed. */
const agreeing = ['praise', 'is', 'good'];
const asPlace = (value: NamedPlace, said: string): Token => ({ is: 'place', value, said });

/** "No, it will be too hot, so in the morning" */
function withoutWhy(message: Token[]): Token[] {
  const so = message.findLastIndex(({ is }) => is === 'so');
  const starts = [',', '.', 'correct'];
  const from = message.findLastIndex(({ is }, at) => at < so && starts.includes(is)) + 1;
  const rest = message.slice(so + 1);
  return so > 0 && rest.some(isMark) ? [...message.slice(0, from), ...rest] : message;
}

type Which = Extract<Ask, { about: 'which' }>;

/** "The second", "the one on Tuesday", "the Uffizi", "both": those that are meant of several. */
function chosen(message: Token[], { of }: Which): Which['of'] {
  const mark = message.find((one) => isMark(one) || one.is === 'figure');
  if (!mark) return message.some(({ is }) => is === 'all' || is === 'both') ? of : [];
  const { is, value } = mark;
  if (is === 'edge') return [value === 'first' ? of[0]! : of.at(-1)!];
  if (is === 'figure') return of.slice((value as number) - 1, value as number);
  // A number that counts nothing has been taken for an hour.
  if (is === 'hour') return of.filter((_, at) => at === (value as { at: number }).at / 60 - 1);
  if (is === 'place') {
    const { key, name } = value as NamedPlace;
    // People also call a church what isn't listed as one.
    return [of.find(({ place }) => place.key === key) ?? { place: { key, name }, day: 0 }];
  }
  if (is === 'days') return of.filter(({ day }) => (value as number[]).includes(day));
  return [];
}

/** Other stops of the same kind: "no, the other one". */
function others(token: Token, plan: SeenPlan, taken: string[]): Token[] {
  const { is, value } = token;
  const kinds =
    is === 'place'
      ? (value as NamedPlace).kinds
      : is === 'pick'
        ? (value as { kind: string }[]).map(({ kind }) => kind)
        : [value as string];
  return stopsOn(plan, null)
    .filter(
      ({ stop }) => !taken.includes(stop.key) && stop.kinds.some((kind) => kinds.includes(kind)),
    )
    .map(({ stop }) => asPlace(stop, token.said));
}

/** What was said before with these marks in place of its own, or beside them. */
function withMarks(parts: Token[][], marks: Token[]): Token[][] {
  const changed = parts.map((part) => [...part]);
  const placed = new Set<Token>();
  for (const mark of marks) {
    // "I meant the Prado and the Thyssen" is about both that were named.
    const isOld = (token: Token) => !placed.has(token) && isSameUse(token, mark);
    const part = changed.findLast((one) => one.some(isOld)) ?? changed.at(-1)!;
    const at = part.findIndex(isOld);
    // "After lunch", and then "no, before lunch"
    const own = { ...mark, case: mark.case ?? part[at]?.case };
    placed.add(own);
    part.splice(at < 0 ? part.length : at, at < 0 ? 0 : 1, own);
  }
  return changed;
}

/**
 * What the message before says together with this one: an answer to the question that is open, or another day,
 * hour or place for the last order. Null where this message is about something else.
 */
export function follow(all: Token[], before: Read, plan: SeenPlan): Token[][] | null {
  const message = withDinner(withoutWhy(all), before.said.flat());
  const named = message.filter(isMark);
  // "Not Saturday, Sunday"
  const marks = named.filter(
    (one) => one.case !== 'not' || !named.some(({ is, case: own }) => is === one.is && !own),
  );
  const isTime = says(named, 'hour') && named.every(({ is }) => times.includes(is));
  const isOwn = message.some(
    (token) =>
      !named.includes(token) &&
      !light.includes(token.is) &&
      !(isTime && agreeing.includes(token.is)) &&
      !/^(?:all|both)$/.test(token.is),
  );
  // "And none on Saturday"
  const isNone = message.length > 1 && message.at(-1)!.is === 'no' && !!marks.length;
  if (isOwn || isNone || !before.said.length) return null;
  if ('ask' in before && before.ask.about === 'which') {
    const { ask } = before;
    const found = chosen(message, ask);
    if (!found.length) return null;
    const keys = found.map(({ place }) => place.key);
    const stops = stopsOn(plan, null).filter(({ stop }) => keys.includes(stop.key));
    if (!stops.length) return null;
    const places = stops.map(({ stop }) => asPlace(stop, ask.said));
    return before.said.map((part) =>
      part.flatMap((token) =>
        token.said === ask.said && isSight(token)
          ? places.map((one) => ({ ...one, case: token.case }))
          : token,
      ),
    );
  }
  // "The one on Monday" says nothing of what nobody knew.
  const isNothing =
    'ask' in before && before.ask.about === 'what' && !before.said.flat().some(isMark);
  if (isNothing) return null;
  const known = before.said
    .map((part) => part.filter((token) => !isStrange(token)))
    .filter((part) => part.length);
  if (!known.length) return null;
  if (marks.length) return withMarks(known, marks);
  if (!message.some(({ is }) => is === 'other') || !('orders' in before)) return null;
  const token = before.said.flat().findLast((one) => isSight(one) && !one.case);
  const taken = JSON.stringify(before.orders);
  const keys = stopsOn(plan, null).flatMap(({ stop }) =>
    taken.includes(`"${stop.key}"`) ? stop.key : [],
  );
  const [other, more] = token ? others(token, plan, keys) : [];
  if (!other) return null;
  const [kind] = (other.value as NamedPlace).kinds;
  // "Drop one temple on Monday", and then "not this one, the other"
  const one = known.map((part) => part.filter(({ is }) => is !== 'less'));
  return withMarks(one, [
    more ? { is: 'kind', value: kind, said: other.said, isThe: true } : other,
  ]);
}
