import { marksIn } from './marksIn';
import type { Ask, Days, Order, Read, Which } from './order';
import type { NamedPlace } from './placeNames';
import { isOnlyQuestion } from './questionTopics';
import { stopsOn, type SeenPlan } from './seenPlan';
import { ends, type Token } from './token';
import { tokensOf } from './tokensOf';
import { dayNamed, ofTrip, once } from './once';
import type { Hour } from './when';
import type { Language } from './wordsOf';
import { isOtherOne, withChoice } from './choice';
import { listen, MOST_TOKENS, type Answer, type Heard, type Step } from './net/listen';
import { named } from './meant';
import { dayOf, daysBefore, daySpokenOf } from './daySpoken';
import { daysOf } from './daysOf';
import { ordersOf } from './ordersOf';
import { staysAfterAll, type Again } from './staysAfterAll';
import type { Told } from './whatsOf';
import { wishesOf, type Wish } from './wishesOf';

/** "Make it half past", "from six to quarter past": of the hour that was said before. */
function withPastHours(own: Token[], around: Token[] = []): Token[] {
  let said = around.findLast(({ is }) => is === 'hour')?.value as Hour | undefined;
  return own.map((token) => {
    if (token.is === 'hour') said = token.value as Hour;
    if (token.is !== 'past' || !said) return token;
    const at = Math.floor(said.at / 60) * 60 + (token.value as number);
    return { ...token, is: 'hour', value: { ...said, at } };
  });
}

/** A message word by word; what has a value is one token, however many words it has. */
export const wordsIn = (text: string, plan: SeenPlan, language: Language): Token[] =>
  withPastHours(
    marksIn(tokensOf(text, plan, language), plan).flatMap(({ small = [], ...token }) => [
      ...small.map((said) => ({ is: '-', said })),
      token,
    ]),
  );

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

const mostBefore = 24;
/** So much of a message is read at once, as there may be something before it. */
const MOST_WORDS = MOST_TOKENS - mostBefore;

/** What a message came to, as the next one goes on from it: its own words where nothing is to be done yet. */
export const goesOnFrom = (steps: Step[], message: Token[], own: Token[]): Token[] =>
  !steps.length || steps.includes('ask')
    ? own.filter(({ is }) => is !== '-').slice(0, mostBefore)
    : steps.flatMap((step) =>
        typeof step === 'number' ? (message[step] ?? []) : { is: `=${step}`, said: '' },
      );

/** The parts of a message between its signs, for replies. */
function partsOf(words: Token[]): Token[][] {
  const parts: Token[][] = [[]];
  for (const word of words) {
    if (word.is === '-') continue;
    if (ends.includes(word.is)) parts.push([]);
    else parts.at(-1)!.push(word);
  }
  return parts.filter((part) => part.length);
}

/** The day that the traveller has before their eyes is meant where none is named. */
const onOpenDay = (order: Order, { openDay }: SeenPlan): Order =>
  openDay === undefined || order.days || ofTrip.includes(order.do)
    ? order
    : { ...order, days: [openDay] };

/** Less likely than that, with others that are alike and alone, hardly one in five is what was meant. */
const [LEAST, LEAST_ALONE] = [0.5, 0.3];

/** "Start at 11 tomorrow", when the trip is in May; "at four, we have to work on Monday" only tells of another day. */
function isElsewhen(message: Token[], steps: Step[]): boolean {
  const edges = [...message.keys()].filter((at) => ends.includes(message[at]!.is));
  const partOf = (at: number) => edges.filter((edge) => edge < at).length;
  const parts = steps.flatMap((step) => (typeof step === 'number' ? partOf(step) : []));
  return message.some(
    ({ is }, at) => (is === 'beyond' || is === 'date') && parts.includes(partOf(at)),
  );
}

/** "Drop the castle and add the Zorblat": what is wanted beside a name that nobody knows. */
function besideUnknown(wishes: Wish[], told: Omit<Told, 'unclear'>, before: Days): Order[] {
  const isKnown = (wish: Wish) => {
    const unclear: Ask[] = [];
    return !!ordersOf([wish], { ...told, unclear }, before) && !unclear.length;
  };
  const [unknown] = wishes.filter((wish) => !isKnown(wish));
  const around = { orders: [], before };
  const on = unknown ? daysOf(unknown, { ...told, unclear: [] }, around) : null;
  const rest = ordersOf(wishes.filter(isKnown), { ...told, unclear: [] }, on ?? before) ?? [];
  const isNothing = rest.every((order) => order.do === 'keep');
  return isNothing || rest.some((order) => order.do === 'undo') ? [] : rest;
}

