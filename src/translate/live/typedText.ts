import { clock } from '@/platform/clock/clock';
import type { Speaker, TranslationTurn } from '../kept/liveSession.types';
import { newId } from '../lines/newId';
import { throttleStreamUpdates } from '../lines/throttleStreamUpdates';
import type { Conversation } from './conversation';
import { deliverTranslation, type TurnOutput } from './deliverTranslation';
import { takeFloor } from './floor';
import { directionOf, liveState, NO_COMPLAINTS } from './liveState';
import { outcomeOf, translateTurn } from './translateTurn';

/** Translates a whole text, which becomes a turn once it is translated, and delivers it. */
export async function translateTypedText(
  conversation: Conversation,
  text: string,
  speaker: Speaker,
  output: TurnOutput,
): Promise<void> {
  const direction = directionOf(speaker);
  const hasFloor = takeFloor();
  liveState.setState({
    turnState: 'streaming',
    streamingTranslation: '',
    streamingSpeaker: speaker,
    streamingOriginalText: text,
    ...NO_COMPLAINTS,
  });
  let turn: TranslationTurn | null = null;
  let spoken = '';
  let isWaiting = false;
  await conversation.work(async (signal) => {
    const answer = await translateTurn(conversation, text, direction, {
      signal,
      // What comes from the watch was heard by it.
      promptOptions: output === 'watch' ? { speech: true } : undefined,
      onPartialResult: throttleStreamUpdates(
        (streamingTranslation) => void (hasFloor() && liveState.setState({ streamingTranslation })),
      ),
    });
    spoken = answer.translation ?? '';
    isWaiting = !!answer.isModelMissing;
    turn = {
      id: newId(),
      originalText: text,
      ...outcomeOf({ originalText: text }, answer),
      ...direction,
      speaker,
      timestamp: clock.now(),
    };
    conversation.add(turn);
  });
  if (!hasFloor()) return;
  const ended = {
    streamingTranslation: undefined,
    streamingSpeaker: undefined,
    streamingOriginalText: undefined,
  };
  liveState.setState({ turnState: 'idle', ...ended });
  if (turn && !isWaiting) await deliverTranslation(turn, spoken, output);
  if (hasFloor()) liveState.setState({ turnState: 'idle' });
}
