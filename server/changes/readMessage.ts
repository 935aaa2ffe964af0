import { isBudget } from '../planner/reading/readBudget';
import { plainText } from '../planner/words/plainText';
import type { Work } from './apply/work';
import type { Order } from './order';
import { tellsParty } from './otherParty';
import type { Plan } from './plan';
import { planSeen } from './read/planSeen';
import { read, type Read } from './read/read';
import { ownWords } from './read/said';
import { isMark, says, type Token } from './read/tokens/token';
import { sentencesApart, tripApart } from './read/wishesApart';
import { wishesIn, type ReadWish, type WrittenWish } from './read/wishesIn';
import { languageOf } from './read/words/languageOf';

/** What a traveller writes, and the plan that it is about. */
export interface Message extends Work {
  message: string;
  /** In milliseconds, for who asks what time it is. */
  now: number;
  /** The plan before its last change, if there was one. */
  before?: Plan;
  /** What the last message has asked for: "no, on Thursday" is about that. */
  last?: Read;
}

/** Longer messages speak of days for another reason. */
const MOST_AROUND_LENGTH = 8;

/** "We only have five days"; "one day" is any, and who names those that they have only tells something. */
function isOtherLength(own: Token[], { days }: Plan): boolean {
  const [{ is, value } = { is: '' }, ...more] = own.filter(isMark);
  const isNew = is === 'span' && value !== 1 && value !== days.length;
  return isNew && !more.length && !says(own, '??') && own.length <= MOST_AROUND_LENGTH;
}

/** What the net has hardly heard of: what all may cost, who else comes along, and a length without a deed. */
function ofWholeTrip(text: string, { words, orders }: Read, plan: Plan): Order | null {
  if (orders.some((order) => order.do !== 'undo' && order.do !== 'refuse')) return null;
  const own = ownWords({ words });
  if (isBudget(plainText(text))) return { do: 'ease', like: 'cheap', days: null };
  if (tellsParty(text, own)) return { do: 'refuse', why: 'travelers', days: null };
  const isLength = !orders.length && isOtherLength(own, plan);
  return isLength ? { do: 'refuse', why: 'length', days: null } : null;
}

/** The wishes of a message one by one; `isCorrection` where they are about the plan before its last change. */
export function readMessage({ message, plan, before, last, words, today }: Message) {
  const lines = wishesIn(message);
  const language = languageOf(plainText(lines.map(({ text }) => text).join(' ')), words.language);
  const readOn = (wish: WrittenWish, on: Plan, earlier?: Plan, after?: Read): ReadWish => {
    const noteOn = wish.at === undefined ? undefined : [wish.at];
    const seen = planSeen(on.days, today, earlier && [earlier.days]);
    const found = read(wish.text, { ...seen, noteOn }, language, after);
    const order = noteOn ? null : ofWholeTrip(wish.text, found, on);
    return { ...wish, read: order ? { ...found, question: undefined, orders: [order] } : found };
  };
  const readAlone = (wish: WrittenWish) => readOn(wish, plan);
  /** "No, two weeks", after the trip was moved by one: that is no length. */
  const isMovedAgain = (line: WrittenWish) => {
    if (!last?.isDone) return false;
    const { isInstead, orders } = readOn(line, plan, before, last).read;
    return isInstead && orders.some((order) => order.do === 'trip');
  };
  const wishes = lines
    .flatMap((line) =>
      line.at === undefined && !isMovedAgain(line) ? tripApart(line, readAlone) : line,
    )
    .flatMap((wish) => sentencesApart(wish, readAlone));
  const readAll = (on: Plan) =>
    wishes.map((wish, at) => readOn(wish, on, before, at ? undefined : last));
  const found = readAll(plan);
  // "No, on Thursday": of what stood there before.
  const isCorrection = !!before && !!last?.isDone && found.some(({ read }) => read.isInstead);
  return { wishes: isCorrection ? readAll(before) : found, isCorrection };
}
