import { extractLanguageCode } from '@/core/texts/locales';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import { getVoiceById, type CatalogVoice, type VoiceLanguage } from './voiceCatalog';
import { voiceModelManager } from './voiceModelManager';

const TAG = '[VoicePreferences]';

/** The ids of the chosen voices by language. */
type LanguageVoices = Partial<Record<VoiceLanguage, string>>;

const DEFAULTS: Required<LanguageVoices> = {
  en: 'af_nova',
  zh: 'zf_xiaoxiao',
  es: 'ef_dora',
  fr: 'ff_siwis',
};

const stored = storedValue<{ languageVoices: LanguageVoices; updatedAt: number }>({
  key: 'tts_voice_preferences',
  read(value) {
    const { languageVoices, updatedAt } = Object(value);
    const known = Object.entries<unknown>(Object(languageVoices)).filter(
      ([language, id]) => getVoiceById(String(id))?.language === language,
    );
    return { languageVoices: Object.fromEntries(known), updatedAt: Number(updatedAt) || 0 };
  },
});

const store = createStateStore<LanguageVoices>({}, { name: 'VoicePreferences' });

let loading: Promise<void> | null = null;
const load = () =>
  (loading ??= stored
    .get()
    .catch((error) => void console.warn(`${TAG} Load error:`, error))
    .then((saved) => store.replaceState(saved?.languageVoices ?? {})));

async function save(languageVoices: LanguageVoices): Promise<void> {
  store.replaceState(languageVoices);
  await stored
    .set({ languageVoices, updatedAt: clock.now() })
    .catch((error) => console.warn(`${TAG} Save error:`, error));
}

const isUsable = (voice: CatalogVoice | undefined): voice is CatalogVoice =>
  !!voice && voiceModelManager.isReady(voice.modelVersion);

/** Which voice of the pack speaks a language: one for each, whatever its accent. */
export const voicePreferencesService = {
  load,
  getState: store.getState,
  /** Answers what removes the listener. */
  onChange: store.subscribe,

  async setVoice({ language, id }: CatalogVoice): Promise<void> {
    await load();
    await save({ ...store.state, [language]: id });
  },

  /** Back to the language's own voice. */
  async removeVoice(language: VoiceLanguage): Promise<void> {
    await load();
    const { [language]: _, ...others } = store.state;
    await save(others);
  },

  /** Null where the pack, as it lies on the phone, has none for this language. */
  async getVoiceForLanguage(tag: string): Promise<CatalogVoice | null> {
    await load();
    const language = extractLanguageCode(tag) as VoiceLanguage;
    const voices = [store.state[language], DEFAULTS[language]].map(getVoiceById);
    return voices.find(isUsable) ?? null;
  },
};
