import type { Answer, Step } from './net/listen';
import type { Read } from './order';
import { isMark, isWhat, says, type Token } from './token';

/** How a piece of a message is heard behind another one. */
export type Hear = (message: Token[]) => Answer[];

/** So likely, a sentence by itself is a wish, and no story. */
const SURE = 0.6;

const telling = ['tell', 'they', 'praise', 'thanks', 'because', 'only', 'undo', '??'];

function sentencesOf(own: Token[]): Token[][] {
  const sentences: Token[][] = [[]];
  for (const token of own) {
    sentences.at(-1)!.push(token);
    if (token.is === '.' || token.is === '??') sentences.push([]);
  }
  return sentences.filter((one) => one.some(({ is }) => !/^(?:\.|\?\?|,|-)$/.test(is)));
}

/** The same steps of a whole message; null where they name something that it doesn't have. */
function stepsIn(message: Token[], heard: Token[], steps: Step[]): Step[] | null {
  const own = steps.map((step) =>
    typeof step === 'number' ? message.indexOf(heard[step]!) : step,
  );
  return own.includes(-1) ? null : own;
}

const bar: Token = { is: '|', said: '' };

/** "No, half past three. The museum back in", "and on Thursday. But then no Montserrat": what goes on from before. */
const isGoingOn = ([first]: Token[], steps: Step[]): boolean =>
  steps[0] === 'anew' || /^(?:and|also)$/.test(first?.is ?? '');

/** What a sentence asks for that an answer has left out; null where that is no clear wish. */
function wishIn(sentence: Token[], around: Token[] | null, hear: Hear): Answer | null {
  const isMeant = around ? around.length > 0 && sentence.some(isMark) : sentence.some(isWhat);
  if (!isMeant || says(sentence, ...telling)) return null;
  const [next] = hear(around ? [...around, bar, ...sentence] : sentence);
  if (!next || next.likelihood < SURE) return null;
  const isSound = around ? isGoingOn(sentence, next.steps) : next.steps[0] !== 'anew';
  const deed = next.steps.find((step) => step !== 'anew');
  return isSound && /^(?:put|eat|begins|ends)/.test(`${deed}`) ? next : null;
}

/**
 * "Take Montserrat out. We'd like a beach that day": a sentence of which an answer has nothing is heard once more by itself,
 * and the first one behind what the message goes on from.
 */
export function withLeftOut<One extends Answer>(
  answer: One,
  message: Token[],
  own: Token[],
  hear: Hear,
): One {
  const sentences = sentencesOf(own);
  const isDone = answer.steps.length > 0 && !/undo|ask/.test(answer.steps.join());
  if (sentences.length < 2 || !isDone) return answer;
  const around = message.slice(0, Math.max(0, message.length - own.length - 1));
  const heardOf = answer.steps.map((step) => (typeof step === 'number' ? message[step] : null));
  // "A pint after that. Any pub will do" names one thing.
  const isSame = (token: Token) =>
    isWhat(token) && heardOf.some((one) => one?.is === token.is && one.value === token.value);
  const isHeard = (sentence: Token[]) =>
    sentence.some((token) => heardOf.includes(token) || isSame(token));
  return sentences.reduce((all, sentence, at) => {
    if (isHeard(sentence)) return all;
    const isFirst = !sentences.slice(0, at).some(isHeard);
    const next = wishIn(sentence, isFirst ? around : null, hear);
    const heard = isFirst ? [...around, bar, ...sentence] : sentence;
    const steps = next && stepsIn(message, heard, next.steps);
    if (!steps) return all;
    const rest = all.steps.filter((step) => step !== 'anew');
    return { ...all, steps: isFirst ? [...steps, ...rest] : [...all.steps, ...steps] };
  }, answer);
}

const light = ['-', ',', '.', '??', 'and', 'but', 'the', 'want', 'also', 'ask', 'then', 'so'];

/** "And the beach?", when that was asked for and nothing has come of it: the steps that put it there. */
export function askedAgain(own: Token[], before: Read | undefined): Step[] | null {
  const [token, ...more] = own.filter(({ is }) => !light.includes(is));
  if (!token || more.length || !/^(?:place|kinds?)$/.test(token.is)) return null;
  const isSame = ({ is, value }: Token) =>
    /^(?:place|kinds?)$/.test(is) && JSON.stringify(value) === JSON.stringify(token.value);
  const isOpen = !!before?.said.flat().some(isSame) && !before.goesOn?.some(isSame);
  return isOpen ? ['put', own.indexOf(token), 'on', 'there'] : null;
}
