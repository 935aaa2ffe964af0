import { series } from '@/core/tools/series';
import { clock } from '@/platform/clock/clock';
import { isNoisyTurn } from '../../lines/isNoisyTurn';
import { verifyText } from '../../lines/verifyText';
import { groupState } from './groupState';
import type { Send } from './member.types';
import { newOutgoingId } from './newOutgoingId';
import type { OpenGroup } from './openGroup';

/** Others wait for it: what takes longer goes as it was heard. */
const LONGEST_CHECK = 5000;

/** What was heard is freed from the recogniser's mistakes, and then sent. */
export function createSpokenLines(group: OpenGroup, send: Send) {
  const inOrder = series();

  /** Begins at once to count the time, also while earlier lines are checked. */
  function checkInTime(text: string, language: string): () => Promise<string> {
    const noisy = isNoisyTurn(language);
    const patience = new AbortController();
    const { signal } = patience;
    const asHeard = clock.wait(LONGEST_CHECK).then(() => {
      patience.abort();
      return text;
    });
    const check = () => verifyText(text, language, 'speech', { noisy, signal });
    return () => Promise.race([asHeard, check()]);
  }

  return {
    hear(text: string, language: string): void {
      if (!group.isOpen()) return;
      const id = newOutgoingId();
      const { outgoing } = groupState.state;
      group.show({ outgoing: [...outgoing, { id, text: text.trim(), state: 'verifying' }] });
      const check = checkInTime(text, language);
      void inOrder(async () => {
        const checked = await check();
        if (group.isOpen()) send(checked, language, id);
      });
    },
    /** Ends when everything heard so far is sent. */
    allSent: (): Promise<void> => inOrder(async () => undefined),
  };
}

export type SpokenLines = ReturnType<typeof createSpokenLines>;
