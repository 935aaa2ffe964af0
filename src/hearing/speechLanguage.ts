import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';
import { isLocaleSupported, SPEECH_TAGS } from '@/core/texts/locales';
import { getCurrentLocale } from '@/core/texts/texts';

const stored = storedValue<string>({
  key: 'audio_command_language',
  read: (value) => (typeof value === 'string' && value ? value : null),
});

/** The language that the traveller speaks to the app, once it is known. */
const spoken = createStateStore<{ language: string | null }>(
  { language: null },
  { name: 'SpeechLanguage' },
);
let loading: Promise<void> | null = null;

/** It begins with the app's, and stays when that changes: people read and speak different ones. */
async function load(): Promise<void> {
  try {
    const [language] = await Promise.all([stored.get(), session.restored()]);
    if (spoken.state.language) return;
    if (language) spoken.setState({ language });
    else await selectSpeechLanguage(getCurrentLocale());
  } catch (error) {
    console.warn('Error loading cached audio language:', error);
    if (!spoken.state.language) spoken.setState({ language: getCurrentLocale() });
  }
}

export async function selectSpeechLanguage(language: string): Promise<void> {
  spoken.setState({ language });
  await stored.set(language).catch((error) => console.warn('Error saving audio language:', error));
}

const subscribe = (listener: () => void) => {
  loading ??= load();
  return spoken.subscribe(listener);
};

const tagOf = (language: string) =>
  isLocaleSupported(language) ? SPEECH_TAGS[language] : language;

export function useAudioLanguage() {
  const { language } = useStore({ subscribe, getState: spoken.getState });
  return {
    selectedLanguage: language,
    /** Such as "en-US"; undefined until it is known. */
    speechLanguage: language ? tagOf(language) : undefined,
  };
}
