import type { TurnRestriction } from './street.types';

/** Whether a car that arrives from a node may go on to another. It turns back only at a dead end. */
export function turnAllowed(
  rules: TurnRestriction[] | undefined,
  isDeadEnd: boolean,
  from: number,
  to: number,
): boolean {
  if (to === from && !isDeadEnd) return false;
  return !rules || rules.every((rule) => rule.from !== from || (rule.to === to) === rule.only);
}
