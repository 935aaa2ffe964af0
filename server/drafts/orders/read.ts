import { isOtherOne, withDayCounted } from './choice';
import { dayOf, daysBefore, daySpokenOf } from './daySpoken';
import { earlyAgain } from './earlyAgain';
import { heardIn, type Piece } from './heardIn';
import { goesOnFrom, inPieces, MOST_BEFORE } from './net/heard';
import type { Answer, Step } from './net/listen';
import { dayNamed, once } from './making/once';
import type { Days, Order, Read, Which } from './order';
import { ordersIn, type Meant } from './making/ordersIn';
import type { Hour } from './making/when';
import { isAsNow, isOnlyQuestion } from './questionTopics';
import { stopsOn, type SeenPlan } from './seenPlan';
import type { Again } from './staysAfterAll';
import { isSight, isStrange, type Token } from './token';
import { partsOf, withPastHours, wordsIn } from './tokens/wordsIn';
import { withoutStory } from './withoutStory';
import type { Language } from './wordsOf';

/** What a message goes on from; the likeliest reading of it may have come to nothing. */
interface Around {
  plan: SeenPlan;
  before?: Read;
  isSecond?: boolean;
}

const deedOf = (steps: Step[]) => {
  const deed = steps.find((step) => step !== 'anew');
  // Who wants to stay longer doesn't want to leave sooner.
  if (deed === 'stay') return `stay ${steps.includes('earlier') ? 'earlier' : 'later'}`;
  // "Make Friday shorter" is less of it either way.
  return deed === 'end earlier' ? 'ease calm' : deed;
};
/** "Eat other" and "eat other dinner" come to the same: of several that are alike, none is likely by itself. */
const likelihoodOf = (steps: Step[], answers: Answer[]): number =>
  answers
    .filter((answer) => deedOf(answer.steps) === deedOf(steps))
    .reduce((sum, answer) => sum + answer.likelihood, 0);

/** Less likely than that, with others that are alike and alone, hardly one in five is what was meant. */
const [LEAST, LEAST_ALONE, LEAST_OF_SAME] = [0.5, 0.3, 0.2];

/** "Café Central on Saturday morning, then the museum" is that café, whatever else is unsure. */
const isOfSame = ([deed, what]: Step[], answers: Answer[]): boolean =>
  typeof what === 'number' &&
  answers
    .filter(({ steps }) => steps[0] === deed && steps[1] === what)
    .reduce((sum, answer) => sum + answer.likelihood, 0) >= LEAST;

const isLikely = ({ steps, likelihood }: Answer, { answers }: Piece): boolean =>
  (likelihood >= LEAST_ALONE && likelihoodOf(steps, answers) >= LEAST) ||
  (likelihood >= LEAST_OF_SAME && isOfSame(steps, answers));

/** What an answer makes of a piece; null where that makes no sense. */
function meantBy({ steps, isAgain }: Again, piece: Piece): Meant | null {
  const { own, message, plan, before } = piece;
  return isAgain
    ? ordersIn(steps, [...message, { is: 'all', said: '' }], plan, null)
    : ordersIn(steps, message, plan, daysBefore(plan, before, own, steps));
}

/** So likely, another reading is worth a try where the first has come to nothing. */
const [LEAST_SECOND, LEAST_AGAIN] = [0.15, 0.05];

/** What a piece means, or, where that has come to nothing, what else it may mean. */
function readingOf(piece: Piece, isSecond?: boolean) {
  const all = piece.answers.flatMap((answer) => {
    const found = meantBy(answer, piece);
    return found ? [{ answer, found }] : [];
  });
  const first = all.find(({ answer }) => isLikely(answer, piece));
  if (!isSecond) return first;
  const isOpen = !first || ('ask' in first.found && first.found.ask.about === 'what');
  const ordersOf = (found?: Meant | Read) =>
    JSON.stringify(found && 'orders' in found ? found.orders : []);
  const own = ordersOf(first?.found);
  // Nobody corrects something to what it was.
  const least = isOpen ? LEAST_ALONE : own === ordersOf(piece.before) ? LEAST_AGAIN : LEAST_SECOND;
  return all.find(
    ({ answer, found }) =>
      answer.likelihood >= least && ordersOf(found) !== own && ordersOf(found) !== '[]',
  );
}

/** The hours of a message as they were understood: "half seven" for the sunrise is in the morning on Wednesday, too. */
function withHours(goesOn: Token[], found: Meant): Token[] {
  const all = ('orders' in found ? found.orders : []).flatMap((order) => {
    const { at, begins, ends, from, to } = order as unknown as Partial<Record<string, number>>;
    return [order.do === 'put' ? order.when?.at : undefined, at, begins, ends, from, to];
  });
  return goesOn.map((token) => {
    const { at, isExact } = (token.is === 'hour' && (token.value as Hour)) || { isExact: true };
    const hour = isExact
      ? undefined
      : all.find((one) => one !== undefined && one % 720 === at! % 720);
    return hour === undefined ? token : { ...token, value: { at: hour, isExact: true } };
  });
}

