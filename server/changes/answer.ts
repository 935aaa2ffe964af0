import type { DraftDayChange, DraftQualityWarning } from '../../src/records/draft';
import { matchRequest } from '../../src/sentences/matchRequest';
import { readBookings } from '../planner/reading/ownPlan/readBookings';
import { linesOf } from '../planner/reading/ownPlan/readItinerary';
import { readBudget } from '../planner/reading/readBudget';
import { plainText } from '../planner/words/plainText';
import { answerQuestion } from '../talk/answerQuestion';
import { applyAll } from './apply/applyAll';
import { never } from './apply/never';
import { refuse, type Refused } from './apply/work';
import { isSameDay } from './dayPlace';
import { ideasFor } from './ideas';
import { newTrip } from './newTrip';
import { cityOfDay, isOver, visitsOf, type Plan } from './plan';
import { asWritten } from './read/names';
import type { Read } from './read/read';
import { ownWords, type Question } from './read/said';
import { isStrange, says } from './read/tokens/token';
import { sentences } from './read/wishesApart';
import { wishesIn, type ReadWish } from './read/wishesIn';
import { readMessage, type Message } from './readMessage';
import { dayChanges, tellChanges, tellTurned, warningsOn } from './tell';

export interface Answer {
  result:
    | {
        plan: Plan;
        dayChanges: DraftDayChange[];
        warnings: DraftQualityWarning[];
        /** Why not all is done that was asked for. */
        left?: string;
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
function changed(message: Message, now: Plan, told: string[], left: string[]): Answer {
  const { plan, words } = message;
  const days = now.days.flatMap((day, at) => (isSameDay(plan.days[at], day) ? [] : [at + 1]));
  const movedTo = now.fromDate === plan.fromDate ? undefined : now.days[0]?.record.date;
  const said = [...told, ...left];
  if (!days.length && !movedTo)
    return refusal(said.length ? { refused: said.join('\n') } : refuse(message, 'nothing_changed'));
  const changes = dayChanges(plan.days, now.days, words);
  const lines = [
    ...(movedTo ? [words.say('trip_moved', { date: words.date(movedTo) })] : []),
    ...tellTurned(plan.days, now.days, words),
    ...said,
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
      ...(left.length > 0 && { left: left.join('\n') }),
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
    ask === 'word'
      ? words.say('unknown_word', { word: asWritten(said, message.message) })
      : words.say('not_clear', {}),
    ...(ideas.length ? [words.say('ideas', { ideas: words.choice(ideas) })] : []),
  ].join('\n');
}

/** Where they sleep is told on the page of the day. */
const OTHER_BED = { do: 'refuse', why: 'hotel', days: null } as const;

/** The confirmation of a hotel, which speaks of days and hours and wants nothing of them. */
function isBooking({ message, today }: Message): boolean {
  const lines = wishesIn(message).flatMap(({ text }) => text.split(sentences).flatMap(linesOf));
  return readBookings(lines, today).bookings.length > 0;
}

/**
 * What only asks is answered from the guide, and what only tells changes nothing, if it has a word that is known.
 * "I'm tired, can we drop something?" does neither.
 */
function answerOnly({ text, read }: ReadWish, message: Message): Refused {
  const { plan, words, telling, now } = message;
  const isQuestion = /[?？؟]\s*$/.test(text);
  if (isQuestion ? matchRequest(text).command === 'ModifyTrip' : read.goesOn.every(isStrange))
    return { refused: asked({ ask: 'what' }, message) };
  // "Our hotel is the Santa Maria"
  if (!isQuestion && says(ownWords(read), 'hotel')) return never(OTHER_BED, message);
  if (!isQuestion) return refuse(message, 'nothing_asked');
  const stops = plan.days.flatMap((day, at) =>
    visitsOf(day).map((stop) => ({ stop, day: at + 1 })),
  );
  const { month } = telling;
  const first = plan.days[0];
  const [city, from] = [cityOfDay(first), first.record.date];
  return { refused: answerQuestion(text, { words, now, stops, month, city, from }) };
}

/** Does what a message asks for, and says what of it can't be done. */
export function answerChange(message: Message): Answer {
  const { plan, before, last, telling } = message;
  if (plan.days.every((day) => isOver(day, telling))) return refusal(refuse(message, 'trip_over'));
  if (isBooking(message)) return refusal(never(OTHER_BED, message));
  const { wishes, isCorrection } = readMessage(message);
  const heard = wishes.at(-1)!;
  const open = wishes.find(({ read }) => read.question)?.read;
  // The next message answers what is asked back. A remark or a question asks for nothing: then it goes on
  // from what was done.
  const said = open ?? (last && !heard.read.orders.length ? last : heard.read);
  const questions = open?.question ? [asked(open.question, message)] : [];
  const refused = (why: Refused): Answer => ({ ...refusal(why), said });

  // Of several wishes, those that are clear are carried out.
  const orders = wishes.flatMap(({ at, read }) =>
    (read.question ? [] : read.orders).map((order) =>
      at === undefined || order.days ? order : { ...order, days: [at] },
    ),
  );
  if (!orders.length)
    return refused(questions[0] ? { refused: questions[0] } : answerOnly(heard, message));
  const others = orders.filter((order) => order.do !== 'undo');
  const isUndone = others.length < orders.length;
  if (isUndone && !before) return refused(refuse(message, 'nothing_undone'));

  const start = before && (isCorrection || isUndone) ? before : plan;
  const money = readBudget(plainText(message.message)).total?.(plan.days.length, telling.people);
  const done = applyAll(others, { ...message, plan: start, money });
  if ('refused' in done)
    return refused({
      ...done,
      refused: [done.refused, ...questions].join('\n'),
      help: done.help?.kind === 'new_trip' ? newTrip(wishes, message) : done.help,
    });
  const answer = changed(message, done.plan, done.told, [...done.left, ...questions]);
  const isDone = 'plan' in answer.result && !open;
  return {
    ...answer,
    said: { ...said, ...(isDone && { isDone }) },
    // "Keep it, and drop the other one"; who only takes a change back can have that undone, too.
    isInstead: isCorrection || (isUndone && others.length > 0),
  };
}
