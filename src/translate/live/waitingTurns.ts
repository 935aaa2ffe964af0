import { modelManager } from '@/assistant/modelManager';
import type { Conversation } from './conversation';
import { translateWhole } from './translateTurn';

/**
 * Translates what was said before there was an assistant. It is only shown: who has waited so long
 * doesn't expect the phone to speak.
 */
export function translateWaiting(conversation: Conversation): void {
  if (!modelManager.isReady()) return;
  for (const turn of conversation.turns()) {
    if (turn.translationState !== 'unavailable' || turn.translatedText) continue;
    // At once, or a second look would translate it again.
    conversation.change(turn.id, { translationState: 'pending' });
    void translateWhole(conversation, turn);
  }
}
