import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { createSentenceVoice } from '@/speaking/sentenceVoice';
import type { GroupMessage } from '../groupState.types';
import { speakText, stopSpeaking } from '../../lines/speakText';
import { groupState } from './groupState';
import type { OpenGroup } from './openGroup';

/** A little slower than usual: the listener can't know what comes. */
const RATE = 0.9;
/** For who would otherwise hear a guide later and later. */
const HURRIED_RATE = 1.15;

let isSilent: (() => boolean) | null = null;

/** The screen that shows the group knows whether the phone is silent. */
export const setSilentModeCheck = (check: (() => boolean) | null): void => void (isSilent = check);

const quietly = (speech: Promise<void>) => void speech.catch(() => undefined);
export const silence = (): void => quietly(stopSpeaking());

/** Speaks what others say, while nobody speaks to this phone. */
export function createGroupVoice(group: OpenGroup) {
  let hasToldOfSilence = false;
  let unheard = 0;
  const voice = createSentenceVoice({
    rate: RATE,
    isMuted: () => groupState.state.ttsMuted,
    isSilenced: () => isSilent?.() ?? false,
    onSilentBlocked() {
      if (!hasToldOfSilence) group.show({ silentBlocked: true });
      hasToldOfSilence = true;
    },
    isMicCapturing: () =>
      groupState.state.autoListening || groupState.state.turnState === 'listening',
    subscribe: groupState.subscribeVoid,
  });
  group.onEnd(() => {
    voice.drop();
    silence();
  });
  return {
    begin(language: string) {
      const rate = unheard > 1 ? HURRIED_RATE : RATE;
      const speech = voice.begin({ language: () => speechLanguageFor(language), rate });
      return {
        part: speech.part,
        end(text: string): void {
          speech.end(text);
          unheard++;
          voice.afterQueued(() => unheard--);
        },
      };
    },
  };
}

/** Once more, at once: the traveller has asked for it. */
export function replayMessage(message: GroupMessage): void {
  if (message.isMine) return;
  if (isSilent?.()) return groupState.setState({ silentBlocked: true });
  const { translatedText, translationState, originalText } = message;
  const isTranslated = translationState !== 'unavailable' && !!translatedText;
  const [text, language] = isTranslated
    ? [translatedText, message.targetLanguage]
    : [originalText, message.sourceLanguage];
  quietly(speakText(text, language, RATE));
}
