import { agreedNotBack, firstOfNone, keptAsIs } from './agreed';
import { doneElsewhen } from './doneAgain';
import type { Answer, Step } from './net/listen';
import { deedsOf } from './staysAfterAll';
import { staysThere } from './staysThere';
import { moreNotAnew, notThatOne, onlyThere, stillNotThen, stillOne, stillSo } from './stillSo';
import { ends, isWhat, says, type Token } from './token';
import { notTakenBack } from './takenBack';
import {
  backThere,
  bothThen,
  namedNotNear,
  notAtHour,
  notThatDay,
  onlyThat,
  onDayOfOld,
  onThatDay,
  restFree,
  hourSaid,
  insteadOfNone,
  insteadOfThat,
  inTownSaid,
  notOfMeals,
  strangeSeen,
  thatTable,
} from './thatMeant';
import { otherOut, turnedRound } from './turnedRound';

/** What steps say, wherever that stands. */
const toldIn = (steps: Step[], message: Token[]): string =>
  steps
    .filter((step) => step !== 'anew')
    .map((step) => (typeof step === 'number' ? JSON.stringify(message[step]?.value) : step))
    .join();

/** So likely, "undo" is more than a slip. */
const SOME = 0.1;

/** "No lunch on Friday", and then "actually, we do need lunch on Friday": nobody corrects something to what it was. */
function notTheSame(answers: Answer[], message: Token[], around: Token[]): Answer[] {
  const [best] = answers;
  const undo = answers.find(({ steps }) => steps.join() === 'undo');
  const last = around.map(({ is }, at): Step => (is.startsWith('=') ? is.slice(1) : at));
  const isSame = best?.steps[0] === 'anew' && toldIn(best.steps, message) === toldIn(last, message);
  if (!isSame) return answers;
  // "Take out the beach", and then "yes, the beach"
  const own = message.slice(around.length + 1);
  const isOnly = ({ is }: Token) =>
    is === '-' || is === 'place' || is === 'kind' || ends.includes(is);
  if (own.every(isOnly)) return [{ steps: [], likelihood: 1 }];
  // "Thursday afternoon free", and then "no wait, we want the gardens on Thursday"
  const isLeft = (token: Token, at: number) =>
    at > around.length && token.is === 'place' && !best.steps.includes(at);
  const [kept, ...more] = [...message.keys()].filter((at) => isLeft(message[at]!, at));
  if (kept !== undefined && !more.length)
    return [{ ...best, steps: [...best.steps, 'keep', kept] }];
  if (undo && undo.likelihood >= SOME)
    return [{ ...undo, likelihood: undo.likelihood + best.likelihood }];
  // "Perfect, put it in then, on Tuesday" says it once more.
  const isAgreed = says(message.slice(around.length), 'praise', 'thanks', 'can');
  if (isAgreed) return [{ ...best, steps: [] }];
  // "An Indian dinner", and then "somewhere cheaper"
  const other = answers.find(
    ({ steps, likelihood }) =>
      steps.length > 0 && likelihood >= SOME && toldIn(steps, message) !== toldIn(last, message),
  );
  return other ? [{ ...other, likelihood: other.likelihood + best.likelihood }] : answers;
}

/** "No, leave the square", and then "but go there in the evening": that isn't about what is still to go. */
function aboutKept(answers: Answer[], around: Token[]): Answer[] {
  const [keep, gone] = ['=keep', '=drop'].map((deed) => around.findIndex(({ is }) => is === deed));
  if (keep! <= gone! || gone! < 0) return answers;
  const isOut = (step: Step) => typeof step === 'number' && step > gone! && step < keep!;
  return answers.map((answer) =>
    answer.steps[0] === 'put' || answer.steps[0] === 'stay'
      ? { ...answer, steps: answer.steps.map((step) => (isOut(step) ? keep! + 1 : step)) }
      : answer,
  );
}

