import type { NamedPlace } from '../words/placeNames';
import { mealOf, stopsOn, type SeenPlan, type SeenStop } from '../seenPlan';
import { isOpenDay, isStrange, isWhat, type Token } from '../tokens/token';
import { MOST_TOKENS, type Heard, type Step } from './listen';

const valued = ['meal', 'part', 'edge'];
/** What a token is, and how it stands to the plan. */
export function heardAs(token: Token, plan: SeenPlan): Heard {
  const { is, said, value } = token;
  const stops = stopsOn(plan, null).map(({ stop }) => stop);
  if (is === 'place') {
    const { key, kinds } = value as NamedPlace;
    const own = stops.find((stop) => stop.key === key);
    const isOn = own ? ':on' : '';
    if (!kinds.includes('table')) return [`place${isOn}`, said];
    return [`table${own?.at ? `:${mealOf(own)}` : isOn}`, said];
  }
  if (is === 'kind' || is === 'kinds') {
    const isSome = ({ kinds }: SeenStop) => kinds.includes(value as string);
    const gone = (plan.gone ?? []).map(({ stop }) => stop);
    const count = (stops.some(isSome) ? stops : gone).filter(isSome).length;
    return [`${is}:${Math.min(count, 2)}`, said];
  }
  if (isOpenDay(token)) return ['days', said];
  return [valued.includes(is) ? `${is}:${value as string}` : is, said];
}

/** So much of the last message is heard before the next one. */
const MOST_BEFORE = 24;
const MOST_WORDS = MOST_TOKENS - MOST_BEFORE;

/** "Put it back", and then "but earlier": that is about what has come back. */
const takenBack = (message: Token[], own: Token[]): Token[] => {
  const named = own.filter(isWhat);
  const before = message.slice(0, message.length - own.length);
  // "A park instead of the castle", and then "no, put it back": the castle.
  const old = before.slice(before.findLastIndex(({ is }) => is === '=instead') + 1);
  return named.length ? named : old.filter((token) => isWhat(token) || isStrange(token));
};

/** What a message came to, as the next one goes on from it: its own words where nothing is to be done yet. */
export function goesOnFrom(steps: Step[], message: Token[], own: Token[]): Token[] {
  if (!steps.length || steps.includes('ask'))
    return own.filter(({ is }) => is !== '-').slice(0, MOST_BEFORE);
  const said = steps.flatMap((step) =>
    typeof step === 'number' ? (message[step] ?? []) : { is: `=${step}`, said: '' },
  );
  return steps.join() === 'undo' ? [...said, ...takenBack(message, own)] : said;
}

const isEnd = ({ is }: Token) => is === '.' || is === '??';

/** The sentences of a long message, as many together as the net takes at once. */
export function inPieces(words: Token[]): Token[][] {
  if (words.length <= MOST_WORDS) return [words];
  const pieces: Token[][] = [[]];
  for (const [at, word] of words.entries()) {
    const next = words.findIndex((one, index) => index >= at && isEnd(one));
    const isFull = pieces.at(-1)!.length + (next < 0 ? words.length : next) - at > MOST_WORDS;
    const isFresh = at === 0 || isEnd(words[at - 1]);
    if ((isFresh && isFull) || pieces.at(-1)!.length === MOST_WORDS) pieces.push([]);
    pieces.at(-1)!.push(word);
  }
  return pieces.filter((piece) => piece.length);
}