/** "No, leave the square", and then "but in the evening": that is about the square. */
const keptBy = ({ kept = [] }: Again): Token[] =>
  kept.length ? [{ is: '=keep', said: '' }, ...kept] : [];

/** Whether an order only names places that the plan doesn't have. */
const isMissing = (plan: SeenPlan, order: Order): boolean =>
  order.do === 'drop' &&
  order.what.every(
    (one) =>
      typeof one === 'object' &&
      'place' in one &&
      !stopsOn(plan, null).some(({ stop }) => stop.key === one.place.key),
  );

/** The day with which the next message can go on. */
function dayFor(steps: Step[], found: Meant, { own, plan, before }: Piece): Days {
  if (steps.includes('undo')) return dayOf(before);
  const isDone = 'orders' in found && found.orders.length > 0;
  // "Take them out again", though they aren't in the plan
  const isLost = isDone && found.orders.every((order) => isMissing(plan, order));
  if (isDone) return dayNamed(plan, found.orders) ?? (isLost ? dayOf(before) : null);
  // "Which one do you mean?" is about the same day.
  return daySpokenOf(plan, own, before) ?? ('ask' in found ? dayOf(before) : null);
}

function readPiece(
  words: Token[],
  language: Language,
  { plan, before, isSecond }: Around,
): Read & Answer {
  const own = withDayCounted(earlyAgain(withPastHours(words, before?.goesOn), before), before);
  const said = partsOf(own);
  if (isOtherOne(own, before)) {
    const again = { isInstead: true as const, ask: before!.asked! };
    return { said, goesOn: before!.goesOn ?? [], likelihood: 1, steps: [], ...again };
  }
  const piece = heardIn(before?.goesOn?.length ? withoutStory(own) : own, plan, language, before);
  const reading = readingOf(piece, isSecond);
  if (reading) {
    const { answer, found } = reading;
    const { steps, likelihood } = answer;
    const on = dayFor(steps, found, piece);
    return {
      said,
      goesOn: [...withHours(goesOnFrom(steps, piece.message, own), found), ...keptBy(answer)],
      likelihood,
      steps,
      ...(steps[0] === 'anew' && { isInstead: true }),
      ...found,
      ...(on && { on }),
      ...(piece.isChoice && before && 'ask' in before && { asked: before.ask as Which }),
    };
  }
  // "Somewhere nicer", which nobody understood, and then "Wednesday would be better"
  const isOpen = own.some(
    (one) => isSight(one) || isStrange(one) || /^(?:meal|dish)$/.test(one.is),
  );
  const goesOn = (!isOpen && before?.goesOn) || goesOnFrom([], piece.message, own);
  const guess = goesOnFrom(piece.answers[0]?.steps ?? [], piece.message, []);
  const on = daySpokenOf(plan, own, before) ?? dayOf(before);
  const ask = { about: 'what' as const };
  return { said, goesOn, guess, likelihood: 0, steps: [], ask, ...(on && { on }) };
}

/** Whoever writes more than that has pasted it. */
const MOST_PIECES = 8;

/** What all pieces of a long message ask for together. */
function together(all: (Read & Answer)[], isPasted: boolean): Read & Answer {
  const said = all.flatMap((one) => one.said);
  const open = all.find((one) => 'ask' in one);
  if (isPasted || open) {
    const ask = open && 'ask' in open ? open.ask : { about: 'what' };
    return { ...(open ?? all[0]!), said, ask } as Read & Answer;
  }
  const orders = all.flatMap((one) => ('orders' in one ? one.orders : []));
  return { ...all.at(-1)!, said, orders: once(orders) } as Read & Answer;
}

/**
 * What a message asks for. `before` is what the last one came to. Where the likeliest reading has come to nothing,
 * the one that `isSecond` may make more sense.
 */
export function read(
  text: string,
  plan: SeenPlan,
  language: Language,
  before?: Read,
  isSecond?: boolean,
): Read & Answer {
  const words = wordsIn(text, plan, language);
  const tokens = words.filter(({ is }) => is !== '-');
  // "Yes please" asks for nothing more.
  if (!tokens.length || isAsNow(text, tokens, language) || isOnlyQuestion(text, tokens, language)) {
    const on = daySpokenOf(plan, tokens, before);
    const goesOn = tokens.slice(0, MOST_BEFORE);
    const none = { likelihood: 1, steps: [], orders: [] };
    return { said: partsOf(words), goesOn, ...none, ...(on && { on }) };
  }
  const [first = [], ...more] = inPieces(words);
  const found = readPiece(first, language, { plan, before, isSecond });
  if (!more.length) return found;
  const others = more.slice(0, MOST_PIECES).map((piece) => readPiece(piece, language, { plan }));
  return together([found, ...others], more.length > MOST_PIECES);
}
