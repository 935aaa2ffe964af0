import { extractLanguageCode, SPEECH_TAGS, spokenLocale } from '@/core/texts/locales';
import { getCurrentLocale } from '@/core/texts/texts';
import { latest } from '@/core/tools/latest';
import { systemVoice } from '@/platform/speaking/systemVoice';
import type { SystemVoiceInfo } from '@/platform/speaking/systemVoice.types';
import { audioGuideTexts } from './audioGuideTexts';
import { ttsProvider } from './ttsProvider';
import type { TtsSpeakOptions } from './ttsProvider.types';

const TAG = '[AudioGuide]';

/** The tag with which a language is spoken: that of the app, or English where the app knows none. */
export const getLanguageCode = (language: string = getCurrentLocale()): string =>
  SPEECH_TAGS[spokenLocale(language) ?? 'en'];

type GuideSpeechOptions = Pick<
  TtsSpeakOptions,
  'language' | 'rate' | 'pitch' | 'onStart' | 'onDone' | 'onError' | 'onStopped'
>;

const speeches = latest();
let isPaused = false;

const reason = (error: unknown) => (error as Error | null)?.message || 'Unknown error';

export async function stop(): Promise<void> {
  speeches.cancel();
  isPaused = false;
  await ttsProvider
    .stop()
    .catch((error) => console.error(`${TAG} Failed to stop speech:`, reason(error)));
}

/** A little faster than a voice speaks by itself. Ends with the speech; a failure goes to `onError`. */
export async function speak(text: string, options: GuideSpeechOptions = {}): Promise<void> {
  const { language = getLanguageCode(), rate = 1.1, pitch = 1, onError, ...events } = options;
  const isCurrent = speeches.begin();
  isPaused = false;
  try {
    await ttsProvider.speak(text, { ...events, language, rate, pitch });
  } catch (error) {
    console.error(`${TAG} Speech error:`, reason(error));
    onError?.(error as Error);
  }
  if (isCurrent()) isPaused = false;
}

/** What can't be paused is stopped: it must not go on. */
export async function pause(): Promise<void> {
  if (ttsProvider.getActiveBackend() !== 'system') return stop();
  try {
    await systemVoice.pause();
    isPaused = true;
  } catch (error) {
    console.warn(`${TAG} Failed to pause speech:`, reason(error));
    await stop();
  }
}

export async function resume(): Promise<void> {
  if (!isPaused) return;
  await systemVoice.resume().then(
    () => (isPaused = false),
    (error) => console.error(`${TAG} Failed to resume speech:`, reason(error)),
  );
}

export const isPausedState = (): boolean => isPaused;

/** `sections` are texts by their titles. The dots are spoken as a pause. */
export function buildFullGuideScript(name: string, sections: Record<string, string>): string {
  const spoken = Object.entries(sections).filter(([, text]) => text.trim());
  return [
    audioGuideTexts.t('audio_guide.welcome', { name }),
    ...spoken.map(([title, text]) => `${title}. ${text}`),
  ].join(' ... ');
}

/** Those of the phone itself, for one language or all. */
export async function getAvailableVoices(language?: string): Promise<SystemVoiceInfo[]> {
  try {
    const voices = await systemVoice.voices();
    if (!language) return voices;
    const wanted = extractLanguageCode(language);
    return voices.filter((voice) => extractLanguageCode(voice.language) === wanted);
  } catch (error) {
    console.error(`${TAG} Error getting available voices:`, error);
    return [];
  }
}
