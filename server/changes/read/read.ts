import { goesOnFrom, heardAs, inPieces } from './net/heard';
import { listen, type Step } from './net/listen';
import type { SeenPlan } from './seenPlan';
import type { Token } from './tokens/token';
import { nameOfDoing } from './tokens/doings';
import { withPastHours, wordsIn } from './tokens/wordsIn';
import type { Language } from './words/wordsOf';
import type { Order } from '../order';
import { choiceOf } from './choice';
import { dayOf, ordersOf } from './orders';
import type { Question, Said } from './said';
import { isClass } from './things';
import { wishesOf } from './wishes';

/** What a message asks for, or what has to be asked, and how the next one goes on from it. */
export interface Read {
  orders: Order[];
  question?: Question;
  /** It takes the place of the message before: "no, on Thursday". */
  isInstead: boolean;
  /** The steps, and the words that they point at. */
  steps: Step[];
  words: Token[];
  goesOn: Token[];
  on: number[] | null;
  /** The plan has changed by it. */
  isDone?: true;
}

/** A reading that is less likely than that is asked about; one that takes something from every day, sooner. */
const [LEAST, LEAST_OF_ALL] = [0.3, 0.5];

/** "Calmer", and no day behind it. */
const isOfAll = (steps: Step[]): boolean => /^ease (?:calm|walk)$/.test(String(steps.at(-1)));

const turned = (step: Step): Step =>
  step === 'before' ? 'after' : step === 'after' ? 'before' : step;

function meantBy(steps: Step[], words: Token[], plan: SeenPlan, before?: Read) {
  const isInstead = steps[0] === 'anew';
  const wishes = wishesOf(steps.filter((step) => step !== 'anew'));
  const said: Said = { words, plan, questions: [] };
  if (wishes.some(({ deed }) => deed === 'ask')) return null;
  const made = ordersOf(wishes, before?.on ?? null, said);
  // A note on a day says which one.
  const question = said.questions.find(({ ask }) => ask !== 'day' || !plan.noteOn);
  if (!made && !question) return null;
  const orders = made ?? [];
  const on = orders.map((order) => dayOf(order, said)).findLast(Boolean) ?? null;
  return { orders, question, isInstead, steps, words, on };
}

/** The next message has only the word that was pointed at: "cooking" of a cooking class. */
const named = (word: Token, at: number, words: Token[]): Token =>
  isClass(word) ? { ...word, said: nameOfDoing(words, at) } : word;

function readPiece(message: Token[], plan: SeenPlan, language: Language, before?: Read): Read {
  const around = before?.goesOn ?? [];
  const choice = before && choiceOf(message, before);
  const words =
    choice?.words ?? (around.length ? [...around, { is: '|', said: '' }, ...message] : message);
  const answers = choice
    ? [{ steps: choice.steps, likelihood: 1 }]
    : listen(
        words.map((word) => heardAs(word, plan)),
        language,
      );
  for (const { steps, likelihood } of answers) {
    if (likelihood < (isOfAll(steps) ? LEAST_OF_ALL : LEAST)) break;
    const meant = meantBy(steps, words, plan, before);
    const isSame = (found: typeof meant) =>
      !!found?.isInstead && JSON.stringify(found.orders) === JSON.stringify(before?.orders);
    // Nobody corrects something to what it was: that is "the other way round".
    const own = isSame(meant) ? steps.map(turned) : steps;
    const found = own === steps ? meant : meantBy(own, words, plan, before);
    if (found && !isSame(found))
      return { ...found, goesOn: goesOnFrom(own, words.map(named), message) };
  }
  const goesOn = goesOnFrom([], words, message);
  return {
    orders: [],
    question: { ask: 'what' },
    isInstead: false,
    steps: [],
    words,
    goesOn,
    on: before?.on ?? null,
  };
}

/** What a message asks for. `before` is what the last one came to. */
export function read(text: string, plan: SeenPlan, language: Language, before?: Read): Read {
  const words = withPastHours(
    wordsIn(text, { ...plan, latelyOn: before?.on ?? plan.noteOn }, language),
    before?.goesOn,
  );
  const [first = [], ...more] = inPieces(words);
  return more.reduce(
    (all, piece) => {
      const next = readPiece(piece, plan, language);
      return {
        ...next,
        isInstead: all.isInstead,
        orders: [...all.orders, ...next.orders],
        question: all.question ?? next.question,
      };
    },
    readPiece(first, plan, language, before),
  );
}
