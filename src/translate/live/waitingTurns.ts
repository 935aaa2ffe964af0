import { modelManager } from '@/assistant/modelManager';
import { throttleStreamUpdates } from '../lines/throttleStreamUpdates';
import type { Conversation } from './conversation';
import { outcomeOf, translateTurn } from './translateTurn';

/**
 * Translates what was said before there was an assistant. It is only shown: who has waited so long
 * doesn't expect the phone to speak.
 */
export function translateWaiting(conversation: Conversation): void {
  if (!modelManager.isReady()) return;
  for (const turn of conversation.turns()) {
    if (turn.translationState !== 'unavailable' || turn.translatedText) continue;
    const show = (change: Parameters<Conversation['change']>[1]) =>
      conversation.change(turn.id, change);
    // At once, or a second look would translate it again.
    show({ translationState: 'pending' });
    void conversation.work(async (signal) => {
      const answer = await translateTurn(conversation, turn.originalText, turn, {
        signal,
        onPartialResult: throttleStreamUpdates((translatedText) => show({ translatedText })),
      });
      show(outcomeOf(turn, answer));
    });
  }
}
