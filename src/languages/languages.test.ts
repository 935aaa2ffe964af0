/*
 * Checks the shared language tables from the outside: which languages are offered and what they
 * are called, and which engine hears or photographs each one. Most tests feed a code or locale tag
 * to one lookup and compare the answer with a fixed expectation, so a change to a catalog or
 * engine table shows up here as a changed list. Names depend on the app-wide locale, which tests
 * switch with setLocale and the hook after each test puts back. The last test alone goes through
 * storage.
 */
import { setLocale } from '@/core/texts/texts';
import { kv } from '@/platform/storage/kv';

import type { SpeechModelAvailability } from '@/hearing/speechModel.types';
import { languagesForCountries, languagesForCountry } from '@/core/languages/countryLanguages';
import { isLanguageOfflineFor } from '@/core/languages/languageCapability';
import { offlineVoiceQuality } from '@/hearing/capability/offlineVoiceQuality';
import {
  isRtlLanguage,
  LANGUAGE_CATALOG,
  languageLabel,
  searchLanguages,
  supportedLanguageOr,
  SUPPORTED_LANGUAGE_COUNT,
  TRANSLATION_LANGUAGES,
} from '@/core/languages/languageCatalog';
import { languageName } from '@/core/languages/languageNames';
import { ocrEngineFor, paddlePackFor } from '@/reading/photoEngines';
import {
  speechAppLanguage,
  speechEngineFor,
  speechEnginesFor,
} from '@/hearing/engines/speechEngines';
import { matchPlatformLocale, speechLanguageFor } from '@/hearing/engines/speechLocales';
import { liveLanguages } from '@/core/languages/translationLanguages';

// The locale is shared state. Left at 'de' or 'ar', it would change the names that later tests
// compare.
afterEach(() => setLocale('en'));

test('every language has a name in the traveller’s own', () => {
  setLocale('de');
  // 'xx' is no known language, so its code comes back in place of a name.
  expect(['pt-BR', 'ms', 'xx'].map(languageName)).toEqual([
    'Portugiesisch (Brasilien)',
    'Malaiisch',
    'xx',
  ]);
  setLocale('ar');
  // An Arabic name holds no Latin letters, so one that does must have fallen back to another
  // language or to the bare code.
  const unnamed = LANGUAGE_CATALOG.filter(({ code }) => /[a-z]/i.test(languageName(code)));
  expect(unnamed).toEqual([]);
});

test('languages are offered only when the assistant and a photo reader know them', () => {
  // Both totals are fixed numbers: adding or dropping a language means changing them here on
  // purpose.
  expect(TRANSLATION_LANGUAGES).toHaveLength(60);
  expect(SUPPORTED_LANGUAGE_COUNT).toBe(52);
  expect(searchLanguages('chin').map(({ code }) => code)).toEqual(['zh', 'zh-TW', 'zh-HK']);
  // A code is found too, whatever its capitals.
  expect(searchLanguages('PT').map(({ code }) => code)).toEqual(['pt']);
  expect(searchLanguages('Hebrew')).toEqual([]);
  expect(['en-GB', 'is', 'km'].map((code) => isLanguageOfflineFor(code, 'dessa'))).toEqual([
    true,
    false,
    false,
  ]);
  // Greek waits for an engine that takes its graph, which Serbian doesn't need. Swahili has its own model.
  expect(['kn', 'el', 'sr', 'sw', 'de', 'am'].map(offlineVoiceQuality)).toEqual([
    ...['rough', 'rough', 'good', 'good', 'good', 'none'],
  ]);
  // The old code 'iw' counts as Hebrew, and an underscore separates as well as a hyphen. An empty
  // tag reads left to right.
  expect(['iw-IL', 'ar_EG', 'en', ''].map(isRtlLanguage)).toEqual([true, true, false, false]);
});

// A language that is offered stands as it is. Otherwise the app's language takes its place, cut
// down to an offered code ('pt-PT' gives 'pt'), unless it is the one to avoid: with 'en' avoided
// the answer is 'zh'. With nothing to go by it is 'en'.
test.each([
  ['ja', {}, 'ja'],
  ['he', { appLanguage: 'fr' }, 'fr'],
  ['', { appLanguage: 'en', avoid: 'en' }, 'zh'],
  ['', { appLanguage: 'pt-PT' }, 'pt'],
  ['xx', {}, 'en'],
])('in place of %p with %p stands %p', (language, otherwise, expected) => {
  expect(supportedLanguageOr(language, otherwise)).toBe(expected);
});

test('a language is called by its own name, but in English', () => {
  // With the app in English the label is the English name, and in any other locale tried here the
  // language's own. An unknown code is its own label.
  expect(languageLabel('zh-HK')).toBe('Chinese (Cantonese)');
  setLocale('zh');
  expect(languageLabel('zh-HK')).toBe('廣東話');
  expect(languageLabel('xx')).toBe('xx');
});

test('travellers meet the first language of every country before the second of any', () => {
  // Switzerland gives 'de' and Italy 'it' before Switzerland's second, 'fr', fills the last of the
  // three places.
  expect(languagesForCountries(['CH', 'IT'], { max: 3 })).toEqual(['de', 'it', 'fr']);
  expect(languagesForCountries(['ZA'], { max: 3 })).toEqual(['en', 'af', 'zu']);
  // Country codes are trimmed and may be in small letters. A country without an offered language
  // gives an empty list, not an error.
  expect([languagesForCountry(' lk'), languagesForCountry('KH')]).toEqual([['ta'], []]);
});

