/*
 * Takes the floor, adds the text as a turn, translates it and delivers the result. After waiting
 * it asks hasFloor again, so a call that has lost the floor doesn't set the state of a newer one
 * to idle.
 */
import type { Speaker } from '../kept/liveSession.types';
import type { Conversation } from './conversation';
import { deliverTranslation, type TurnOutput } from './deliverTranslation';
import { takeFloor } from './floor';
import { directionOf, liveState, NO_COMPLAINTS } from './liveState';
import { outcomeOf, translateWhole } from './translateTurn';

/** Translates a text that is there as a whole, and delivers it. */
export async function translateTypedText(
  conversation: Conversation,
  text: string,
  speaker: Speaker,
  output: TurnOutput,
): Promise<void> {
  const hasFloor = takeFloor();
  liveState.setState({ turnState: 'translating', ...NO_COMPLAINTS });
  const turn = conversation.add(text, speaker, directionOf(speaker));
  // What comes from the watch was heard by it.
  const promptOptions = output === 'watch' ? { speech: true } : undefined;
  const answer = await translateWhole(conversation, turn, promptOptions);
  if (!hasFloor()) return;
  const { translation = '', isModelMissing } = answer;
  // After a failed translation the turn shows its original text, but the translation passed on is
  // empty.
  if (!isModelMissing)
    await deliverTranslation({ ...turn, ...outcomeOf(turn, answer) }, translation, output);
  if (hasFloor()) liveState.setState({ turnState: 'idle' });
}
