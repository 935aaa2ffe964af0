/*
 * Makes turns of what a guide is heard to say and has them translated, spoken and shown. Each
 * heard text is added at once, while its translation is a step in the conversation's queue.
 * Because steps run one after another, a held half is joined or translated before the text that
 * follows it. The timer of a held half goes through the same queue; dropping doesn't wait for it.
 */
import { reviewTranscriptCompleteness } from '@/assistant/words/reviewTranscript';
import { clock } from '@/platform/clock/clock';
import type { TranslationTurn } from '../kept/liveSession.types';
import { checksSpeechTranslation } from '../lines/speechCheck';
import { throttleStreamUpdates } from '../lines/throttleStreamUpdates';
import type { Conversation } from './conversation';
import type { Direction } from './liveState';
import { liveVoice } from './liveVoice';
import { exampleOf, outcomeOf, translateTurn } from './translateTurn';

/** How long half a sentence waits for its other half. */
const HELD_FOR = 4000;
/** What is longer says enough by itself. */
const LONGEST_HELD = 400;

const isSameDirection = (one: Direction, other: Direction) =>
  one.sourceLanguage === other.sourceLanguage && one.targetLanguage === other.targetLanguage;

/**
 * What a guide says, translated piece by piece. Half a sentence is held back for a moment, to be
 * translated together with its end.
 */
export function createGuideTurns(conversation: Conversation, isOn: () => boolean) {
  let held: { turn: TranslationTurn; stopTimer: () => void } | null = null;
  // Context for the next prompt; it stays as it was when the model is missing.
  let last: { turn: Direction; example: ReturnType<typeof exampleOf> } | null = null;

  function takeHeld(): TranslationTurn | null {
    const turn = held?.turn ?? null;
    held?.stopTimer();
    held = null;
    return turn;
  }

  async function translate(turn: TranslationTurn, signal: AbortSignal): Promise<void> {
    const { id, originalText, targetLanguage } = turn;
    conversation.change(id, { translationState: 'streaming' });
    // Decided once at the start: a turn whose translation begins after the guide was left is
    // written silently.
    const speech = isOn() ? liveVoice.begin(targetLanguage) : null;
    const mayChange = checksSpeechTranslation(turn.sourceLanguage, targetLanguage);
    const show = throttleStreamUpdates((text) => conversation.change(id, { translatedText: text }));
    const previousTurn = last && isSameDirection(last.turn, turn) ? last.example : undefined;
    const answer = await translateTurn(conversation, originalText, turn, {
      signal,
      promptOptions: { speech: true, previousTurn },
      onPartialResult(text) {
        // Spoken words can't be taken back, so a translation that may be replaced is voiced only
        // when final.
        if (!mayChange) speech?.part(text);
        show(text);
      },
    });
    conversation.change(id, outcomeOf(turn, answer));
    const { translation, isModelMissing } = answer;
    if (isModelMissing) return;
    if (translation) speech?.end(translation);
    last = { turn, example: exampleOf(originalText, translation) };
  }

  const release = (only?: TranslationTurn) =>
    conversation.work(async (signal) => {
      // While this step waited in the queue, the turn may have been joined and another held; that
      // one keeps its own 4000 ms.
      if (only && held?.turn !== only) return;
      const turn = takeHeld();
      if (turn) await translate(turn, signal);
    });

  // The first turn keeps its id and place. The copy is returned because changing the conversation
  // leaves the object at hand with its old text.
  function joined(first: TranslationTurn, second: TranslationTurn): TranslationTurn {
    const originalText = `${first.originalText} ${second.originalText}`;
    conversation.remove(second.id);
    conversation.change(first.id, { originalText });
    return { ...first, originalText };
  }

  async function isHalf({ originalText, sourceLanguage }: TranslationTurn): Promise<boolean> {
    if (!isOn() || originalText.length >= LONGEST_HELD) return false;
    // Asked again after the review, as the guide may have been left meanwhile and nothing should
    // then be held.
    return !(await reviewTranscriptCompleteness(originalText, sourceLanguage)) && isOn();
  }

  return {
    /** `mayGoOn`: the speaker has paused, perhaps in the middle of a sentence. */
    hear(text: string, direction: Direction, mayGoOn: boolean): void {
      const heard = conversation.add(text, 'other', direction);
      void conversation.work(async (signal) => {
        let turn = heard;
        const before = takeHeld();
        if (before && isSameDirection(before, heard)) turn = joined(before, heard);
        else if (before) await translate(before, signal);
        if (!mayGoOn || !(await isHalf(turn))) return translate(turn, signal);
        // A joined turn that is still incomplete is held again, with a fresh 4000 ms.
        held = { turn, stopTimer: clock.after(HELD_FOR, () => void release(turn)) };
      });
    },
    /** Nothing more comes that could complete what is held. */
    release: () => release(),
    drop(): void {
      const turn = takeHeld();
      // Otherwise the dropped half would stay pending.
      if (turn) conversation.change(turn.id, { translationState: 'unavailable' });
    },
  };
}
