import type { Answer } from './net/listen';
import { says, type Token } from './token';

/** So many letters tell that "the bikes" are those of a bike tour. */
const ROOT = 4;

/** "A bike tour on Friday", and then "put the bikes in the afternoon" */
export function isDoneAgain({ is, said }: Token, message: Token[]): boolean {
  const since = message.findLastIndex((one) => one.is === '|');
  const root = said.slice(0, ROOT);
  const isRoot = is === '?' && root.length === ROOT;
  return (
    isRoot && message.some((one, at) => at < since && !!one.isDone && one.said.startsWith(root))
  );
}

/** That is at another time, and not once more. */
export const doneElsewhen = (answers: Answer[], message: Token[], own: Token[]): Answer[] =>
  says(own, 'also', 'more', 'other') || !own.some((token) => isDoneAgain(token, message))
    ? answers
    : answers.map((answer) =>
        answer.steps[0] === 'put' ? { ...answer, steps: ['anew', ...answer.steps] } : answer,
      );
