import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { PushToTalkCapture } from '@/hearing/turns/pushToTalkCapture';
import { clock } from '@/platform/clock/clock';
import { silence } from '../../lines/speakText';
import { groupState } from './groupState';
import type { OpenGroup } from './openGroup';
import { speechNotice } from './speechNotice';
import type { SpokenLines } from './spokenLines';

/** One press: what is said goes out in sentences, and its end may be written on instead. */
class Turn {
  isDraft = false;
  rest = '';
  end!: () => void;
  readonly over = new Promise<void>((done) => (this.end = done));
}

export function createPressToTalk(group: OpenGroup, lines: SpokenLines) {
  const capture = new PushToTalkCapture();
  let turn: Turn | null = null;

  function drop(): void {
    capture.cancel();
    if (turn) turn.rest = '';
    turn?.end();
    turn = null;
  }
  group.onEnd(drop);

  async function finish(captured: boolean): Promise<void> {
    turn?.end();
    turn = null;
    if (captured) {
      group.show({ turnState: 'sending', partialText: '' });
      await lines.allSent();
      if (groupState.state.turnState === 'sending') group.show({ turnState: 'idle' });
    } else {
      const missedTurnAt = groupState.state.speechUnavailable ? null : clock.now();
      group.show({ turnState: 'idle', partialText: '', missedTurnAt });
    }
  }

  return {
    /** Ends when the phone listens. */
    async start(): Promise<void> {
      if (turn) return;
      const mine = new Turn();
      turn = mine;
      const language = groupState.state.myLanguage;
      silence();
      group.show({
        turnState: 'listening',
        partialText: '',
        speechUnavailable: null,
        missedTurnAt: null,
      });
      await capture.start({
        language: speechLanguageFor(language),
        onPending: (partialText) => group.show({ partialText }),
        onSegment(text, reason) {
          if (mine.isDraft && reason === 'stop') mine.rest = text;
          else lines.hear(text, language);
        },
        onUnavailable: (error) =>
          group.show({ speechUnavailable: speechNotice(error, language, false) }),
        onFinished: finish,
      });
    },
    /** Ends when the last words are in. */
    async stop(): Promise<void> {
      const ending = turn;
      capture.stop();
      await ending?.over;
    },
    /** Answers the last words, which are not sent. */
    async stopToDraft(): Promise<string> {
      const ending = turn;
      if (!ending || ending.isDraft) return '';
      ending.isDraft = true;
      capture.stop();
      await ending.over;
      return ending.rest;
    },
    cancel(): void {
      if (!turn) return;
      drop();
      group.show({ turnState: 'idle', partialText: '' });
    },
  };
}
