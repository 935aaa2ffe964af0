import { stillWanted } from '@/core/tools/leaving';
import { series } from '@/core/tools/series';
import { clock } from '@/platform/clock/clock';
import type { LiveTranslationSession, Speaker, TranslationTurn } from '../kept/liveSession.types';
import { translationHistoryService } from '../kept/translationHistoryService';
import { newId } from '../lines/newId';
import type { Direction } from './liveState';

type Begun = Pick<LiveTranslationSession, 'id' | 'startedAt' | 'turns'>;
type Ending = Pick<LiveTranslationSession, 'userLanguage' | 'otherLanguage' | 'endedAt'>;

/**
 * One conversation with all that is still being done for it. What is translated after it was left
 * goes into it nevertheless, and it is kept anew once that is done.
 */
export function createConversation({ id, startedAt, turns: former }: Begun, onTurns: () => void) {
  const inOrder = series();
  const isWanted = stillWanted();
  const tasks = new Set<() => void>();
  let turns = former;
  let ending: Ending | null = null;
  /** What the traveller clears from the history doesn't come back, unless the talk goes on. */
  let isKept = former.length > 0;

  function put(next: TranslationTurn[]): void {
    turns = next;
    onTurns();
  }

  async function keep(): Promise<void> {
    if (!ending || !turns.length || !isWanted()) return;
    const { saveLiveSession, updateLiveSession } = translationHistoryService;
    const save = isKept ? updateLiveSession : saveLiveSession;
    isKept = true;
    await save({ id, startedAt, turns, ...ending }).catch((error) => {
      isKept = false;
      console.warn('[LiveTranslation] Failed to persist session:', error);
    });
  }

  return {
    id,
    turns: () => turns,
    isOpen: () => !ending,
    /** What was just said or written stands there at once, and waits for its translation. */
    add(originalText: string, speaker: Speaker, direction: Direction): TranslationTurn {
      const turn: TranslationTurn = {
        id: newId(),
        originalText,
        translatedText: '',
        ...direction,
        speaker,
        timestamp: clock.now(),
        translationState: 'pending',
      };
      put([...turns, turn]);
      return turn;
    },
    change: (turn: string, change: Partial<TranslationTurn>) =>
      put(turns.map((one) => (one.id === turn ? { ...one, ...change } : one))),
    remove: (turn: string) => put(turns.filter((one) => one.id !== turn)),

    /** Steps run one after another. An aborted one is skipped, or ends with its requests. */
    async work(
      step: (signal: AbortSignal) => Promise<void>,
      task = new AbortController(),
    ): Promise<void> {
      const abort = () => task.abort();
      tasks.add(abort);
      try {
        await inOrder(async () => void (task.signal.aborted || (await step(task.signal))));
      } catch (error) {
        if (!task.signal.aborted)
          console.warn('[LiveTranslation] segment translation failed:', error);
      }
      tasks.delete(abort);
      if (!tasks.size) void keep();
    },

    /** Drops all turns, and what is being done for them. */
    clear(): void {
      tasks.forEach((abort) => abort());
      put([]);
    },
    /** Somebody speaks or writes again. */
    goOn(): void {
      ending = null;
      isKept = false;
    },
    leave(how: Ending): void {
      ending = how;
      void keep();
    },
  };
}

export type Conversation = ReturnType<typeof createConversation>;
