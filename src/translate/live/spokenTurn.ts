/*
 * Builds up one turn from pieces of speech. hear stores a piece and hands its checking and
 * translating to conversation.work; finish sets the outcome and delivers the translation, while
 * drop aborts the work and keeps what is there. All of them share the segments, one abort
 * controller and the turn's id. That id comes from the first hear, so hear has to come before the
 * other two.
 */
import { joinTextParts } from '@/hearing/words/joinText';
import type { Speaker } from '../kept/liveSession.types';
import { isNoisyTurn } from '../lines/isNoisyTurn';
import { verifyText } from '../lines/verifyText';
import { throttleStreamUpdates } from '../lines/throttleStreamUpdates';
import type { Conversation } from './conversation';
import { deliverTranslation, type TurnOutput } from './deliverTranslation';
import type { Direction } from './liveState';
import { exampleOf, translateTurn } from './translateTurn';

interface Segment {
  text: string;
  /** Null when it failed: then the words stand for themselves. */
  translation?: string | null;
}

/** A turn that is heard, checked and translated piece by piece, while somebody still speaks. */
export function createSpokenTurn(
  conversation: Conversation,
  speaker: Speaker,
  { sourceLanguage, targetLanguage }: Direction,
) {
  let id = '';
  const task = new AbortController();
  const segments: Segment[] = [];
  // Once set it stays set for the turn: later pieces keep their words as heard, and nothing is
  // delivered.
  let isModelMissing = false;

  const original = () =>
    joinTextParts(
      segments.map(({ text }) => text),
      sourceLanguage,
    );
  // Pieces not translated yet count as empty, and growing is the unfinished answer put at the end.
  const translated = (read: (segment: Segment) => string | null | undefined, growing = '') =>
    joinTextParts([...segments.map((segment) => read(segment) ?? ''), growing], targetLanguage);
  // Null means failed and shows the original words; undefined means still waiting and shows
  // nothing.
  const shown = ({ text, translation }: Segment) => (translation === null ? text : translation);
  const show = (change: Parameters<Conversation['change']>[1]) => conversation.change(id, change);
  // One translated piece is enough for 'done', even when others failed.
  const outcome = () =>
    !isModelMissing && segments.some(({ translation }) => translation) ? 'done' : 'unavailable';

  async function translate(segment: Segment, noisy: boolean, signal: AbortSignal): Promise<void> {
    if (isModelMissing) return;
    show({ captureState: 'verifying' });
    const checked = await verifyText(segment.text, sourceLanguage, 'speech', { noisy, signal });
    if (signal.aborted) return;
    // Kept in the segment, so that the joined original and the next piece's example both use the
    // checked words.
    segment.text = checked;
    show({ originalText: original(), captureState: undefined, translationState: 'streaming' });

    const before = segments[segments.indexOf(segment) - 1];
    const answer = await translateTurn(
      conversation,
      checked,
      { sourceLanguage, targetLanguage },
      {
        signal,
        promptOptions: {
          speech: true,
          previousTurn: before && exampleOf(before.text, before.translation),
        },
        onPartialResult: throttleStreamUpdates((text) =>
          show({ translatedText: translated(shown, text) }),
        ),
      },
    );
    isModelMissing = !!answer.isModelMissing;
    segment.translation = answer.translation ?? null;
    // A missing model also clears translations of earlier pieces from the screen.
    if (isModelMissing) show({ translatedText: '', translationState: 'unavailable' });
    else show({ translatedText: translated(shown) });
  }

  return {
    hear(text: string): void {
      const noisy = isNoisyTurn(sourceLanguage);
      const segment: Segment = { text };
      segments.push(segment);
      if (segments.length > 1) show({ originalText: original() });
      else id = conversation.add(text, speaker, { sourceLanguage, targetLanguage }).id;
      void conversation.work((signal) => translate(segment, noisy, signal), task);
    },

    /** Nobody speaks any more. Ends when the whole turn was delivered, if that is still wanted. */
    async finish(hasFloor: () => boolean, output: TurnOutput): Promise<void> {
      await conversation.work(async () => show({ translationState: outcome() }), task);
      const turn = conversation.turns().find((one) => one.id === id);
      if (!turn || isModelMissing || !hasFloor()) return;
      // Unlike on the screen, failed pieces are left out here, so original words aren't delivered
      // as a translation.
      await deliverTranslation(
        turn,
        translated(({ translation }) => translation),
        output,
      );
    },

    /** What is translated by now stays. */
    drop(): void {
      task.abort();
      if (isModelMissing) return;
      // An aborted check returns before it resets captureState, so that happens here.
      show({
        translatedText: translated(shown),
        translationState: outcome(),
        captureState: undefined,
      });
    },
  };
}
