import { placeById } from '../../../planner/guide/places';
import type { Step } from '../net/listen';
import type { NamedPlace } from '../placeNames';
import { deedsOf } from '../staysAfterAll';
import { isSight, isStrange, says, type Token } from '../token';
import { topicOf } from './whichNew';

export const isOut = ({ is, value }: Token): boolean =>
  is === 'place' && !!(value as NamedPlace).isOut;

/** The one that is such; -1 where none is, or several are. */
function onlyOne(message: Token[], since: number, isSuch: (token: Token) => boolean): number {
  const all = message.flatMap((token, at) => (at > since && isSuch(token) ? at : []));
  return all.length === 1 ? all[0]! : -1;
}

/** "Two days there", "and leave out Florence": that is another trip. */
const isToStay = (own: Token[]): boolean =>
  says(own, 'town', 'elsewhere', 'keep', 'length') ||
  own.some(({ is, value }) => is === 'span' && value !== 1);

/** So far, in minutes, nobody goes to sleep there. */
const NEAR = 75;
/** "Add Nara", from Kyoto */
function isNear({ value }: Token): boolean {
  const found = placeById(Number((value as NamedPlace).key.replace('d:', '')));
  return found?.type === 'day_trip' && found.place.travel_minutes <= NEAR;
}

/** "A night in Porto", "add Porto", and not "can you add teamLab?", which is in town */
const isToSleep = (own: Token[]): boolean =>
  isToStay(own) ||
  (says(own, 'add') && !says(own, 'span') && !own.some((one) => isOut(one) && isNear(one))) ||
  own.some(({ value }) => value === 'evening');

/** "Ayutthaya for a day", "an island, maybe": where one goes and comes back in the evening, and no other town. */
export function forDay(message: Token[], since: number): number {
  const own = message.slice(since + 1);
  const out = message.findIndex((token, at) => at > since && isOut(token));
  const place = out >= 0 ? out : onlyOne(message, since, ({ is }) => is === 'place');
  // "Include Budapest" is another town, and "a day trip to Budapest" none.
  const isForDay = says(own, 'days') || /span|kind/.test(message[place]?.by ?? '');
  // "The Belvedere in Vienna" is there.
  const isOther = out >= 0 ? isToSleep(own) : isToStay(own.filter(({ is }) => is !== 'town'));
  if (place >= 0) return isForDay || !isOther ? place : -1;
  if (isToSleep(own)) return -1;
  const kind = onlyOne(message, since, ({ is, isA }) => is === 'kind' && !!isA);
  return kind >= 0 ? kind : onlyOne(message, since, isStrange);
}

/**
 * "The dervishes, I heard they're amazing", "a boat trip along the coast", "swimming in a lake": what is named is
 * meant, and not a word beside it. Null where that is so already.
 */
export function meantBeside(steps: Step[], message: Token[], since: number): number | null {
  const [deed, what] = steps;
  const token = typeof what === 'number' && what > since ? message[what] : undefined;
  if (deed !== 'put' || !token) return null;
  const at = what as number;
  // "Napa or Sonoma, whichever has better wine": that is why they go there.
  const out = message.findIndex((one, turn) => turn > since && isOut(one) && !one.case);
  if (token.is === 'kind' && !token.isA && out >= 0 && !steps.includes(out)) return out;
  const place = onlyOne(message, since, ({ is, case: role }) => is === 'place' && !role);
  // In Japanese, what is to go stands before what is to come.
  if (place >= 0 && place < at && !steps.includes(place)) {
    const between = message.slice(place + 1, at);
    const { kinds } = message[place]!.value as NamedPlace;
    // "Cake at Café Sacher" is had there, and in no other café near it.
    const isThere = (is: string) =>
      is === '<near' && kinds.some((kind) => kind === 'table' || kind === token.value);
    const isBeside =
      token.is === 'kind' &&
      !token.isA &&
      between.every(({ is }) => is === '-' || is === 'with' || isThere(is));
    return isStrange(token) || isBeside ? place : null;
  }
  const kind = onlyOne(message, since, ({ is, isA }) => is === 'kind' && !!isA);
  // "Zorblat Museum" is a name, and "a cooking class with a market visit" is that class.
  return isStrange(token) &&
    !token.isDone &&
    !says(message.slice(since + 1), 'place') &&
    Math.abs(kind - at) > 1
    ? kind < 0
      ? null
      : kind
    : null;
}

