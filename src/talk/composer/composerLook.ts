import type { AudioCommandState } from '../turn/audioCommand.types';

export interface ComposerFacts {
  /** What is written. */
  value: string;
  state: AudioCommandState;
  /** To use the microphone. */
  hasPermission: boolean;
  /** A request is under way. */
  isActive: boolean;
  isSpeakingAnswer?: boolean;
}

/** What the composer shows, and what its main button means. */
export function composerLook(facts: ComposerFacts) {
  const { state, isSpeakingAnswer = false } = facts;
  const text = facts.value.trim();
  const busy = state === 'transcribing' || state === 'matching' || state === 'executing';
  const dictating = state === 'listening' && !isSpeakingAnswer;
  /** Something goes on that a press would end. */
  const engaged = facts.isActive || isSpeakingAnswer;
  const idle = facts.hasPermission ? 'mic' : 'no-permission';
  return {
    text,
    locked: busy || state === 'listening',
    engaged,
    /** What is heard stands where one writes otherwise. */
    dictating,
    /** There is something to clear or to send. */
    editing: text !== '' && !dictating && !busy,
    // An answer is heard while it is still being written.
    main: busy && !isSpeakingAnswer ? 'processing' : engaged ? 'stop' : text ? 'send' : idle,
  } as const;
}

export type ComposerLook = ReturnType<typeof composerLook>;
