import type { NamedPlace } from '../placeNames';
import { stopsOn, type SeenPlan } from '../seenPlan';
import type { Token } from '../token';
import { MOST_TOKENS, type Heard, type Step } from './listen';

const AFTERNOON = 16 * 60;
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
    return [`table${own?.at ? `:${own.at < AFTERNOON ? 'lunch' : 'dinner'}` : isOn}`, said];
  }
  if (is === 'kind' || is === 'kinds') {
    const count = stops.filter(({ kinds }) => kinds.includes(value as string)).length;
    return [`${is}:${Math.min(count, 2)}`, said];
  }
  return [valued.includes(is) ? `${is}:${value as string}` : is, said];
}

/** So much of the last message is heard before the next one. */
export const MOST_BEFORE = 24;
const MOST_WORDS = MOST_TOKENS - MOST_BEFORE;

/** What a message came to, as the next one goes on from it: its own words where nothing is to be done yet. */
export const goesOnFrom = (steps: Step[], message: Token[], own: Token[]): Token[] =>
  !steps.length || steps.includes('ask')
    ? own.filter(({ is }) => is !== '-').slice(0, MOST_BEFORE)
    : steps.flatMap((step) =>
        typeof step === 'number' ? (message[step] ?? []) : { is: `=${step}`, said: '' },
      );

const isEnd = ({ is }: Token) => is === '.' || is === '??';

/** The sentences of a long message, as many together as the net takes at once. */
export function inPieces(words: Token[]): Token[][] {
  if (words.length <= MOST_WORDS) return [words];
  const pieces: Token[][] = [[]];
  for (const [at, word] of words.entries()) {
    const next = words.findIndex((one, index) => index >= at && isEnd(one));
    const isFull = pieces.at(-1)!.length + (next < 0 ? words.length : next) - at > MOST_WORDS;
    const isFresh = at === 0 || isEnd(words[at - 1]!);
    if ((isFresh && isFull) || pieces.at(-1)!.length === MOST_WORDS) pieces.push([]);
    pieces.at(-1)!.push(word);
  }
  return pieces.filter((piece) => piece.length);
}
