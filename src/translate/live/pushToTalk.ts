import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { PushToTalkCapture } from '@/hearing/turns/pushToTalkCapture';
import type { Speaker } from '../kept/liveSession.types';
import type { Conversation } from './conversation';
import type { TurnOutput } from './deliverTranslation';
import { takeFloor } from './floor';
import { cannotListen } from './cannotListen';
import { directionOf, liveState, NO_COMPLAINTS } from './liveState';
import { createSpokenTurn } from './spokenTurn';

let capture: PushToTalkCapture | null = null;

/** One person at a time presses a button, speaks, and lets the phone say it in the other language. */
export const pushToTalk = {
  /** Ends when the phone listens. */
  async start(
    conversation: Conversation,
    speaker: Speaker,
    output: TurnOutput = 'phone',
  ): Promise<void> {
    const { turnState, guideMode } = liveState.state;
    if (guideMode || turnState.startsWith('listening')) return;

    const direction = directionOf(speaker);
    const turn = createSpokenTurn(conversation, speaker, direction);
    const mine = new PushToTalkCapture();
    capture = mine;
    const hasFloor = takeFloor((isDropped) => {
      if (!isDropped) return mine.stop();
      mine.cancel();
      turn.drop();
    });
    liveState.setState({ turnState: `listening_${speaker}`, ...NO_COMPLAINTS });
    const show = (state: Partial<typeof liveState.state>) =>
      void (hasFloor() && liveState.setState(state));

    /** Who stops before that has said nothing that could be missed. */
    let isListening = false;
    await mine.start({
      language: speechLanguageFor(direction.sourceLanguage),
      onPending: (partialText) => show({ partialText }),
      onSegment: turn.hear,
      onUnavailable(error) {
        isListening = false;
        show(cannotListen(speaker, direction.sourceLanguage, error));
      },
      async onFinished(captured) {
        if (captured) {
          show({ turnState: 'translating', partialText: '' });
          await turn.finish(hasFloor, output);
        } else if (isListening) {
          show({ missedTurn: { speaker, turns: conversation.turns().length } });
        }
        show({ turnState: 'idle', partialText: '' });
      },
    });
    isListening = true;
  },

  /** The button was released: the last words still come. */
  stop: (): void => capture?.stop(),
};