/** "Put everything else back": nobody who says so wants it to go. */
function backNotOut(answers: Answer[], own: Token[]): Answer[] {
  if (!says(own, 'undo') || says(own, 'drop', 'no', 'only')) return answers;
  const isOut = ([deed, what]: Step[]) => deed === 'drop' && what === 'all';
  return answers.map((answer) => {
    const deeds = deedsOf(answer.steps);
    if (!deeds.some(isOut)) return answer;
    return {
      ...answer,
      steps: deeds.flatMap((steps): Step[] => (isOut(steps) ? ['undo'] : steps)),
    };
  });
}

const placing = 'put add see move instead rather want swap turn other'.split(' ');

/** "Take the cemetery out! And the opera, too": nobody who says so wants the one in place of the other. */
function outNotIn(answers: Answer[], own: Token[]): Answer[] {
  if (!says(own, 'drop') || says(own, ...placing)) return answers;
  const isIn = (steps: Step[]) => steps[0] === 'put' && steps.includes('instead');
  return answers.map((answer) => {
    const deeds = deedsOf(answer.steps);
    if (!deeds.some(isIn)) return answer;
    const out = (steps: Step[]): Step[] => [
      'drop',
      ...steps.filter((one) => typeof one === 'number'),
    ];
    return { ...answer, steps: deeds.flatMap((steps) => (isIn(steps) ? out(steps) : steps)) };
  });
}

/** "A museum on Sunday", and then "and the Albertina": nobody who says so wants that to go. */
function namedNotOut(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const isNamed = own.every(
    ({ is }) => is === 'place' || is === '-' || is === 'also' || ends.includes(is),
  );
  if (!isNamed || !says(around, '=put') || says(around, '=drop', '=instead')) return answers;
  const [best, ...others] = answers.filter(({ steps }) => !steps.includes('drop'));
  const lost = answers.reduce(
    (sum, one) => sum + (one.steps.includes('drop') ? one.likelihood : 0),
    0,
  );
  return best ? [{ ...best, likelihood: best.likelihood + lost }, ...others] : answers;
}

const light = ['-', 'it', 'keep', 'see', 'one', 'stop'];

/** "Saturday is too full", and then "leave out the last one": of whatever that day has. */
function lastOneOut(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const content = own.filter(({ is }) => !light.includes(is) && !ends.includes(is));
  const edge = content.find(({ is }) => is === 'edge')?.value as string | undefined;
  const on = around.findLastIndex(({ is }) => is === 'days');
  const isOfDay = edge && content.length === 2 && says(content, 'drop') && on >= 0;
  if (!isOfDay || around.some(isWhat)) return answers;
  return [{ likelihood: 1, steps: ['drop', 'stop', edge, 'on', on] }];
}

/** "We were given tickets for Wednesday", and then "dinner after that": what was only told is no place by now. */
export function notOnlyTold(answers: Answer[], around: Token[]): Answer[] {
  const isTold = (step: Step) => {
    const token = typeof step === 'number' ? around[step] : undefined;
    return token?.is === '?' && !token.isDone && !token.told?.length;
  };
  const others = answers.filter(({ steps }) => !steps.some(isTold));
  const [best] = answers;
  return best?.steps.some(isTold) && others[0]
    ? [{ ...others[0], likelihood: others[0].likelihood + best.likelihood }, ...others.slice(1)]
    : answers;
}

/** "Trastevere instead of the park", and then "dinner there, too": nobody goes to the park any more. */
function whereTheyAre(answers: Answer[], around: Token[]): Answer[] {
  const [old, now] = ['=instead', '=put'].map((code) => around.findIndex(({ is }) => is === code));
  if (old! < 0 || now! < 0) return answers;
  const isGone = (step: Step | undefined) => step === old! + 1;
  const there = (step: Step, at: number, steps: Step[]): Step =>
    steps[at - 1] === 'near' && isGone(step) ? now! + 1 : step;
  return answers.map((answer) => ({ ...answer, steps: answer.steps.map(there) }));
}

