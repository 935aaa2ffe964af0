import { isDone } from '../doing/isDone';
import type { Undone } from '../orders/apply/together/carryOut';
import { isAbout } from '../orders/questionTopics';
import { says } from '../orders/token';
import { visitsOf, type Plan } from '../plan';
import {
  adviceKnown,
  answerKnown,
  asksWhetherFits,
  nearestKind,
  otherTables,
  replyOnly,
} from './answerOnly';
import { answered, refusal } from './replies/answered';
import { askBack } from './askBack';
import type { Spoken, Understood } from './message';
import { notCorrected } from './replies/notCorrected';
import type { Reply } from './remarks/offer';
import { isOnlyAsked } from './remarks/remarks';
import { remembered } from './remembered';
import { toldOnce } from './replies/toldOnce';
import { waitingFor } from './wishes/waiting';
import { whyNothing } from './replies/undonePart';

/** Why nothing has been done; where all is so already, with the plan that knows that it shall stay so. */
export type Refusal = Partial<Undone> & { refused: string; plan?: Plan; undone?: Undone[] };

/** "Is the Pantheon indoors?" wants nothing to be changed: the answer to it, or null where it is a wish. */
function answerOf(message: Understood, refused: string): Reply | null {
  const { text, words, found, language, plan } = message;
  if (isDone(refused, words) && asksWhetherFits(message)) return words.say('fits_plan', {});
  // "Cassoulet on Friday": no house near there is known for it.
  const isTableless = refused === words.say('no_such_table', {}) && says(found.said.flat(), 'dish');
  if (isTableless) return otherTables(message);
  const isSame = isDone(refused, words);
  // "Any chance of seeing Botticelli's Venus?"
  const isPlanned = plan.days.some((day, at) =>
    visitsOf(day).some(
      ({ name }) => refused === words.say('stands_on', { place: name ?? '', day: at + 1 }),
    ),
  );
  // "The kids love animals", when the zoo is planned
  const isWish = says(found.said.flat(), 'add', 'put', 'want', 'can');
  if (isPlanned && !isWish && isAbout(text, 'likes', language)) return words.say('praised', {});
  // "Any markets on?"
  const isGone = (['none_of_kind', 'no_other_then'] as const).some(
    (key) => refused === words.say(key, {}),
  );
  const near = isGone ? nearestKind(message, refused) : null;
  if (near) return near;
  const isOpen = isSame || isPlanned || isGone || refused === words.say('which_day', {});
  // "What time should we leave for the airport, our flight's at six?"
  const isOfWay = (['airport', 'when'] as const).every((one) => isAbout(text, one, language));
  if (isSame && isOfWay) return answerKnown(message);
  const advice = isSame ? adviceKnown(message) : null;
  if (advice) return advice;
  // "Could we add a museum about the Cold War?" is a wish, and doesn't ask for the weather.
  if (!isOnlyAsked(text, language) || !isOpen || says(found.said.flat(), 'add')) return null;
  // "Could we visit the Acropolis in the afternoon? It'll be hot."
  const isToSee = says(found.said.flat(), 'can') && says(found.said.flat(), 'see');
  return answerKnown(message) ?? (isSame && !isToSee ? words.say('question_open', {}) : null);
}

/** "No, only Wednesday", which is so already: what was done instead of that is taken back. */
function stayAs(same: Plan, message: Understood, why: string): Spoken {
  const { isInstead, words } = message;
  const [first = '', ...rest] = toldOnce(why.split('\n'), words);
  const back = isInstead ? answered(message, same, rest) : null;
  const isBack = !!back && 'changes' in back.result;
  const answer = isBack ? back : refusal([first, ...rest].join(' '));
  return remembered(message, answer, isInstead, same);
}

/** "Not Friday, Saturday": whatever becomes of Saturday, Friday is to be as it was. */
function isDenied({ found, last }: Understood): boolean {
  const tokens = found.said.flat().filter(({ is }) => is !== '-');
  const orders = last && 'orders' in last.read ? last.read.orders : [];
  return tokens.some(
    ({ is, value }, at) =>
      is === 'days' &&
      tokens[at - 1]?.is === 'not' &&
      orders.some(({ days }) => `${days}` === `${value as number[]}`),
  );
}

/** The last change stays where its correction can't be had. */
function leaveUncorrected(message: Understood, { order }: Refusal, why: string): Spoken {
  const { found, base, plan, words, text, language } = message;
  // "No, only on Monday", when it is closed then: it isn't wanted on any other day. "I meant a zoo" never wanted the park.
  const isUnwanted =
    says(found.said.flat(), 'only') || isDenied(message) || isAbout(text, 'meant', language);
  const left = isUnwanted ? base : plan;
  const reason = notCorrected(order, why, left, words);
  return remembered(message, answered(message, left, [reason]), true, left);
}

/** Says why nothing has come of a message. */
export function refuse(message: Understood, done: Refusal): Spoken {
  const { found, text, words, isInstead } = message;
  if ('ask' in found) return askBack(message, found.ask, !isDone(done.refused, words));
  const reply = answerOf(message, done.refused);
  if (reply !== null) return replyOnly(message, reply);
  const why = whyNothing(done, found, text, words);
  if (done.plan) return stayAs(done.plan, message, why);
  const answer = isInstead
    ? leaveUncorrected(message, done, why)
    : remembered(message, refusal(why));
  const waiting = waitingFor(done.order, done.refused, message);
  return waiting && answer.said ? { ...answer, said: { ...answer.said, waiting } } : answer;
}
