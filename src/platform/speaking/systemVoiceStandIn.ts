import { clock } from '../clock/clock';
import type { SystemVoice, SystemVoiceInfo, Utterance } from './systemVoice.types';

/** What an utterance lasts, however long it is. */
const LENGTH = 300;

const voice = (identifier: string, language: string, quality = 'Default'): SystemVoiceInfo => ({
  identifier,
  name: identifier,
  language,
  quality,
});

/** A synthesiser that nobody hears: it tells `say` what it was given, and is done after a moment. */
export function systemVoiceStandIn(
  say: (utterance: Utterance) => void,
  isHeld = () => false,
): SystemVoice {
  let end: ((outcome: 'done' | 'stopped') => void) | null = null;
  let endTimer = () => {};
  const arm = () => void (endTimer = clock.after(LENGTH, () => (isHeld() ? arm() : end?.('done'))));
  return {
    voices: async () => [
      voice('calm-en', 'en-US'),
      voice('clear-en', 'en-GB', 'Enhanced'),
      voice('calm-de', 'de-DE'),
      voice('calm-fr', 'fr-FR'),
    ],
    speak: (utterance) =>
      new Promise((done) => {
        end = (outcome) => {
          end = null;
          done(outcome);
        };
        say(utterance);
        utterance.onStart?.();
        arm();
      }),
    async stop() {
      endTimer();
      end?.('stopped');
    },
    pause: async () => endTimer(),
    resume: async () => void (end && arm()),
    isSpeaking: async () => !!end,
  };
}