/** "One of the two on Monday", and then "the Orangerie": that is the one, and nobody throws it out. */
function thatOne(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const [place, ...more] = own.filter(({ is }) => is !== '-' && !ends.includes(is));
  const [deed, what, ...others] = around.map(({ is }, at): Step =>
    is.startsWith('=') ? is.slice(1) : at,
  );
  const isMeant = place?.is === 'place' && !more.length && deed === 'put';
  const old = typeof what === 'number' ? around[what] : undefined;
  if (!isMeant || old?.is !== 'place' || deedsOf(others).length) return answers;
  const isSame = JSON.stringify(old.value) === JSON.stringify(place.value);
  const named = around.length + 1 + own.indexOf(place);
  const steps: Step[] = isSame ? [] : ['anew', 'put', named, ...others];
  return answers.map((answer) => (answer.steps.includes('drop') ? { ...answer, steps } : answer));
}

/** "The Reina Sofía in the afternoon", and then "too much art, leave that out again": that one, and not all the art. */
function thatOneOut(answers: Answer[], message: Token[], around: Token[]): Answer[] {
  const since = around.length + 1;
  const words = message.slice(since).filter(({ is }) => !/^(?:-|keep)$/.test(is));
  const isOut = words.some(
    ({ is }, at) =>
      is === 'it' && [words[at - 1]?.is, words[at + 1]?.is].some((beside) => beside === 'drop'),
  );
  const [place, ...more] = [...around.keys()].filter((at) => around[at]!.is === 'place');
  if (!isOut || place === undefined || more.length) return answers;
  // "That's too much for Sunday, leave it out"
  if (says(words, 'busy') && `${answers[0]?.steps[0]}`.startsWith('ease'))
    return [{ steps: ['drop', place], likelihood: 1 }];
  const isMany = (step: Step) =>
    typeof step === 'number' && step >= since && message[step]!.is === 'kinds';
  return answers.map((answer) =>
    answer.steps.find((step) => step !== 'anew') === 'drop'
      ? { ...answer, steps: answer.steps.map((step) => (isMany(step) ? place : step)) }
      : answer,
  );
}

/** What the answers to a message can mean that goes on from another. */
export function goingOn(
  answers: Answer[],
  message: Token[],
  around: Token[],
  own: Token[],
  isProposed?: boolean,
) {
  if (!around.length) return staysThere(answers, around, own);
  const other = insteadOfThat(onThatDay(onDayOfOld(answers, around), around, own), around, own);
  const named = namedNotNear(other, around, own);
  const then = restFree(notThatDay(notAtHour(named, around, own), around, own), around, own);
  const seen = strangeSeen(bothThen(then, around, own), around, own);
  const back = onlyThat(notTakenBack(seen, around, own, isProposed), around);
  const added = insteadOfNone(back, around, own);
  const single = thatOneOut(whereTheyAre(added, around), message, around);
  const one = thatOne(single, around, own);
  const changed = aboutKept(isProposed ? one : notTheSame(one, message, around), around);
  const listed = namedNotOut(outNotIn(backNotOut(changed, own), own), around, own);
  const agreed = lastOneOut(agreedNotBack(listed, own), around, own);
  const wanted = keptAsIs(firstOfNone(agreed, around, own), around, own);
  const meant = moreNotAnew(stillNotThen(onlyThere(wanted, message), message), around, own);
  const done = doneElsewhen(meant, message, own);
  const timed = inTownSaid(hourSaid(done, around, own), around, own);
  const still = stillSo(stillOne(timed, around, own), around, own);
  const turned = otherOut(turnedRound(still, around, own), around, own);
  const that = backThere(thatTable(notOfMeals(turned, around, own), around, own), around, own);
  return staysThere(notThatOne(that, around, own), around, own);
}
