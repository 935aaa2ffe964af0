import { wishesOf } from './making/wishesOf';
import type { Answer, Step } from './net/listen';
import type { NamedPlace } from './placeNames';
import { deedsOf } from './staysAfterAll';
import { ends, says, type Token } from './token';

const light = [...ends, '-', 'swap', 'no', 'not', 'correct', 'it', 'rather', 'want', 'is', 'we'];

/** "Swap them, the palace first": the palace is one of the two. */
function isOfThem(one: Token, around: Token[], own: Token[]): boolean {
  const isBoth = says(own, 'edge') && (says(around, '=after') || says(around, '=before'));
  const isSame = ({ is, value }: Token) =>
    (is === one.is && JSON.stringify(value) === JSON.stringify(one.value)) ||
    (is === 'place' && (value as NamedPlace).kinds.includes(one.value as string));
  return isBoth && (one.is === 'edge' ? one.value === 'first' : around.some(isSame));
}

/** "Lunch earlier on Tuesday, and later on Wednesday": each on the other's day. */
const daysTurned = (one: Step[], other: Step[]): Step[] => {
  const [first, second] = [one.indexOf('on'), other.indexOf('on')];
  return first < 0 || second < 0
    ? [...other, ...one]
    : [
        ...one.slice(0, first),
        ...other.slice(second),
        ...other.slice(0, second),
        ...one.slice(first),
      ];
};

/** The steps of an order with something else in place of what it is about. */
const about = (what: Step[], [deed, ...steps]: Step[], old: Step[]): Step[] => [
  deed!,
  ...what,
  ...steps.slice(old.length),
];

/** "The castle before the tower", the other way round; null where it has no sides. */
function turned(steps: Step[]): Step[] | null {
  const { what = [], instead } = wishesOf(steps)[0]?.has ?? {};
  if (instead && what.length) {
    const at = steps.indexOf('instead') + 1;
    const all = [...steps.slice(0, at), ...what, ...steps.slice(at + instead.length)];
    return about(instead, all, what);
  }
  if (!steps.includes('before') && !steps.includes('after')) return null;
  return steps.map((step) => (step === 'before' ? 'after' : step === 'after' ? 'before' : step));
}

/**
 * "Longer in the Forum, shorter in the museum", and then "no, the other way round": the same with its sides turned, whatever
 * the answers make of that.
 */
export function turnedRound(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const isLight = (one: Token) => light.includes(one.is) || isOfThem(one, around, own);
  if (!says(own, 'swap') || !own.every(isLight)) return answers;
  const last = deedsOf(around.map(({ is }, at) => (is.startsWith('=') ? is.slice(1) : at)));
  const [one = [], other, ...more] = last;
  const [first, second] = [one, other ?? []].map((steps) => wishesOf(steps)[0]?.has.what ?? []);
  const isPair = !!first?.length && !!second?.length && !more.length;
  const pair = () =>
    `${first}` === `${second}`
      ? daysTurned(one, other!)
      : [...about(second!, one, first!), ...about(first!, other!, second!)];
  const steps = isPair ? pair() : other ? null : turned(one);
  return steps ? [{ steps: ['anew', ...steps], likelihood: 1 }] : answers;
}

/**
 * "Take out the Van Gogh", and then "no, we want to see that, not the Rijksmuseum": the one comes back, and the other goes.
 */
export function otherOut(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const words = own.filter(({ is }) => is !== '-');
  const places = words.filter(({ is }) => is === 'place' || is === 'kind');
  const out = places.find((place) =>
    /^(?:no|not)$/.test(words[words.indexOf(place) - 1]?.is ?? ''),
  );
  const isSeen = says(own, 'want', 'see') && !says(own, 'drop', 'days');
  // "Not the Uffizi though, we want to see the Venus": that stays.
  const isLast = !!out && says(words.slice(0, words.indexOf(out)), 'want', 'see');
  if (!isLast || places.length !== 2 || !isSeen || !says(around, '=drop')) return answers;
  const at = around.length + 1 + own.indexOf(out);
  const steps: Step[] = ['anew', 'drop', ...(out.is === 'kind' ? (['own'] as const) : []), at];
  return [{ steps, likelihood: 1 }];
}
