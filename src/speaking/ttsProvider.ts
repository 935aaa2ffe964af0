import { latest } from '@/core/tools/latest';
import { systemVoice } from '@/platform/speaking/systemVoice';
import { configureAudioSession, resetAudioSession } from '@/hearing/recogniser/audioSession';
import { getBestSystemVoice } from './bestSystemVoice';
import type { TtsSpeakOptions, VoiceBackend } from './ttsProvider.types';

/** Heavy, and wanted only by who has downloaded the voices. */
const neuralVoice = () => import('./neuralVoice');

/** Each speech and each stop makes those before it stale: they never sound any more. */
const requests = latest();
let speaking: VoiceBackend | null = null;

async function silence(): Promise<void> {
  const backend = speaking;
  speaking = null;
  if (backend === 'kokoro') await (await neuralVoice()).stopAudio();
  if (backend === 'system') await systemVoice.stop();
}

/** Answers false when the phone's own voice has to speak. */
async function speakWithKokoro(
  text: string,
  options: TtsSpeakOptions,
  isCurrent: () => boolean,
): Promise<boolean> {
  try {
    const { findVoice, speakNeural } = await neuralVoice();
    const voice = await findVoice(options);
    if (!isCurrent()) return true;
    if (!voice) return false;
    speaking = 'kokoro';
    options.onStart?.();
    await speakNeural(text, voice, options.rate, options.play);
  } catch (error) {
    if (!isCurrent()) return true;
    speaking = null;
    console.warn('[TtsProvider] Kokoro failed, falling back to system TTS:', error);
    return false;
  }
  if (!isCurrent()) return true;
  speaking = null;
  options.onDone?.();
  return true;
}

async function speakWithSystem(
  text: string,
  options: TtsSpeakOptions,
  isCurrent: () => boolean,
): Promise<void> {
  const { language, rate = 1, pitch = 1, onStart, onDone, onStopped, onError } = options;
  const voice = language ? await getBestSystemVoice(language) : undefined;
  if (!isCurrent()) return;
  speaking = 'system';
  const end = () => void (isCurrent() && (speaking = null));
  let outcome;
  try {
    outcome = await systemVoice.speak({ text, language, voice, rate, pitch, onStart });
  } catch (reason) {
    end();
    const error = new Error((reason as Error | null)?.message || 'System TTS error');
    onError?.(error);
    throw error;
  }
  end();
  if (outcome === 'done') onDone?.();
  else onStopped?.();
}

/** Speaks aloud, one text at a time. */
export const ttsProvider = {
  /**
   * Ends when the text was spoken, stopped or replaced by another one. Fails only with the phone's
   * own voice.
   */
  async speak(text: string, options: TtsSpeakOptions = {}): Promise<void> {
    const isCurrent = requests.begin();
    await silence();
    // Whatever played or recorded since may have changed the phone's mode.
    resetAudioSession();
    await configureAudioSession();
    if (!isCurrent()) return;
    if (options.backend !== 'system' && (await speakWithKokoro(text, options, isCurrent))) return;
    await speakWithSystem(text, options, isCurrent);
  },

  async stop(): Promise<void> {
    requests.cancel();
    await silence();
  },

  isSpeaking: (): boolean => speaking !== null,
  getActiveBackend: (): VoiceBackend | null => speaking,
};
