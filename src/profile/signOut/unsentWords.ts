import type { Unsent } from '@/core/session/sessionSteps';
import { joinList } from '@/saving/nameLists';

import { signOutTexts } from './signOutTexts';

const KINDS = ['stop', 'pin', 'photo', 'expense', 'change'] as const satisfies readonly Unsent[];

/** "2 stops, 1 pin and 3 photos". */
export function unsentWords(unsent: readonly Unsent[]): string {
  const counted = KINDS.map((kind) => ({
    kind,
    count: unsent.filter((one) => one === kind).length,
  }));
  return joinList(
    counted
      .filter(({ count }) => count > 0)
      .map(({ kind, count }) => signOutTexts.t(`unsent.${kind}`, { count })),
  );
}
