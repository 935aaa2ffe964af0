import { clocksSaid } from '../words/hourAsked';
import { hourParts } from '../words/hourParts';
import { moveHour } from './moveHour';
import type { Change, Outcome } from '../plan';

/** "Lunch at 1 and dinner at 8": each at its own hour, or none of them. */
export const severalHours: Change = (task) => {
  const parts = hourParts(task.plain).filter((part) => clocksSaid(part).length > 0);
  if (parts.length < 2 || parts.some((part) => clocksSaid(part).length > 1)) return null;
  const inTurn = (turns: string[]): Outcome | null => {
    let changed: Outcome = { plan: task.plan, told: [] };
    for (const plain of turns) {
      const next = moveHour({ ...task, text: plain, plain, plan: changed.plan });
      if (!next || 'refused' in next) return next;
      changed = { plan: next.plan, told: [...changed.told!, ...(next.told ?? [])] };
    }
    return changed;
  };
  const first = inTurn(parts);
  // One may have to make room for the other.
  return first && 'refused' in first ? inTurn(parts.toReversed()) : first;
};
