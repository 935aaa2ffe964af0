import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';
import { isLocaleSupported, SPEECH_TAGS } from '@/core/texts/locales';
import { useLocale } from '@/core/texts/useTexts';

const stored = storedValue<string>({
  key: 'audio_command_language',
  read: (value) => (typeof value === 'string' && value ? value : null),
});

/** The language that the traveller has chosen to speak to the app, if any. */
const chosen = createStateStore<{ language: string | null; loaded: boolean }>(
  { language: null, loaded: false },
  { name: 'SpeechLanguage' },
);
let loading: Promise<void> | null = null;

async function load(): Promise<void> {
  let language: string | null = null;
  try {
    language = await stored.get();
  } catch (error) {
    console.warn('Error loading cached audio language:', error);
  }
  if (!chosen.state.loaded) chosen.setState({ language, loaded: true });
}

export async function selectSpeechLanguage(language: string): Promise<void> {
  chosen.setState({ language, loaded: true });
  await stored.set(language).catch((error) => console.warn('Error saving audio language:', error));
}

const subscribe = (listener: () => void) => {
  loading ??= load();
  return chosen.subscribe(listener);
};

const tagOf = (language: string) =>
  isLocaleSupported(language) ? SPEECH_TAGS[language] : language;

/** Unless the traveller has chosen one, it is the app's. */
export function useAudioLanguage() {
  const locale = useLocale();
  const { language: own, loaded } = useStore({ subscribe, getState: chosen.getState });
  const language = loaded ? (own ?? locale) : null;
  return {
    selectedLanguage: language,
    /** Such as "en-US"; undefined until it is known. */
    speechLanguage: language ? tagOf(language) : undefined,
  };
}