// A written script outweighs the region: 'zh-Hans-HK' is 'zh', though Hong Kong alone would
// suggest Cantonese. Without a script the region decides, as for 'zh-MO'. A language the app
// doesn't offer gives null, and so does an empty tag.
test.each([
  ['en_US', 'en'],
  ['pt-PT', 'pt'],
  ['es-419', 'es'],
  ['zh-Hant-TW', 'zh-TW'],
  ['zh-Hans-HK', 'zh'],
  ['zh-MO', 'zh-HK'],
  ['yue', 'zh-HK'],
  ['fil-PH', 'tl'],
  ['nn-NO', 'no'],
  ['he-IL', null],
  ['', null],
])('the tag %p means %p', (tag, expected) => {
  expect(speechAppLanguage(tag)).toBe(expected);
});

test('the best model on the phone hears a language', () => {
  // Nothing is installed, yet Swahili is listed as a language that needs a graph of its own. The
  // cases below each switch on just what they test.
  const none: SpeechModelAvailability = {
    senseVoice: false,
    whisper: false,
    whisperSw: false,
    omnilingual: false,
    omnilingualGraphs: [],
    graphLanguages: ['sw'],
  };
  const many = { ...none, omnilingual: true };
  expect(speechEngineFor('ja-JP', { ...none, whisper: true })).toBe('whisper');
  expect(speechEngineFor('ja-JP', { ...none, whisper: true, senseVoice: true })).toBe(
    'sense_voice',
  );
  expect(speechEngineFor('sw-KE', { ...many, whisperSw: true })).toBe('whisper_sw');
  expect(speechEngineFor('sw-KE', { ...many, omnilingualGraphs: ['sw'] })).toBe('omnilingual');
  // The omnilingual model is there but the Swahili graph isn't, so nothing can hear it. Serbian
  // isn't in graphLanguages and needs the model alone.
  expect(speechEngineFor('sw-KE', many)).toBeNull();
  expect(speechEngineFor('sr-RS', many)).toBe('omnilingual');
  // These lists are ordered by preference and don't depend on what is installed. The first entry
  // is the engine one would want, and Hebrew has none.
  expect(['ja', 'de', 'is', 'he'].map((tag) => speechEnginesFor(tag)[0])).toEqual([
    'sense_voice',
    'whisper',
    'omnilingual',
    undefined,
  ]);
  // Keeps the catalog and the engine tables in step: a language can't be offered for translation
  // unless some engine could hear it.
  expect(TRANSLATION_LANGUAGES.filter(({ code }) => !speechEnginesFor(code).length)).toEqual([]);
});

// The tag comes back as the platform spells it, since 'DE-DE' answers 'de_de'. A bare 'de' is
// preferred to another region's 'de-AT', Portuguese of the other country is accepted but marked as
// lower quality, and mainland Chinese is not served by 'zh-TW' at all.
test.each([
  ['en-US', ['en-IN', 'en-GB'], 'en-GB'],
  ['pt-BR', ['pt-PT'], 'pt-PT rough'],
  ['zh-CN', ['zh-TW'], null],
  ['zh-HK', ['yue-Hant-HK'], 'yue-Hant-HK'],
  ['de_de', ['DE-DE'], 'DE-DE exact'],
  ['de-DE', ['de-AT', 'de'], 'de'],
  ['he-IL', ['iw-IL'], 'iw-IL'],
  ['fil-PH', ['tl-PH'], 'tl-PH'],
  ['nb-NO', ['nn-NO'], 'nn-NO'],
  [' ', ['de'], null],
])('%p is served by one of %p: %p', (wanted, offered, expected) => {
  const match = matchPlatformLocale(wanted, offered);
  // Folds both flags into one string for the table. Without a match this stays null.
  const said =
    match && match.tag + (match.exact ? ' exact' : '') + (match.lowerQuality ? ' rough' : '');
  expect(said).toBe(expected);
  expect(speechLanguageFor('tl')).toBe('fil-PH');
});

// The third column is the pack of recognition data, which only the paddle rows have. An unknown
// language is still given to mlkit, while Hebrew has no engine.
test.each([
  ['hi', 'mlkit', undefined],
  ['ru', 'paddle', 'eslav'],
  ['bg', 'paddle', 'cyrillic'],
  ['ur', 'paddle', 'arabic'],
  ['he', undefined, undefined],
  ['xx', 'mlkit', undefined],
])('photos in %p are read by %p %p', (language, engine, pack) => {
  expect([ocrEngineFor(language), paddlePackFor(language)]).toEqual([engine, pack]);
});

test('a remembered pair of languages is repaired when the app no longer offers one', async () => {
  await liveLanguages.save('de', 'ja');
  // Puts a language that isn't offered into one half of the pair, as an older choice might have
  // left it. Values are stored as JSON, hence the quotes.
  await kv.set('translation_pref_live_user', JSON.stringify('mt'));
  expect(await liveLanguages.load()).toEqual({ sourceLang: 'en', targetLang: 'ja' });
  // Loading also writes the repaired half back, so the next load finds it right.
  expect(await kv.get('translation_pref_live_user')).toBe('"en"');
  // Half a pair is not completed by guessing: load answers null.
  await kv.remove('translation_pref_live_other');
  expect(await liveLanguages.load()).toBeNull();
});
