import type { DraftDayChange, DraftQualityWarning } from '../../src/records/draft';
import { isBudget, readBudget } from '../planner/reading/readBudget';
import { plainText } from '../planner/words/plainText';
import { answerQuestion } from '../talk/answerQuestion';
import { apply, type Doable } from './apply/apply';
import { refuse, type Outcome, type Refused, type Work } from './apply/work';
import { isSameDay } from './dayPlace';
import { ideasFor } from './ideas';
import { tellsParty } from './otherParty';
import { newTrip, wantsNewTrip, withLengthApart } from './newTrip';
import { cityOfDay, isOver, visitsOf, type Plan } from './plan';
import { planSeen } from './read/planSeen';
import { read, type Read } from './read/read';
import { ownWords, type Question } from './read/said';
import { isStrange } from './read/tokens/token';
import { sentencesOf, wishesIn } from './read/wishesIn';
import { languageOf } from './read/words/languageOf';
import { dayChanges, tellChanges, tellTurned, warningsOn } from './tell';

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
    | Refused;
  /** Numbers of the days that have changed. */
  days: number[];
  reply: string;
  said?: Read;
  /** It takes the place of the change before, and is undone together with it. */
  isInstead?: boolean;
}

const refusal = (why: Refused): Answer => ({ result: why, days: [], reply: why.refused });

/** What has become of a plan, with what there is to know of it beside that. */
function changed(message: Message, now: Plan, told: string[] = []): Answer {
  const { plan, words } = message;
  const days = now.days.flatMap((day, at) => (isSameDay(plan.days[at], day) ? [] : [at + 1]));
  const movedTo = now.fromDate === plan.fromDate ? undefined : now.days[0]?.record.date;
  if (!days.length && !movedTo)
    return refusal(told.length ? { refused: told.join('\n') } : refuse(message, 'nothing_changed'));
  const changes = dayChanges(plan.days, now.days, words);
  const lines = [
    ...(movedTo ? [words.say('trip_moved', { date: words.date(movedTo) })] : []),
    ...tellTurned(plan.days, now.days, words),
    ...told,
    ...tellChanges(plan.days, now.days, changes, words),
  ];
  return {
    days,
    // Some minutes more or less have no line of their own.
    reply: [...new Set(lines)].join('\n') || words.say('day_rearranged', { day: days[0] }),
    result: {
      plan: now,
      dayChanges: changes,
      ...(movedTo && { movedTo }),
      warnings: warningsOn(now.days, days),
    },
  };
}

/** What the traveller has to say for their message to be understood, with what can be asked for. */
function asked({ ask, said = '', of = [] }: Question, message: Message): string {
  const { words } = message;
  if (ask === 'which')
    return words.say('ask_which', { places: words.choice(of.map(({ name }) => name)) });
  if (ask === 'day') return words.say('which_day', {});
  if (ask === 'when') return words.say('ask_when', {});
  const ideas = ideasFor(message);
  return [
    ask === 'word' ? words.say('unknown_word', { word: said }) : words.say('not_clear', {}),
    ...(ideas.length ? [words.say('ideas', { ideas: words.choice(ideas) })] : []),
  ].join('\n');
}

/** What only asks is answered from the guide, and what only tells changes nothing, if it has a word that is known. */
function answerOnly(text: string, heard: Read, message: Message): string {
  const { plan, words, telling, now } = message;
  if (!/[?？؟]\s*$/.test(text))
    return heard.goesOn.every(isStrange)
      ? asked({ ask: 'what' }, message)
      : words.say('nothing_asked', {});
  const stops = plan.days.flatMap((day, at) =>
    visitsOf(day).map((stop) => ({ stop, day: at + 1 })),
  );
  const { month } = telling;
  const first = plan.days[0];
  const [city, from] = [cityOfDay(first), first.record.date];
  return answerQuestion(text, { words, now, stops, month, city, from });
}

/** The plan with the orders carried out, one after the other, and which of them can't be; or why it stays as it was. */
function carryOut(orders: Doable[], work: Work): Outcome {
  let { plan } = work;
  const told: string[] = [];
  const refused: Refused[] = [];
  let idle: Outcome | undefined;
  for (const [at, order] of orders.entries()) {
    const outcome = apply(order, { ...work, plan });
    // Of two parks, one is better than none.
    const isMore = JSON.stringify(order) === JSON.stringify(orders[at - 1]);
    if ('plan' in outcome) {
      plan = outcome.plan;
      told.push(...(outcome.told ?? []));
    } else if (outcome.isSo || isMore) idle ??= outcome;
    // The new trip that is offered has the other wishes, too.
    else if (outcome.help?.kind === 'new_trip') return outcome;
    else refused.push(outcome);
  }
  if (plan === work.plan) return refused[0] ?? idle ?? { plan, told };
  return { plan, told: [...told, ...refused.map((one) => one.refused)] };
}

