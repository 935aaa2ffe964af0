import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';
import { isLocaleSupported, SPEECH_TAGS } from '@/core/texts/locales';
import { getCurrentLocale } from '@/core/texts/texts';

const stored = storedValue<string>({
  key: 'audio_command_language',
  read: (value) => (typeof value === 'string' && value ? value : null),
});

/** The language in which the traveller speaks to the app. */
const chosen = createStateStore<{ language: string | null }>(
  { language: null },
  { name: 'SpeechLanguage' },
);
let loading: Promise<void> | null = null;

/** Once it is known it stays, also when the app's own language changes. */
async function load(): Promise<void> {
  let language: string | null = null;
  try {
    language = await stored.get();
    if (!language && !chosen.state.language) await stored.set(getCurrentLocale());
  } catch (error) {
    console.warn('Error loading cached audio language:', error);
  }
  if (!chosen.state.language) chosen.setState({ language: language ?? getCurrentLocale() });
}

export async function selectSpeechLanguage(language: string): Promise<void> {
  chosen.setState({ language });
  await stored.set(language).catch((error) => console.warn('Error saving audio language:', error));
}

const subscribe = (listener: () => void) => {
  loading ??= load();
  return chosen.subscribe(listener);
};

const tagOf = (language: string) =>
  isLocaleSupported(language) ? SPEECH_TAGS[language] : language;

export function useAudioLanguage() {
  const { language } = useStore({ subscribe, getState: chosen.getState });
  return {
    selectedLanguage: language,
    /** Such as "en-US"; undefined until it is known. */
    speechLanguage: language ? tagOf(language) : undefined,
  };
}