/** "Burano and Torcello" are both wanted, and "Sintra, all day" isn't about what stands there. */
export function withoutOthers(steps: Step[], message: Token[], since: number): Step[] {
  const own = message.slice(since + 1);
  const [deed, what, link, old] = steps;
  const isBoth =
    deed === 'put' &&
    link === 'instead' &&
    [what, old].every((one) => typeof one === 'number' && message[one]?.is === 'place') &&
    message[Math.min(what as number, old as number) + 1]?.is === 'and' &&
    !says(own, 'instead', 'rather', 'swap', 'turn', 'not', 'no', 'drop', 'clear');
  if (isBoth) return [deed, what!, ...steps.slice(4)];
  // "I'd love to see the tower, we can drop something else for it"
  const marks = own.filter(({ is }) => is !== '-');
  const isForIt = marks.some(
    ({ is }, at) =>
      is === 'drop' &&
      [marks[at - 1], marks[at + 1]].some((one) => /^(?:other|all)$/.test(one?.is ?? '')),
  );
  if (deed === 'put' && what === 'stop' && link === 'instead' && isForIt && Number(old) > since)
    return ['keep', old!];
  const put = steps.indexOf('put');
  const isDayOut =
    deed === 'drop' &&
    what === 'all' &&
    put > 0 &&
    isOut(message[steps[put + 1] as number] ?? { is: '', said: '' });
  return isDayOut && !says(own, 'drop', 'clear', 'instead') ? steps.slice(put) : steps;
}

const strolledIn = /^(?:river|harbour|beach|park|garden|lake|quarter|market)$/;

/** "A walk along the river", "川沿いの散歩": where that is; -1 where nobody says so. */
export function walkedAt(message: Token[], at: number): number {
  if (message[at]?.value !== 'walk') return -1;
  // "By the sea", and not by a time
  const next = message.findIndex(({ is }, index) => index > at && !/^(?:-|latest)$/.test(is));
  const before = message.findLastIndex(({ is }, index) => index < at && is !== '-');
  const isWhere = (index: number) =>
    message[index]?.is === 'kind' && strolledIn.test(message[index].value as string);
  return [next, before].find(isWhere) ?? -1;
}

/**
 * "Ein Museum über die DDR" is one, and no place of that name, as "a walk along the Seine" is no cruise, and one along the
 * river is there.
 */
export const asTopic = (steps: Step[], message: Token[]): Step[] =>
  steps.map((step) => {
    const walked = typeof step === 'number' ? walkedAt(message, step) : -1;
    if (walked >= 0) return walked;
    const own = typeof step === 'number' ? message[step]! : undefined;
    const before = message.findLastIndex(({ is }, at) => at < Number(step) && is !== '-');
    // "A boat trip along the river"
    if (message[before]?.value === 'cruise' && own?.value === 'river') return before;
    const isAfoot = message[before]?.value === 'walk' && own?.is === 'place';
    if (isAfoot && (own.value as NamedPlace).kinds.includes('cruise')) return before;
    const isOf = (_: Token, at: number) =>
      typeof step === 'number' && at < step && topicOf(message, at).includes(message[step]!);
    const kind = message.findIndex(isOf);
    return kind < 0 ? step : kind;
  });

/** "Leave out the Tate and go to the British Museum": nobody who says so wants both to go. */
export function seenNotOut(steps: Step[], message: Token[], since: number): Step[] {
  const own = message.slice(since + 1);
  const out = message.findIndex(({ is }, at) => at > since && is === 'drop');
  if (out < 0 || says(own, 'no', 'not')) return steps;
  const isSeen = (at: number) => {
    const [link, deed] = message
      .slice(out, at)
      .filter(({ is }) => is !== '-')
      .slice(-2);
    return /^(?:see|put|add)$/.test(deed?.is ?? '') && /^(?:and|but|then|,)$/.test(link?.is ?? '');
  };
  const isAnew = steps[0] === 'anew';
  const now = deedsOf(steps).flatMap(([deed, ...what]): Step[] => {
    const seen = what.filter((one) => typeof one === 'number' && one > out && isSeen(one));
    if (deed !== 'drop' || !seen.length) return [deed!, ...what];
    const gone = what.filter((one) => !seen.includes(one));
    return [...(gone.length ? [deed, ...gone] : []), ...seen.flatMap((one) => ['put', one])];
  });
  return isAnew ? ['anew', ...now] : now;
}

