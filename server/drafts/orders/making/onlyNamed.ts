import type { Step } from '../net/listen';
import type { Token } from '../token';

/** Words that say nothing of when, or of what something shall stand beside. */
const plain =
  /^(?:we|want|to|see|add|put|they|it|tell|praise|can|for|week|the|place|because|so|askFirst|also|is|[-,.]|\?\?)$/;

/** "Frida's house" */
const isHouse = (message: Token[], at: number) => message[at - 1]?.said === "'s";

/** "Put in the Ferris wheel, my daughter has been talking about it for weeks": it is named, and nothing else is said of it. */
export function onlyNamed(steps: Step[], message: Token[]): Step[] {
  const [deed, what] = steps;
  if (deed !== 'put' || typeof what !== 'number' || message[what]?.is !== 'place') return steps;
  const end = message.findIndex(({ is }, at) => at > what && /^[,.]$/.test(is));
  const isPlain = ({ is }: Token, at: number) =>
    is === 'place'
      ? at === what
      : plain.test(is) || (is === '?' && ((end >= 0 && at > end) || isHouse(message, at)));
  return message.every(isPlain) ? ['put', what] : steps;
}