const toBudget = { do: 'ease', like: 'cheap', days: null } as const;

/** Does what a message asks for, and says what of it can't be done. */
export function answerChange(message: Message): Answer {
  const { plan, before, last, telling, words, today } = message;
  if (plan.days.every((day) => isOver(day, telling))) return refusal(refuse(message, 'trip_over'));
  const lines = wishesIn(message.message);
  const language = languageOf(plainText(lines.map(({ text }) => text).join(' ')), words.language);
  const wishes = lines
    .flatMap((line) =>
      sentencesOf(line, (text) => read(text, planSeen(plan.days, today), language)),
    )
    .flatMap((wish) =>
      wish.at === undefined ? withLengthApart(wish.text).map((text) => ({ ...wish, text })) : wish,
    );
  const readOn = ({ days }: Plan): Read[] => {
    const seen = planSeen(days, today, before && [before.days]);
    return wishes.map((wish, at) => {
      const noteOn = wish.at === undefined ? undefined : [wish.at];
      const found = read(wish.text, { ...seen, noteOn }, language, at ? undefined : last);
      const isUnread = found.orders.every((order) => order.do === 'undo');
      const isOfBudget = !noteOn && isUnread && isBudget(plainText(wish.text));
      const why = noteOn ? null : wantsNewTrip(wish.text, found, message);
      if (!isOfBudget && !why) return found;
      const order = why ? ({ do: 'refuse', why, days: null } as const) : toBudget;
      return { ...found, question: undefined, orders: [order] };
    });
  };
  const first = readOn(plan);
  // "No, on Thursday": of what stood there before.
  const isCorrection = !!before && !!last?.isDone && first.some((one) => one.isInstead);
  const reads = isCorrection ? readOn(before) : first;
  const heard = reads.at(-1)!;
  const open = reads.find((one) => one.question);
  // The next message answers what is asked back. A remark or a question asks for nothing: then it goes on
  // from what was done.
  const said = open ?? (last && !heard.orders.length ? last : heard);
  // What makes sense for the plan is none of that: "dinner for three".
  const isOtherParty = reads.some(
    (one, at) =>
      wishes[at].at === undefined &&
      one.orders.every((order) => order.do === 'refuse' || order.do === 'undo') &&
      tellsParty(wishes[at].text, ownWords(one)),
  );
  if (isOtherParty)
    return {
      ...refusal({ ...refuse(message, 'travelers_elsewhere'), help: { kind: 'travelers' } }),
      said,
    };
  const question = open?.question && asked(open.question, message);
  // Of several wishes, those that are clear are carried out.
  const isAlone = reads.every((one) => one.question || !one.orders.length);
  if (question && isAlone) return { ...refusal({ refused: question }), said };

  const orders = reads.flatMap((one, at) => {
    const day = wishes[at].at;
    return (one.question ? [] : one.orders).map((order) =>
      day === undefined || order.days ? order : { ...order, days: [day] },
    );
  });
  if (!orders.length)
    return { ...refusal({ refused: answerOnly(wishes.at(-1)!.text, heard, message) }), said };
  const others = orders.filter((order) => order.do !== 'undo');
  const isUndone = others.length < orders.length;
  if (isUndone && !before) return { ...refusal(refuse(message, 'nothing_undone')), said };
  const start = before && (isCorrection || isUndone) ? before : plan;
  const money = readBudget(plainText(message.message)).total?.(plan.days.length, telling.people);
  const done = carryOut(others, { ...message, plan: start, money });
  if ('refused' in done) {
    const isOfTrip = (at: number) => reads[at].orders.some((order) => order.do === 'refuse');
    const texts = (isMeant: boolean) =>
      wishes.flatMap(({ text }, at) => (isOfTrip(at) === isMeant ? text : []));
    const help =
      done.help?.kind === 'new_trip'
        ? newTrip(texts(true).join('\n'), texts(false), message)
        : done.help;
    return { ...refusal({ ...done, help }), said };
  }
  const answer = changed(message, done.plan, [
    ...(done.told ?? []),
    ...(question ? [question] : []),
  ]);
  const isDone = 'plan' in answer.result && !open;
  return {
    ...answer,
    said: { ...said, ...(isDone && { isDone }) },
    // "Keep it, and drop the other one"; who only takes a change back can have that undone, too.
    isInstead: isCorrection || (isUndone && others.length > 0),
  };
}
