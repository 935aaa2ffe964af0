import { settle } from '../tools/leaving';
import { settleAll } from '../tools/settleAll';

import type { Leaving } from './offlineDataOwner';
import { attempt, inTime, type LeavingStep } from './sessionSteps';

/** Takes leave of an account whose things go from the phone. */
export function createFarewell() {
  const steps = new Set<LeavingStep & { of: Leaving }>();
  let leaving: readonly Leaving[] = [];
  const due = () => [...steps].filter(({ of }) => leaving.includes(of));

  return {
    add(of: Leaving, step: LeavingStep): () => void {
      const entry = { of, ...step };
      steps.add(entry);
      return () => void steps.delete(entry);
    },

    /** While the former user is still shown. */
    clear(left: readonly Leaving[]): Promise<void> {
      leaving = left;
      return settleAll(due().map((step) => inTime('clearing up', () => step.clear?.())));
    },

    /** Call in the same breath as the next user is shown: nobody stores or sees anything in between. */
    forget(): void {
      for (const step of due()) void attempt('forgetting', () => step.forget?.());
      leaving = [];
      settle();
    },
  };
}
