import { clock } from '@/platform/clock/clock';
import {
  DUPLICATE_SUPPRESS_WINDOW_MS,
  SAY_RATE_LIMIT,
  SAY_RATE_WINDOW_MS,
} from '../protocol/limits';
import { groupState } from './groupState';
import { newOutgoingId } from './newOutgoingId';
import type { OpenGroup } from './openGroup';

/** How long a message that has left may take to come back from the guide's phone. */
export const OUTGOING_SEND_TIMEOUT_MS = 30_000;
const MOST_SILENCES = 2;
/** The guide's phone drops what comes faster, and the same again for a little longer. */
const PACE = Math.ceil(SAY_RATE_WINDOW_MS / (SAY_RATE_LIMIT - 1));

interface Letter {
  id: string;
  text: string;
  language: string;
  tries: number;
  /** How often nothing has come back though the connection stood. */
  silences: number;
  /** Set while the guide's phone should have it. */
  stopWaiting: (() => void) | null;
}

interface Post {
  /** Whether it has left. */
  say(text: string, language: string): boolean;
  /** Nothing comes back, though the connection seems to stand. */
  reconnect(): void;
}

/** A traveller's messages, until they come back from the guide's phone. They outlive a lost connection. */
export function createOutbox(group: OpenGroup, { say, reconnect }: Post) {
  let letters: Letter[] = [];
  /** Given up. The guide's phone may still have them. */
  let lost: Letter[] = [];
  let isOpen = false;
  let stopPause: (() => void) | null = null;

  function take(letter: Letter): void {
    letter.stopWaiting?.();
    letters = letters.filter((one) => one !== letter);
    lost = lost.filter((one) => one !== letter);
  }

  function sayNext(): void {
    const next = letters.find(({ stopWaiting }) => !stopWaiting);
    if (!next || !isOpen || stopPause || !say(next.text, next.language)) return;
    next.tries++;
    next.stopWaiting = clock.after(OUTGOING_SEND_TIMEOUT_MS / MOST_SILENCES, () =>
      ++next.silences < MOST_SILENCES ? reconnect() : fail([next]),
    );
    const isTwice = letters.find(({ stopWaiting }) => !stopWaiting)?.text === next.text;
    stopPause = clock.after(isTwice ? PACE + DUPLICATE_SUPPRESS_WINDOW_MS : PACE, () => {
      stopPause = null;
      sayNext();
    });
  }

  function fail(failed: Letter[]): void {
    if (!failed.length) return;
    failed.forEach(take);
    lost.push(...failed);
    const outgoing = groupState.state.outgoing.map((one) =>
      failed.some(({ id }) => id === one.id) ? { ...one, state: 'failed' as const } : one,
    );
    group.show({ outgoing, error: 'send_failed' });
  }

  function close(): void {
    isOpen = false;
    for (const letter of letters) {
      letter.stopWaiting?.();
      letter.stopWaiting = null;
    }
  }

  group.onEnd(() => {
    close();
    stopPause?.();
  });

  return {
    add(text: string, language: string, id = newOutgoingId()): void {
      const { outgoing } = groupState.state;
      const shown = { id, text, state: 'sending' } as const;
      const isShown = outgoing.some((one) => one.id === id);
      group.show({
        error: null,
        outgoing: isShown
          ? outgoing.map((one) => (one.id === id ? shown : one))
          : [...outgoing, shown],
      });
      letters.push({ id, text, language, tries: 0, silences: 0, stopWaiting: null });
      sayNext();
    },
    /** One has come back. Answers its id. */
    settle(text: string): string | undefined {
      const left = letters.filter(({ tries }) => tries);
      const letter = [...left, ...lost].find((one) => one.text === text) ?? left[0];
      if (letter) take(letter);
      return letter?.id;
    },
    /** The guide's phone listens, and what it has had before has come back. */
    open(): void {
      isOpen = true;
      sayNext();
    },
    /** The connection is lost: nobody knows whether the last messages have arrived. */
    close,
    /** The connection won't come back. */
    giveUp: () => fail(letters),
  };
}
