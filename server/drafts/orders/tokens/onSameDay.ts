import type { NamedPlace } from '../placeNames';
import { stopsOn, type SeenPlan } from '../seenPlan';
import { isSight, says, type Token } from '../token';

/** "The same day", and not "there" or "that day", which is the one that was spoken of. */
const same = /same day|selben tag|gleichen tag|mismo dia|meme jour|同じ日|같은 날|同一天|نفس اليوم/;
/** What is named beside "on the same day", and "on different days"; null where that isn't two things. */
function bothIn(own: Token[]): [Token, Token] | null {
  const places = own.filter(({ is }) => is === 'place');
  const all = own.filter(({ is }) => /^(?:place|kinds?)$/.test(is));
  const both = places.length === 2 ? places : all;
  // "Guernica is why I go, so the museum has to be on a good day"
  const between = own.slice(own.indexOf(both[0]!), own.indexOf(both[1]!));
  const isOne = !says(between, '.', '??', 'so', 'because');
  return both.length === 2 && places.length && isOne ? [both[0]!, both[1]!] : null;
}

/** "On a different day", as the net knows it. */
const another: Token[] = [
  { is: 'other', said: 'different' },
  { is: 'day', said: 'day' },
];

/** "The Forum and the museum on one day is a lot", and nothing about what to do: one of them moves. */
function movedApart(own: Token[], first: Token): Token[] | null {
  // "The Forum and the museum on one day is a lot. Put the museum on Sunday"
  const next = own.slice(own.findIndex(({ is }) => is === '.') + 1);
  const isSaid = next.length < own.length && says(next, 'put', 'move') && next.some(isSight);
  const isOpen = !isSaid && !says(own, 'drop', 'swap', 'turn', 'keep', 'instead', 'clear', 'other');
  return isOpen && says(own, 'no', 'not', 'busy', 'less')
    ? [{ is: 'move', said: 'move' }, first, { is: 'to', said: 'to' }, ...another]
    : null;
}

/** "Not both museums on the same day": the last of those that one day has; null where none has two. */
function lastOfTwo(own: Token[], { days }: SeenPlan): Token | null {
  const alike = own.filter(({ is }) => /^(?:place|kinds?|pick)$/.test(is));
  const [{ is, value } = { is: '' }, ...more] = alike;
  const [picked] = is === 'pick' ? (value as { kind?: string }[]) : [];
  const kind = picked ? picked.kind : value;
  if (!/^(?:kinds|pick)$/.test(is) || more.length || kind === 'stop' || says(own, 'days', 'drop'))
    return null;
  const all = days.map(({ stops }) => stops.filter(({ kinds }) => kinds.includes(kind as string)));
  const [most = []] = all.sort((some, others) => others.length - some.length);
  const last = most.at(-1);
  const place = last && { key: last.key, name: last.name, kinds: last.kinds };
  return place && most.length > 1
    ? { is: 'place', said: last.name.toLowerCase(), value: place }
    : null;
}

/** What only binds the two together. */
const links = ['and', 'day', 'from', 'than', 'instead', 'not'];

/**
 * "Shibuya and Harajuku on the same day": the one is to be on the day of the other. "On different days" they are
 * already, or the one moves.
 */
export function onSameDay(message: Token[], plan: SeenPlan): Token[] {
  const since = message.findLastIndex(({ is }) => is === '|') + 1;
  const own = message.slice(since).filter(({ is }) => is !== '-');
  const isOther = ({ is }: Token, at: number) => is === 'other' && own[at + 1]?.is === 'day';
  const isSame = ({ is, said }: Token) => is === 'there' && same.test(said);
  const isTooMuch = says(own, 'no', 'not', 'busy', 'less');
  // "On one day", and not "on another day"
  const isOne = (token: Token) =>
    token.is === 'span' && token.value === 1 && own[own.indexOf(token) + 1]?.is !== 'more';
  const at = own.findIndex((one, place) => isSame(one) || isOther(one, place) || isOne(one));
  const isApartSaid = at >= 0 && (isTooMuch || isOther(own[at]!, at));
  const alike = isApartSaid ? lastOfTwo(own, plan) : null;
  if (alike)
    return [
      ...message.slice(0, since),
      { is: 'move', said: 'move' },
      alike,
      { is: 'to', said: 'to' },
      ...another,
    ];
  const both = at < 0 ? null : bothIn(own);
  if (!both) return message;
  const dayOf = ({ value }: Token) =>
    stopsOn(plan, null).find(({ stop }) => stop.key === (value as NamedPlace | undefined)?.key)
      ?.day;
  const [first, last] = both.map(dayOf);
  const moved = first !== undefined && first === last ? movedApart(own, both[0]) : null;
  if (moved) return [...message.slice(0, since), ...moved];
  if (isOne(own[at]!) && isTooMuch) return message;
  const isApart = own[at]!.is === 'other' || says(own, 'not');
  // On the last one they go home.
  const many = (on = -1) => (on === plan.days.length - 1 ? Infinity : stopsOn(plan, [on]).length);
  // A day that has clearly more room takes the other one.
  const isOfFirst =
    !isApart && (last === undefined || (first !== undefined && many(first) + 1 < many(last)));
  const together = isOfFirst ? first : last;
  const day = isApart ? (first === last ? undefined : first) : together;
  if (day === undefined && !isApart) return message;
  const gone = isOfFirst ? both[0] : both[1];
  const keeps = isApart || gone.is !== 'place' ? undefined : (gone.value as NamedPlace);
  const named =
    day === undefined
      ? another
      : [{ ...own[at]!, is: 'days', value: [day], ...(keeps && { keeps }) }];
  const said = own.flatMap((token, place) => {
    if (place === at) return named;
    return token === gone || links.includes(token.is) ? [] : token;
  });
  // "Topkapı and Hagia Sophia on one day please"
  const isWished = says(own, 'put', 'move', 'see', 'want', 'can', 'add');
  const put: Token[] = isWished || !isOne(own[at]!) ? [] : [{ is: 'put', said: 'put' }];
  return [...message.slice(0, since), ...put, ...said];
}
