import { silentMode } from '@/speaking/useSilentMode';

import type { GroupMessage } from '../groupState.types';
import { speakText } from '../../lines/speakText';
import { createTranslationVoice, RATE } from '../../lines/translationVoice';
import { groupState } from './groupState';
import type { OpenGroup } from './openGroup';

/** For who would otherwise hear a guide later and later. */
const HURRIED_RATE = 1.15;

const isSilent = () => silentMode.getState().isSilent;

/** Speaks what others say, while nobody speaks to this phone. */
export function createGroupVoice(group: OpenGroup) {
  let unheard = 0;
  const voice = createTranslationVoice({
    isMuted: () => groupState.state.ttsMuted,
    isSilent: { call: isSilent },
    silentAlert: { call: () => group.show({ silentBlocked: true }) },
    tellsAgain: true,
    microphone: {
      isMicCapturing: () =>
        groupState.state.autoListening || groupState.state.turnState === 'listening',
      subscribe: groupState.subscribeVoid,
    },
  });
  // The group is heard without its screen too.
  group.onEnd(silentMode.subscribe(() => undefined));
  group.onEnd(voice.stop);
  return {
    begin(language: string) {
      const speech = voice.begin(language, unheard > 1 ? HURRIED_RATE : RATE);
      return {
        part: speech.part,
        end(text: string): void {
          speech.end(text);
          unheard++;
          void voice.afterSpeech().then(() => unheard--);
        },
      };
    },
  };
}

/** Once more, at once: the traveller has asked for it. */
export function replayMessage(message: GroupMessage): void {
  if (message.isMine) return;
  if (isSilent()) return groupState.setState({ silentBlocked: true });
  const { translatedText, translationState, originalText } = message;
  const isTranslated = translationState !== 'unavailable' && !!translatedText;
  const [text, language] = isTranslated
    ? [translatedText, message.targetLanguage]
    : [originalText, message.sourceLanguage];
  speakText(text, language, RATE).catch(() => undefined);
}
