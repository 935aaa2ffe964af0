import type { Answer, Step } from '../net/listen';
import { ownOf, says, type Token } from '../token';

/** From then on, an answer is sure enough, and so is that nothing is wanted. */
const [SURE, CERTAIN] = [0.6, 0.95];
const others = ['ask', 'no', 'not', 'drop', 'undo', 'keep', 'move', 'instead', 'swap', 'booked'];

/** "A bike tour to the windmills, if that exists", "could you put in a cheese tasting?": who names a class or a tour wants it. */
export function doingMeant(answers: Answer[], message: Token[]): Answer[] {
  const own = ownOf(message);
  const [first] = own.filter(({ is }) => is !== '-');
  const isWished = !!first?.isDone || says(own, 'want', 'can', 'add', 'put');
  const doing = own.find(({ isDone }) => isDone);
  if (!doing || !isWished || says(own, ...others)) return answers;
  const { steps: heard = [], likelihood = 0 } = answers[0] ?? {};
  if (likelihood > (heard.length ? SURE : CERTAIN)) return answers;
  const part = own.find(({ is }) => is === 'part')?.value as Step | undefined;
  const day = own.find(({ is }) => is === 'days');
  const steps: Step[] = [
    'put',
    message.indexOf(doing),
    ...(part ? [part] : []),
    ...(day ? ['on', message.indexOf(day)] : []),
  ];
  return [{ steps, likelihood: 1 }, ...answers];
}
