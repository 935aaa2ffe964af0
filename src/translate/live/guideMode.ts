import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { PushToTalkCapture } from '@/hearing/turns/pushToTalkCapture';
import { OPEN_SPEECH } from '@/hearing/words/speechSegmenter';
import { keepAwake } from '@/platform/screen/keepAwake';
import { cannotListen } from './cannotListen';
import type { Conversation } from './conversation';
import { leaveFloor, takeFloor } from './floor';
import { createGuideTurns } from './guideTurns';
import { directionOf, liveState, NO_COMPLAINTS } from './liveState';

let listenAnew = () => {};

/** Hands-free: the phone listens to the other person and translates for the traveller as they speak. */
export const guideMode = {
  /** Ends when the phone listens. Nothing is spoken until the traveller turns the sound on. */
  async start(conversation: Conversation): Promise<void> {
    const { ttsMuted } = liveState.state;
    let capture: PushToTalkCapture | null = null;
    // Nobody touches the phone while a guide talks, and one that sleeps hears nothing.
    const letSleep = keepAwake('guide mode');
    const hasFloor = takeFloor((isDropped) => {
      letSleep();
      liveState.setState({ guideMode: false, ttsMuted });
      if (!isDropped) return capture?.stop();
      capture?.cancel();
      turns.drop();
    });
    const turns = createGuideTurns(conversation, hasFloor);
    liveState.setState({
      guideMode: true,
      ttsMuted: true,
      turnState: 'listening_other',
      ...NO_COMPLAINTS,
    });

    function listen(isQuiet: boolean): Promise<void> {
      const direction = directionOf('other');
      const mine = new PushToTalkCapture(OPEN_SPEECH);
      const isCurrent = () => capture === mine && hasFloor();
      // Its last words still belong to the languages in which they were said.
      capture?.stop();
      capture = mine;
      return mine.start({
        language: speechLanguageFor(direction.sourceLanguage),
        profile: 'translation-duplex',
        isQuiet,
        onPending: (partialText) => void (isCurrent() && liveState.setState({ partialText })),
        onSegment: (text, reason) =>
          turns.hear(text, direction, ['sentence', 'soft_pause', 'pause'].includes(reason)),
        onUnavailable(error) {
          if (!isCurrent()) return;
          leaveFloor();
          liveState.setState(cannotListen('other', direction.sourceLanguage, error));
        },
        onFinished() {
          void turns.release();
          if (!isCurrent()) return;
          // Something else listens now.
          leaveFloor();
          const missedTurn = { speaker: 'other', turns: conversation.turns().length } as const;
          liveState.setState({ missedTurn });
        },
      });
    }
    listenAnew = () => void (hasFloor() && listen(true));
    await listen(false);
  },

  /** The languages have changed. */
  listenAnew: (): void => listenAnew(),
};