/** The orders that an answer makes of a message, or what has to be asked; null where it makes no sense. */
function ordersIn(
  { steps }: Pick<Answer, 'steps'>,
  message: Token[],
  plan: SeenPlan,
  before: Days,
): { orders: Order[] } | { ask: Ask; rest?: Order[]; isMore?: true } | null {
  const wishes = wishesOf(steps[0] === 'anew' ? steps.slice(1) : steps);
  if (wishes.some(({ deed }) => deed === 'ask')) return { ask: { about: 'what' } };
  const unclear: Ask[] = [];
  const known = message.map((token, at) => (steps.includes(at) ? named(message, at, plan) : token));
  const orders = ordersOf(wishes, { message: known, plan, unclear }, before);
  const [ask] = unclear;
  if (ask?.about === 'word' && !isElsewhen(message, steps)) {
    const rest = besideUnknown(wishes, { message: known, plan }, before);
    return { ask, ...(rest.length && { rest: once(rest.map((order) => onOpenDay(order, plan))) }) };
  }
  if (ask) return { ask, ...(ask.about === 'which' && wishes.length > 1 && { isMore: true }) };
  if (!orders) return null;
  if (
    isElsewhen(message, steps) &&
    orders.some((order) => order.do !== 'trip' && order.do !== 'refuse')
  )
    return { ask: { about: 'what' } };
  return { orders: once(orders.map((order) => onOpenDay(order, plan))) };
}

const deedOf = (steps: Step[]) => steps.find((step) => step !== 'anew');
/** "Eat other" and "eat other dinner" come to the same: of several that are alike, none is likely by itself. */
const likelihoodOf = (steps: Step[], answers: Answer[]): number =>
  answers
    .filter((answer) => deedOf(answer.steps) === deedOf(steps))
    .reduce((sum, answer) => sum + answer.likelihood, 0);

const isEnd = ({ is }: Token) => is === '.' || is === '??';

/** The sentences of a long message, as many together as the net takes at once. */
function inPieces(words: Token[]): Token[][] {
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

/** Whoever writes more than that has pasted it. */
const MOST_PIECES = 8;

function readPiece(
  words: Token[],
  plan: SeenPlan,
  language: Language,
  before?: Read,
): Read & Answer {
  const around = before?.goesOn ?? [];
  const own = withPastHours(words, around);
  if (isOtherOne(own, before))
    return {
      said: partsOf(own),
      goesOn: around,
      likelihood: 1,
      steps: [],
      isInstead: true,
      ask: before!.asked!,
    };
  const choice = withChoice(own, before);
  const whole = around.length ? [...around, { is: '|', said: '' }, ...own] : own;
  const message = choice?.message ?? whole;
  const answers: Again[] = choice
    ? [{ likelihood: 1, steps: ['anew', ...choice.steps.filter((step) => step !== 'anew')] }]
    : staysAfterAll(
        listen(
          message.map((token) => heardAs(token, plan)),
          language,
        ),
        around,
        own,
      );
  for (const { steps, likelihood, isAgain } of answers) {
    const isSure = likelihood >= LEAST_ALONE && likelihoodOf(steps, answers) >= LEAST;
    const found = isSure
      ? isAgain
        ? ordersIn({ steps }, [...message, { is: 'all', said: '' }], plan, null)
        : ordersIn({ steps }, message, plan, daysBefore(before, own, steps))
      : null;
    if (!found) continue;
    const isDone = 'orders' in found && found.orders.length > 0;
    const spoken = steps.includes('undo') ? dayOf(before) : daySpokenOf(plan, own, before);
    const on = isDone && !steps.includes('undo') ? dayNamed(plan, found.orders) : spoken;
    return {
      said: partsOf(own),
      goesOn: goesOnFrom(steps, message, own),
      likelihood,
      steps,
      ...(steps[0] === 'anew' && { isInstead: true }),
      ...found,
      ...(on && { on }),
      ...(choice && before && 'ask' in before && { asked: before.ask as Which }),
    };
  }
  const goesOn = goesOnFrom([], message, own);
  return { said: partsOf(own), goesOn, likelihood: 0, steps: [], ask: { about: 'what' } };
}

/** What a message asks for. `before` is what the last one came to. */
export function read(
  text: string,
  plan: SeenPlan,
  language: Language,
  before?: Read,
): Read & Answer {
  const words = wordsIn(text, plan, language);
  const tokens = words.filter(({ is }) => is !== '-');
  // "Yes please" asks for nothing more.
  if (!tokens.length || isOnlyQuestion(text, tokens, language)) {
    const on = daySpokenOf(plan, tokens, before);
    return {
      said: partsOf(words),
      goesOn: tokens.slice(0, mostBefore),
      likelihood: 1,
      steps: [],
      orders: [],
      ...(on && { on }),
    };
  }
  const [first = [], ...more] = inPieces(words);
  const found = readPiece(first, plan, language, before);
  if (!more.length) return found;
  const all = [
    found,
    ...more.slice(0, MOST_PIECES).map((piece) => readPiece(piece, plan, language)),
  ];
  const isPasted = more.length > MOST_PIECES;
  const open = all.find((one) => 'ask' in one);
  const orders = all.flatMap((one) => ('orders' in one ? one.orders : []));
  const said = all.flatMap((one) => one.said);
  if (isPasted || open)
    return {
      ...(open ?? found),
      said,
      ask: open && 'ask' in open ? open.ask : { about: 'what' },
    } as Read & Answer;
  return { ...all.at(-1)!, said, orders: once(orders) } as Read & Answer;
}
