import type { DraftDayChange, DraftQualityWarning } from '../../src/records/draft';
import { isSameDay } from './dayPlace';
import { cityOfDay, isOver, visitsOf, type Plan } from './plan';
import { answerQuestion } from '../talk/answerQuestion';
import { languageOf } from './read/words/languageOf';
import { wishesIn } from './read/wishesIn';
import { plainText } from '../planner/words/plainText';
import { apply } from './apply/apply';
import type { Outcome, Work } from './apply/work';
import type { Order } from './order';
import { planSeen } from './read/planSeen';
import { read, type Read } from './read/read';
import type { Question } from './read/said';
import { dayChanges, sayChanges, shorterOn, warningsOn } from './tell';

/** What a traveller writes, and the plan that it is about. */
interface Message extends Work {
  message: string;
  /** In milliseconds, for who asks what time it is. */
  now: number;
  /** The plan before its last change, if there was one. */
  before?: Plan;
  /** What the last message has asked for: "no, on Thursday" is about that. */
  last?: Read;
}

interface Answer {
  result:
    | {
        plan: Plan;
        dayChanges: DraftDayChange[];
        warnings: DraftQualityWarning[];
        /** When the trip begins, if that has moved. */
        movedTo?: string;
      }
    | { refused: string };
  /** Numbers of the days that have changed. */
  days: number[];
  reply: string;
  said?: Read;
  /** It takes the place of the change before, and is undone together with it. */
  isInstead?: boolean;
}

const refusal = (refused: string): Answer => ({ result: { refused }, days: [], reply: refused });

/** What has become of a plan. */
function changed(
  { plan, words, telling }: Message,
  now: Plan,
  told: string[] = [],
  /** Numbers of days of which that tells everything. */
  known: number[] = [],
): Answer {
  const days = now.days.flatMap((day, at) => (isSameDay(plan.days[at]!, day) ? [] : [at + 1]));
  const isMoved = now.fromDate !== plan.fromDate;
  if (!days.length && !isMoved) return refusal(told.join('\n') || words.say('nothing_changed', {}));
  const changes = dayChanges(plan.days, now.days, telling.words);
  const from = now.days[0]?.record.date;
  const moved = isMoved && from ? [words.say('trip_moved', { date: words.date(from) })] : [];
  const others = changes.filter(({ day }) => !known.includes(day));
  const shorter = days.flatMap((day) => shorterOn(plan.days[day - 1]!, now.days[day - 1]!, words));
  const lines = [...moved, ...told, ...sayChanges(others, words), ...shorter];
  return {
    days,
    reply: lines.join('\n'),
    result: {
      plan: now,
      dayChanges: changes,
      ...(isMoved && { movedTo: from ?? undefined }),
      warnings: warningsOn(now.days, days),
    },
  };
}

/** What the traveller has to say for their message to be understood. */
function asked({ ask, said, of = [] }: Question, { words }: Work): string {
  if (ask === 'which')
    return words.say('ask_which', { places: words.choice(of.map(({ name }) => name)) });
  if (ask === 'word') return words.say('unknown_name', { name: said ?? '' });
  const keys = { day: 'which_day', when: 'ask_when', what: 'ask_change' } as const;
  return words.say(keys[ask], {});
}

/** What only asks is answered from the guide, and what only tells changes nothing. */
function answerOnly(text: string, { plan, words, telling, now }: Message): Answer {
  if (!/[?？؟]\s*$/.test(text)) return refusal(words.say('nothing_asked', {}));
  const stops = plan.days.flatMap((day, at) =>
    visitsOf(day).map((stop) => ({ stop, day: at + 1 })),
  );
  const { month } = telling;
  return refusal(
    answerQuestion(text, { words, now, stops, month, city: cityOfDay(plan.days[0]!) }),
  );
}

/** The plan with all orders carried out, one after the other, or why it stays as it was. */
function carryOut(orders: Order[], message: Message): Outcome {
  const { plan, words } = message;
  let now = plan;
  const told: string[] = [];
  const isSo: string[] = [];
  for (const [at, order] of orders.entries()) {
    const outcome = apply(order, { ...message, plan: now });
    if ('plan' in outcome) {
      now = outcome.plan;
      told.push(...(outcome.told ?? []));
      continue;
    }
    // Of two museums, one is better than none.
    const isMore = JSON.stringify(order) === JSON.stringify(orders[at - 1]);
    if (outcome.isSo || isMore) isSo.push(outcome.refused);
    else
      return now === plan
        ? outcome
        : { refused: `${outcome.refused} ${words.say('rest_waits', {})}` };
  }
  return now === plan && isSo[0] ? { refused: isSo[0] } : { plan: now, told };
}

/** Does all that a message asks for, or nothing, and says why. */
export function answerChange(message: Message): Answer {
  const { before, last, telling, words, today } = message;
  if (message.plan.days.every((day) => isOver(day, telling)))
    return refusal(words.say('trip_over', {}));
  const wishes = wishesIn(message.message);
  const language = languageOf(plainText(wishes.map(({ text }) => text).join(' ')), words.language);
  const readOn = (days: Plan['days']) => {
    const seen = planSeen(days, today, before && [before.days]);
    const reads = wishes.map(({ text }, at) => read(text, seen, language, at ? undefined : last));
    return { reads, isInstead: !!before && !!last?.isDone && reads.some((one) => one.isInstead) };
  };
  // "No, on Thursday": of what stood there before.
  const first = readOn(message.plan.days);
  const { reads, isInstead } = first.isInstead ? readOn(before!.days) : first;
  const plan = isInstead ? before! : message.plan;
  const heard = reads.at(-1)!;
  // A remark or a question asks for nothing, and the next message goes on from what was done.
  const said = last && !heard.question && !heard.orders.length ? last : heard;
  const question = reads.find((one) => one.question)?.question;
  if (question) return { ...refusal(asked(question, message)), said };
  const orders = reads.flatMap((one, at) => {
    const day = wishes[at]!.at;
    return one.orders.map((order) =>
      day === undefined || order.days ? order : { ...order, days: [day] },
    );
  });
  if (!orders.length) return { ...answerOnly(wishes.at(-1)!.text, message), said };
  if (orders.some((order) => order.do === 'undo'))
    return before
      ? { ...changed(message, before), said: { ...said, isDone: true } }
      : refusal(words.say('nothing_undone', {}));
  const done = carryOut(orders, { ...message, plan });
  if ('refused' in done) return { ...refusal(done.refused), said };
  const turned = orders.flatMap((order) =>
    order.do === 'swap' && !order.what ? (order.days ?? []).map((at) => at + 1) : [],
  );
  const answer = changed(message, done.plan, done.told, turned);
  return { ...answer, said: { ...said, ...(answer.days.length && { isDone: true }) }, isInstead };
}
