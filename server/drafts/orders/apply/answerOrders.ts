import { plainText } from '../../../planner/words/plainText';
import { tripWords } from '../../../planner/words/tripWords';
import { isSame, type DayEntry } from '../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../trips/trips';
import { answered, refusal, type Answered } from '../../requests/answered';
import { openPlan } from '../../requests/hours/behind';
import { isOver, type Plan, type Work } from '../../requests/plan';
import { languageOfRequest } from '../../requests/words/changeWords';
import { aboutDay } from '../../requests/words/readRequests';
import type { Order, Read, What } from '../order';
import { planSeen } from '../planSeen';
import { read } from '../read';
import type { Language } from '../wordsOf';
import { carryOut } from './carryOut';
import { foundOn } from './found';
import { question } from './questions';

/** What the last message came to. It stands with the draft until that is changed by other means. */
export interface Said {
  read: Read;
  /** The last change of the draft is its own, or one that it was to correct: others can take its place. */
  isDone: boolean;
}

export interface Spoken extends Answered {
  said: Said;
  /** The message may mean something that its orders don't say. */
  isUnsure?: boolean;
  /** It takes the place of the change before, and is undone together with it. */
  isInstead?: boolean;
}

interface Asked extends Pick<Work, 'plan' | 'telling' | 'words' | 'today' | 'newRow'> {
  message: string;
  /** The trip's own days. */
  trip: StoredDay[];
  /** The plan before its last change. */
  before?: Plan;
  last?: Said;
}

/** What a message says, and on which plan that builds: "No, Thursday" on the one before the last change. */
function readAfter(text: string, language: Language, { plan, before, last, today }: Asked) {
  const readOn = ({ days }: Plan) => read(text, planSeen(days, today), language, last?.read);
  if (last?.isDone && before) {
    const found = readOn(before);
    if (found.isInstead) return { found, base: before };
  }
  return { found: readOn(plan), base: plan };
}

/** Orders for the day that the traveller has before their eyes. */
const onDay = (orders: Order[], at: number | null): Order[] =>
  orders.map((order) =>
    at === null || order.days || ['trip', 'undo', 'refuse'].includes(order.do)
      ? order
      : { ...order, days: [at] },
  );

const isKind = (what: What) => typeof what === 'object' && 'kind' in what;

/** "Start later" and "start an hour later" are one order, and not the same. */
const isVague = (order: Order) => order.do === 'day' && order.edge === 'begin' && order.by === 60;

/** What has begun can still be had at another time, or be left. */
const isPutOff = (orders: Order[], plan: Plan) => (entry: DayEntry) =>
  orders.some(
    (order) =>
      (order.do === 'put' || order.do === 'drop') &&
      [...order.what, ...('instead' in order ? (order.instead ?? []) : [])].some(
        (what) =>
          what !== 'all' && foundOn(plan, what, null).some((one) => isSame(one.entry, entry)),
      ),
  );

/** What a message comes to that is written in a language of `languages`; null in another one. */
export function answerOrders(asked: Asked, languages: readonly string[]): Spoken | null {
  const { message, trip, plan, before, words: own, ...more } = asked;
  const head = aboutDay.exec(message);
  const text = message.slice(head?.[0].length ?? 0).trim();
  const language = languageOfRequest(plainText(text), own.language) as Language;
  if (!languages.includes(language) || text.includes('\n')) return null;
  const { found, base } = readAfter(text, language, asked);
  const isInstead = base !== plan;
  const said = (answer: Answered, isDone = isInstead): Spoken => ({
    ...answer,
    said: { read: found, isDone },
    ...('changes' in answer.result && { isInstead }),
  });
  // Whoever writes French reads French, whatever the app speaks.
  const words = tripWords(language);
  const at = head?.[1] ? Number(head[1]) - 1 : null;
  if ('ask' in found) {
    // The day is the one that the traveller has before their eyes.
    const isUnsure = at !== null && found.ask.about === 'day';
    return { ...said(refusal(question(found.ask, words))), isUnsure };
  }
  const { telling } = more;
  if (plan.days.every((day) => isOver(day, telling)))
    return said(refusal(words.say('trip_over', {})));
  const orders = onDay(found.orders, at);
  if (orders.some((order) => order.do === 'undo'))
    return said(
      before
        ? answered(trip, plan, before, [], words, telling.words)
        : refusal(words.say('nothing_undone', {})),
    );
  if (orders.some(isVague)) return { ...said(refusal('')), isUnsure: true };
  const open = openPlan(base, telling, isPutOff(orders, base));
  const done = carryOut(orders, {
    ...more,
    words,
    at: null,
    telling: open.telling,
    plan: open.plan,
  });
  if ('refused' in done) {
    const { order } = done;
    // "There's a concert on Thursday, so dinner at eight" adds no concert.
    const isTold = orders.length > 1 && order?.do === 'put' && order.what.some(isKind);
    return { ...said(refusal(done.refused)), isUnsure: isTold };
  }
  const answer = answered(trip, plan, open.whole(done.plan), done.told ?? [], words, telling.words);
  return said(answer, isInstead || 'changes' in answer.result);
}
