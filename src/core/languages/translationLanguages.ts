/*
 * Remembers the two languages that were last translated between, separately for live conversations
 * and for pictures. A pair passes through `supportedLanguagePair` both when it is saved and when
 * it is loaded, so a stored code that the app no longer offers is replaced before a caller gets
 * it. Storage failures don't reach the caller: a failed save is logged, and a failed load counts
 * as nothing remembered.
 */
import { getCurrentLocale } from '@/core/texts/texts';
import { storedValue } from '@/core/tools/stored';
import { isLanguageSupported, supportedLanguageOr } from './languageCatalog';

/** For a live conversation: the traveller's language, then the other person's. */
interface LanguagePair {
  sourceLang: string;
  targetLang: string;
}

/** The pair, with what the app doesn't offer replaced by something that it does. */
export function supportedLanguagePair(first: string, second: string): [string, string] {
  const appLanguage = getCurrentLocale();
  // A second language that isn't offered will be replaced itself, so the first needn't keep clear
  // of it.
  const kept = isLanguageSupported(second) ? second : undefined;
  const source = supportedLanguageOr(first, { appLanguage, avoid: kept });
  return [source, supportedLanguageOr(second, { appLanguage, avoid: source })];
}

type Remembered = 'live_user' | 'live_other' | 'picture_source' | 'picture_target';

const language = (key: Remembered) =>
  storedValue({
    key: `translation_pref_${key}`,
    // An empty string or a value of another type reads as nothing stored.
    read: (stored) => (typeof stored === 'string' && stored ? stored : null),
  });

/** Remembers the languages that a traveller last translated between. */
function rememberedPair(sourceKey: Remembered, targetKey: Remembered) {
  const [source, target] = [language(sourceKey), language(targetKey)];

  async function save(first: string, second: string): Promise<void> {
    const [from, to] = supportedLanguagePair(first, second);
    await Promise.all([source.set(from), target.set(to)]).catch((error) =>
      console.warn('[LanguagePrefs] Languages not saved', error),
    );
  }

  async function load(): Promise<LanguagePair | null> {
    const stored = await Promise.all([source.get(), target.get()]).catch(() => [null, null]);
    const [first, second] = stored;
    if (!first || !second) return null;
    const [sourceLang, targetLang] = supportedLanguagePair(first, second);
    // The repaired pair is stored before it is returned. `save` only logs a failure, so the caller
    // gets the pair either way.
    if (sourceLang !== first || targetLang !== second) await save(sourceLang, targetLang);
    return { sourceLang, targetLang };
  }

  return { save, load };
}

export const liveLanguages = rememberedPair('live_user', 'live_other');
export const pictureLanguages = rememberedPair('picture_source', 'picture_target');
