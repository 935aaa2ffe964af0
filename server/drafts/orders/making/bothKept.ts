import type { Step } from '../net/listen';
import { isSight, type Token } from '../token';

/** "El miércoles solo museo Picasso y playa": where one of two is all that stays, so is the other. */
export function bothKept(steps: Step[], message: Token[]): Step[] {
  const [deed, all, but, one] = steps;
  if (deed !== 'drop' || all !== 'all' || but !== 'but' || typeof one !== 'number') return steps;
  const next = message.findIndex(({ is }, at) => at > one && is !== '-');
  const other = message.findIndex(({ is }, at) => at > next && is !== '-');
  const isBoth = message[next]?.is === 'and' && !!message[other] && isSight(message[other]);
  if (!isBoth || steps.includes(other)) return steps;
  const own: Step[] = message[other]!.is === 'kind' ? ['own', other] : [other];
  return [...steps.slice(0, 4), ...own, ...steps.slice(4)];
}
