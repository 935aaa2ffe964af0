import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { PushToTalkCapture } from '@/hearing/turns/pushToTalkCapture';
import { OPEN_SPEECH } from '@/hearing/words/speechSegmenter';
import { clock } from '@/platform/clock/clock';
import { silence } from '../../lines/speakText';
import { groupState } from './groupState';
import type { OpenGroup } from './openGroup';
import { speechNotice } from './speechNotice';
import type { SpokenLines } from './spokenLines';

/** The phone listens without a button, and sends what was said at every pause. */
export function createHandsFree(group: OpenGroup, lines: SpokenLines) {
  let capture: PushToTalkCapture | null = null;
  let language = '';
  group.onEnd(() => capture?.cancel());

  function stop(): void {
    if (!capture) return;
    const last = capture;
    capture = null;
    // What was said until now still goes out.
    last.stop();
    group.show({ autoListening: false, turnState: 'idle', partialText: '' });
  }

  function listen(isQuiet: boolean): Promise<void> {
    const mine = new PushToTalkCapture(OPEN_SPEECH);
    const spoken = groupState.state.myLanguage;
    const isCurrent = () => capture === mine;
    capture?.stop();
    capture = mine;
    language = spoken;
    return mine.start({
      language: speechLanguageFor(spoken),
      profile: 'translation-duplex',
      isQuiet,
      onPending: (partialText) => void (isCurrent() && group.show({ partialText })),
      onSegment: (text) => lines.hear(text, spoken),
      onUnavailable(error) {
        if (!isCurrent()) return;
        stop();
        group.show({ speechUnavailable: speechNotice(error, spoken, true) });
      },
      onFinished() {
        if (!isCurrent()) return;
        // Something else listens now.
        stop();
        group.show({ missedTurnAt: clock.now() });
      },
    });
  }

  return {
    isOn: (): boolean => !!capture,
    /** Ends when the phone listens. */
    async start(): Promise<void> {
      silence();
      group.show({
        autoListening: true,
        turnState: 'listening',
        partialText: '',
        speechUnavailable: null,
        missedTurnAt: null,
      });
      await listen(false);
    },
    stop,
    /** The traveller may speak another language from now on. */
    async followLanguage(): Promise<void> {
      if (capture && language !== groupState.state.myLanguage) await listen(true);
    },
  };
}
