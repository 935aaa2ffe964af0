import { countMarks } from './countMarks';
import { dayMarks, lateDayMarks } from './dayMarks';
import { join, type Rule } from './join';
import { isNamedFor, orElse } from './kindsOf';
import { stopsOn, type SeenPlan } from './seenPlan';
import type { Token } from './token';

const signs = ['.', ',', '??', 'and'];
const qualities = ['good', 'cheap', 'other', 'ease', 'indoors'];
const units = ['day', 'week', 'hours', 'minute'];

/** "The", "a" and words of no meaning leave only a note on what follows them. */
function withoutSmallWords(tokens: Token[]): Token[] {
  const left: Token[] = [];
  let note: Pick<Token, 'isThe' | 'isA' | 'isApart'> = {};
  for (const [at, token] of [...tokens, { is: '', said: '' }].entries()) {
    const last = tokens[at - 1];
    // "Take one out": nothing follows that it could count.
    const isEnd = token.is === '' ? token.said === '' : signs.includes(token.is);
    if (isEnd && note.isA) left.push({ is: 'one', said: 'a' });
    if (isEnd) note = {};
    if (token.is === 'the') note.isThe = true;
    else if (token.is === 'a') note.isA = true;
    else if (token.is === '') note.isApart = true;
    // "Ich möchte, dass": what follows belongs to the part before.
    else if (token.is === 'that') {
      if (left.at(-1)?.is === ',') left.pop();
    } else if (token.is === ',' && last?.is === 'that') continue;
    else if (token.is !== 'of') {
      // "A day"
      const isNear = !qualities.includes(left.at(-1)?.is ?? '');
      const isOne = note.isA && isNear && units.includes(token.is);
      if (isOne) left.push({ is: 'number', value: 1, said: 'a', ...note });
      left.push({ ...token, ...(!isOne && note) });
      // "A nice viewpoint" is any.
      if (!qualities.includes(token.is)) note = {};
    }
  }
  return left;
}

const named = (place: { kinds: string[] }, kind: string) =>
  [kind, orElse(kind) ?? kind].some((one) => place.kinds.includes(one)) ? place : undefined;
/** "The Boboli gardens", "ウフィツィ美術館": the kind is a part of the name. */
const nameMarks: Rule[] = [
  // "A tour of the castle"
  [
    'kind kind|kinds|place',
    'kind',
    (tour: string, kind: unknown) =>
      tour === 'tour' && typeof kind === 'string' ? kind : undefined,
  ],
  ['kind ~place', 'place', (tour: string, place: unknown) => (tour === 'tour' ? place : undefined)],
  ['place place', 'place', (one: never, other: never) => (one === other ? one : undefined)],
  ['place kind|kinds', 'place', named],
  // "Das Carmo-Kloster"
  [
    'place to kind',
    'place',
    (place: { kinds: string[] }, _: unknown, kind: string) => named(place, kind),
  ],
  ['kind|kinds place', 'place', (kind: string, place: { kinds: string[] }) => named(place, kind)],
] as Rule[];

/** "The cathedral museum" is one place, and no cathedral. */
const ofAnother = (plan: SeenPlan): Rule => [
  'kind kind',
  'place',
  (other: string, kind: string) => {
    const stops = stopsOn(plan, null).map(({ stop }) => stop);
    const found = stops.filter(
      ({ name, kinds }) =>
        kinds.includes(kind) && !kinds.includes(other) && isNamedFor(name, other),
    );
    return found.length === 1 ? found[0] : undefined;
  },
];

/** The marks and codes of a request, without the words that mean nothing. */
export function marksIn(tokens: Token[], plan: SeenPlan): Token[] {
  const rules = [...nameMarks, ofAnother(plan), ...dayMarks(plan), ...countMarks];
  const joined = join(withoutSmallWords(tokens), rules).map((token): Token => {
    if (token.is === 'ordinal' && /\d/.test(token.said)) return { ...token, is: 'figure' };
    if (token.is === 'ordinal' && Math.abs(token.value as number) === 1)
      return { ...token, is: 'edge', value: token.value === 1 ? 'first' : 'last' };
    // A number that counts nothing is an hour, in Arabic also "the eighth".
    const isCount = token.is === 'number' || token.is === 'ordinal';
    if (isCount && (token.value as number) > 0 && (token.value as number) <= 24)
      return { ...token, is: 'hour', value: { at: (token.value as number) * 60, isExact: false } };
    return token;
  });
  return join(joined, lateDayMarks(plan)).filter(({ is }) => is !== 'one');
}