/** Whether the last message has taken out one of the same kind: "drop one museum". */
function isOfDropped({ value }: Token, before: Token[]): boolean {
  const { kinds = [] } = value as Partial<NamedPlace>;
  const kindsOf = (token: Token) =>
    token.is === 'pick'
      ? (token.value as { kind?: string }[]).map(({ kind }) => kind)
      : [token.value];
  return (
    says(before, '=drop') &&
    before.some((one) => kindsOf(one).some((kind) => kinds.includes(kind as string)))
  );
}

/** "No Tempelhof Field please", "not Sintra then", "a concert, not a puppet show": nobody wants what that is said of. */
export function withoutUnwanted(steps: Step[], message: Token[], since: number): Step[] {
  // "No Charlottenburg please", "周二不泡温泉了": nothing else is said.
  const all = message.slice(since + 1).filter(({ is }) => is !== '-');
  const [day] = all.filter(({ is }) => is === 'days');
  const own = all.filter((token) => token !== day);
  const isOnlyNo = own.length === 2 && /^(?:no|not)$/.test(own[0]!.is) && isSight(own[1]!);
  // "One museum less", and then "not the Uffizi though": that stays.
  const before = message.slice(0, Math.max(0, since));
  // "The convent can go", and then "not the garden though"
  const isLeft =
    isOnlyNo && (isOfDropped(own[1]!, before) || (says(before, '=drop') && own[1]!.isThe));
  if (isLeft && own[0]!.is === 'not') return ['keep', message.indexOf(own[1]!)];
  if (isOnlyNo)
    return ['drop', message.indexOf(own[1]!), ...(day ? ['on', message.indexOf(day)] : [])];
  const at = steps.indexOf('put') + 1;
  const [said, next] = [steps[at], steps[at + 1]];
  // "A day in Sintra", and then "no, not Sintra then"
  const isSame = ({ is, value }: Token) =>
    is === 'place' && value === message[said as number]?.value;
  const again = message.findIndex((one, index) => index > since && isSame(one));
  const what = again < 0 ? said : again;
  const isUnwanted = (one: number) => {
    const before = message.slice(since + 1, one).filter(({ is }) => is !== '-');
    const behind = message.slice(one + 1).filter(({ is }) => is !== '-' && is !== 'is');
    // "Napa isn't for us"
    const isNotFor =
      /^(?:no|not)$/.test(behind[0]?.is ?? '') && /^(?:for|[.,])$/.test(behind[1]?.is ?? '.');
    const isNo = /^(?:no|not)$/.test(before.at(-1)?.is ?? '');
    return isNotFor || (isNo && !before.at(-2)?.is.startsWith('ask'));
  };
  const isAlone = next === undefined || next === 'keep';
  if (!at || typeof what !== 'number' || what <= since || !isUnwanted(what)) return steps;
  const others = message.flatMap((one, index) =>
    index > since && isSight(one) && !isUnwanted(index) ? index : [],
  );
  const begin = steps.slice(0, at - 1);
  // "Not the zoo, we'd prefer the garden", heard the other way round
  const old = steps.indexOf('instead');
  // "Replace the cathedral with something that isn't a church"
  const isSwapped = old > 0 && says(message.slice(since + 1), 'swap', 'turn');
  if (others.length === 1 && old > 0 && !isSwapped && steps.slice(old).includes(others[0]!))
    return [
      ...begin,
      'put',
      others[0]!,
      'instead',
      what,
      ...(day ? ['on', message.indexOf(day)] : []),
    ];
  if (others.length === 1) return steps.with(at, isSwapped ? 'stop' : others[0]!);
  // "Something that isn't a shopping mall"
  const isSome =
    isSight(message[what]!) && message.slice(since + 1, what).some(({ said }) => said === 'that');
  if (isSome && !others.length) return steps.with(at, 'stop');
  return isAlone && !others.length ? [...begin, 'drop', what] : steps;
}
