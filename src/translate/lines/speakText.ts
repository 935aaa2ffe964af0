import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { ttsProvider } from '@/speaking/ttsProvider';

/** "ja-JP" for "ja". */
export const getTtsLanguage = (language: string): string =>
  language.includes('-') ? language : speechLanguageFor(language);

/** Ends when all is said. Fails when the voice does. */
export async function speakText(
  text: string | undefined,
  language: string,
  rate = 1,
): Promise<void> {
  if (text?.trim()) await ttsProvider.speak(text, { language: getTtsLanguage(language), rate });
}

/** What sounds right now ends. */
export const silence = (): void => void ttsProvider.stop().catch(() => undefined);
