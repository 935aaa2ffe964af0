import type { AskedHours } from '../../planner/days/entry.types';
import { plainText } from '../../planner/words/plainText';
import { tripWords, type TripWords } from '../../planner/words/tripWords';
import { isSame, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { isDone } from '../doing/isDone';
import { openPlan } from '../hours/behind';
import { emptiedBy } from '../orders/apply/emptied';
import { foundOn } from '../orders/apply/found';
import { languageOf } from '../orders/languageOf';
import type { Ask, Order, Read } from '../orders/order';
import { planSeen } from '../orders/planSeen';
import { isOnlyAbout } from '../orders/questionTopics';
import { read } from '../orders/read';
import { says, type Token } from '../orders/token';
import type { Language } from '../orders/wordsOf';
import { isOver, visitsOf, type Plan, type Work } from '../plan';
import { answerRemark, isGoneOnFrom, isOnlyAsked, knownOf } from './remarks';
import { answered, refusal, type Answered } from './answered';
import { askedFirst } from './askedFirst';
import { carryOutFor } from './eatingSaid';
import { keptAfterAll } from './keptAfterAll';
import { leavingInTime } from './leavingSaid';
import { notCorrected } from './notCorrected';
import { isMoreAsked, isVague, nameIn, question } from './questions';
import { takesNothingBack } from './takesNothingBack';
import { onDayOfTable, tablesUnwanted } from './tablesUnwanted';
import { toldOnce, withoutDinner } from './toldOnce';
import { leftSo, whyNothing, whyUndone } from './undonePart';
import { wishesIn, type Wish } from './wishesIn';

/** What the last message came to. It stands with the draft until that is changed by other means. */
export interface Said {
  read: Read;
  language?: Language;
  /** The last change of the draft is its own, or one that it was to correct: others can take its place. */
  isDone: boolean;
  /** A name that nobody knew, as it was written: "no, on Wednesday" is about it as well. */
  name?: string;
  /** It would take away much that it doesn't name: with a "yes", that is done all the same. */
  open?: Pick<Asked, 'message' | 'last'>;
  /** What has been asked for of the hours of each day, by its id, also where they were so already. */
  asked?: Record<string, AskedHours>;
}

export interface Spoken extends Answered {
  said?: Said;
  /** It takes the place of the change before, and is undone together with it. */
  isInstead?: boolean;
}

interface Asked extends Pick<Work, 'plan' | 'telling' | 'words' | 'today' | 'newRow'> {
  message: string;
  /** The trip's own days. The request builds on those of the draft. */
  trip: StoredDay[];
  /** The plan before its last change, if there was one. */
  before?: Plan;
  /** What the last message came to, where nothing else has changed the draft since. */
  last?: Said;
  /** They know what it takes away. */
  isSure?: boolean;
}

/** Whoever adds "Da Enzo al 29" need not speak Spanish. */
const withoutNames = (text: string, { days }: Plan) =>
  days
    .flatMap(visitsOf)
    .reduce((rest, { name }) => rest.replace(plainText(name ?? ''), ' '), plainText(text));

/** "No", "no, leave it" */
const isOnlyNo = (tokens: Token[]) =>
  says(tokens, 'no') && tokens.every(({ is }) => /^(?:no|not|keep|it|thanks|praise)$/.test(is));

/** What a message says, and on which plan that builds: "No, Thursday" on the one before the last change. */
function readAfter(wishes: Wish[], language: Language, { plan, before, last, today }: Asked) {
  const readOn = ({ days }: Plan): Read => {
    const seen = planSeen(days, today);
    const all = wishes.map(({ text, at }, index) =>
      read(text, { ...seen, openDay: at }, language, index ? undefined : last?.read),
    );
    const open = all.find((one) => 'ask' in one);
    const orders = all.flatMap((one) => ('orders' in one ? one.orders : []));
    return all.length === 1 ? all[0]! : (open ?? { said: all.flatMap(({ said }) => said), orders });
  };
  if (last?.isDone && before) {
    const found = readOn(before);
    if (found.isInstead) return { found, base: before };
  }
  const found = readOn(plan);
  if (last?.isDone && before && 'orders' in found) {
    const orders = keptAfterAll(found.orders, last.read, before, plan);
    if (orders) return { found: { ...found, orders }, base: before };
  }
  // "Put it back, and drop the castle instead"
  const others = 'orders' in found ? found.orders.filter((order) => order.do !== 'undo') : [];
  const isBack = before && 'orders' in found && others.length < found.orders.length;
  return isBack && others.length
    ? { found: { ...found, orders: others }, base: before }
    : { found, base: plan };
}

/** What has begun can still be had at another time, or be left sooner or later. */
const isPutOff = (orders: Order[], plan: Plan) => (entry: DayEntry) =>
  orders.some(
    (order) =>
      (order.do === 'put' || order.do === 'drop' || order.do === 'stay') &&
      [...order.what, ...('instead' in order ? (order.instead ?? []) : [])].some(
        (what) =>
          what !== 'all' && foundOn(plan, what, null).some((one) => isSame(one.entry, entry)),
      ),
  );

/** With an example that would work. */
function notUnderstood({ days }: Plan, words: TripWords): string {
  const place = days.flatMap(visitsOf)[0]?.name;
  const example = place ? words.say('request_example', { place }) : words.say('which_days', {});
  return `${words.say('not_understood', {})} ${example}`;
}

const askedIn = ({ days }: Plan): Said['asked'] =>
  Object.fromEntries(
    days.flatMap(({ id, content }) => (content.asked ? [[id, content.asked]] : [])),
  );

/** The plan with what the traveller has said before of the hours of its days. */
const withAsked = (plan: Plan, last?: Said): Plan => ({
  ...plan,
  days: plan.days.map((day) => {
    const asked = last?.asked?.[day.id];
    return asked ? { ...day, content: { ...day.content, asked } } : day;
  }),
});

/** Does all that a message asks for, and tells of what can't be done. */
export function answerRequest(given: Asked): Spoken {
  const asked = { ...given, plan: withAsked(given.plan, given.last) };
  const { message, trip, plan, before, last, words: own, ...more } = asked;
  const wishes = wishesIn(message);
  const text = wishes.map((one) => one.text).join('\n');
  const language = languageOf(withoutNames(text, plan), last?.language ?? own.language);
  if (last?.open && isOnlyAbout(text, 'yes', language))
    return answerRequest({ ...given, ...last.open, isSure: true });
  // Whoever writes French reads French, whatever the app speaks.
  const words = tripWords(language);
  const { found, base } = readAfter(wishes, language, asked);
  if (last?.open && isOnlyNo(found.said.flat()))
    return { ...refusal(words.say('nothing_asked', {})), said: last.open.last };
  const isInstead = base !== plan;
  const unknown = 'ask' in found && found.ask.about === 'word' ? found.ask.said : null;
  const earlier = plainText(last?.name ?? '').includes(unknown ?? '') ? last?.name : undefined;
  const name = unknown ? (nameIn(text, unknown, found.said.flat()) ?? earlier) : undefined;
  const said = (answer: Answered, isDone = isInstead, now = plan): Spoken => ({
    ...answer,
    said: { read: found, language, isDone, asked: askedIn(now), ...(name && { name }) },
    ...('changes' in answer.result && { isInstead }),
  });
  const [{ at: openDay } = {}] = wishes;
  const known = { plan, words, today: asked.today, openDay };
  // "Thanks" and "is it open then?" leave what was said before as it is.
  const told = (reply: string): Spoken =>
    !last?.open && isGoneOnFrom(text, language, known)
      ? said(refusal(reply), false)
      : { ...refusal(reply), said: last };
  const isOpen =
    'ask' in found && /^(?:word|what)$/.test(found.ask.about) && !isVague(found.said.flat());
  if ('orders' in found ? !found.orders.length : isOpen && isOnlyAsked(text)) {
    return told(answerRemark(text, language, known, last?.read));
  }
  const why =
    'ask' in found ? [question(found.ask, found, { message: text, name, plan, words })] : [];
  const ask = ({ ask: open }: { ask: Ask }, isMore = !isInstead) => {
    const isEmpty = open.about === 'what' && !found.said.flat().length;
    const rest = isMore && isMoreAsked(open, found.said) ? [words.say('rest_waits', {})] : [];
    const then = 'isMore' in found && found.isMore ? [words.say('rest_then', {})] : [];
    const reply = [...why, ...rest, ...then].join('\n');
    return said(refusal(isEmpty ? notUnderstood(plan, words) : reply));
  };
  const rest = 'ask' in found && wishes.length === 1 && !isInstead ? found.rest : undefined;
  if ('ask' in found && !rest) return ask(found);
  const wished = 'orders' in found ? found.orders : rest!;
  const orders = onDayOfTable(
    leavingInTime(text, language, found.said.flat(), wished),
    found,
    base,
    last?.read,
  );
  const { telling } = more;
  if (plan.days.every((day) => isOver(day, telling)))
    return said(refusal(words.say('trip_over', {})));
  if (orders.some((order) => order.do === 'undo')) {
    if (takesNothingBack(found, plan, before, last))
      return said(refusal(words.say('nothing_asked', {})));
    return said(
      before
        ? answered(trip, plan, before, [], words, telling.words)
        : refusal(words.say('nothing_undone', {})),
      isInstead,
      before,
    );
  }
  const open = openPlan(base, telling, isPutOff(orders, base));
  const gone = tablesUnwanted(orders, found.said, base, isInstead ? plan : before);
  const tried = carryOutFor(text, orders, {
    ...more,
    words,
    at: null,
    emptied: last?.isDone && before && !isInstead ? emptiedBy(last.read, before, plan) : null,
    telling: open.telling,
    plan: gone.length ? { ...open.plan, gone } : open.plan,
  });
  // Half of a correction is no better than what it corrects.
  const [half] = (isInstead && 'told' in tried && tried.undone) || [];
  const done = half ? { ...half, plan: undefined } : tried;
  if ('refused' in done) {
    if ('ask' in found) return ask(found, !isDone(done.refused, words));
    // "Is the Pantheon indoors?" wants nothing to be changed.
    const isSame = isDone(done.refused, words);
    const isAsked = isOnlyAsked(text) && (isSame || done.refused === words.say('which_day', {}));
    const reply = isAsked ? knownOf(text, language, known) : null;
    if (reply || (isAsked && isSame)) return told(reply ?? words.say('question_open', {}));
    const why = whyNothing(done, found, text, words);
    if (!done.plan && !isInstead) return said(refusal(why));
    if (!done.plan) {
      // "No, only on Monday", when it is closed then: it isn't wanted on any other day.
      const left = says(found.said.flat(), 'only') ? base : plan;
      const reason = notCorrected(done.order, why, left, words);
      return said(answered(trip, plan, left, [reason], words, telling.words), true, left);
    }
    const same = open.whole(done.plan);
    const [first = '', ...rest] = toldOnce(why.split('\n'), words);
    // "No, only Wednesday", which is so already: what was done instead of that is taken back.
    const back = isInstead ? answered(trip, plan, same, rest, words, telling.words) : null;
    const isBack = !!back && 'changes' in back.result;
    return said(isBack ? back : refusal([first, ...rest].join(' ')), isInstead, same);
  }
  const now = open.whole(done.plan);
  const first = given.isSure ? null : askedFirst(found, orders, plan, now, words);
  if (first) {
    const answer = said(refusal(first));
    const waits = { message, last: last && { ...last, open: undefined } };
    return { ...answer, said: { ...answer.said!, open: waits } };
  }
  const news = withoutDinner(done.told, found, orders, words);
  const changed = answered(trip, plan, now, news, words, telling.words);
  const left = 'changes' in changed.result ? leftSo(found, orders, plan, now) : [];
  const stays = left.length ? [words.say('left_so', { places: words.list(left) })] : [];
  const undone = (done.undone ?? []).map((one) => whyUndone(one, found, text, words));
  const answer = { ...changed, reply: [changed.reply, ...stays, ...undone, ...why].join('\n') };
  return said(answer, isInstead || 'changes' in answer.result, now);
}
