import { voiceSupportOf } from '@/core/languages/languageCapability';
import { TRANSLATION_LANGUAGES } from '@/core/languages/languageCatalog';
import type { SpeechModelAvailability, SpeechModelEngine } from '../speechModel.types';
import { normalizeLocaleTag } from './speechLocales';

const ENGINES: [SpeechModelEngine[], string][] = [
  [['sense_voice', 'whisper'], 'zh zh-TW ja ko zh-HK en en-GB en-AU'],
  [
    ['whisper'],
    'es es-MX es-AR fr fr-CA de ar it pt pt-BR pl ru th vi id ms tl nl ca sv no fi ro uk tr ur gl da cs sk hr',
  ],
  // The model of many languages needs a graph for it, which the engine doesn't take yet.
  [['whisper_sw', 'omnilingual'], 'sw'],
  [['omnilingual'], 'is bg sr fa kn sl lv et be af hi el hu ne mr ta te lt zu xh'],
];
/** The own engines that hear each language, the best first. */
const enginesOf = new Map(
  ENGINES.flatMap(([engines, languages]) => languages.split(' ').map((code) => [code, engines])),
);

const MODELS = {
  sense_voice: { model: 'sense-voice', has: 'senseVoice' },
  whisper: { model: 'whisper-small', has: 'whisper' },
  whisper_sw: { model: 'whisper-small-sw', has: 'whisperSw' },
  omnilingual: { model: 'omnilingual', has: 'omnilingual' },
} as const;

type SpeechModelId = (typeof MODELS)[SpeechModelEngine]['model'];
export const speechModelForEngine = (engine: SpeechModelEngine): SpeechModelId =>
  MODELS[engine].model;

const ALIASES = new Map(
  Object.entries({ yue: 'zh-HK', cmn: 'zh', fil: 'tl', nb: 'no', nn: 'no', in: 'id' }),
);
const keys = new Map<string, string>();
for (const { speechCode, code } of TRANSLATION_LANGUAGES) {
  const spoken = speechCode.toLowerCase();
  if (!keys.has(spoken)) keys.set(spoken, code);
}
for (const { code } of TRANSLATION_LANGUAGES) keys.set(code.toLowerCase(), code);

function chinese(base: string, parts: string[]): string {
  if (base === 'zh-HK' || parts.includes('hk') || parts.includes('mo')) {
    return parts.includes('hans') ? 'zh' : 'zh-HK';
  }
  return parts.includes('hant') || parts.includes('tw') ? 'zh-TW' : 'zh';
}

/** The app's language for any tag of a recogniser or phone: "zh-TW" for "zh-Hant-TW". */
export function speechAppLanguage(tag: string | null | undefined): string | null {
  const plain = normalizeLocaleTag(tag ?? '');
  const known = keys.get(plain);
  if (known) return known;
  const [first, ...parts] = plain.split('-');
  const base = ALIASES.get(first) ?? first;
  if (base === 'zh' || base === 'zh-HK') return chinese(base, parts);
  return keys.get(base) ?? null;
}

export function speechEnginesFor(tag: string): SpeechModelEngine[] {
  const key = speechAppLanguage(tag);
  return key && voiceSupportOf(key) !== 'none' ? (enginesOf.get(key) ?? []) : [];
}

/** Can the model of many languages hear this one with the help of its graph? */
export function omnilingualGraphOn(tag: string, there: SpeechModelAvailability): boolean {
  const key = speechAppLanguage(tag);
  return !!key && there.omnilingual && there.omnilingualGraphs.includes(key);
}

/**
 * The best engine among those on the phone. A language that has a graph is never heard without it:
 * what comes out is worse than nothing.
 */
export function speechEngineFor(
  tag: string,
  there: SpeechModelAvailability,
): SpeechModelEngine | null {
  const hasGraph = there.graphLanguages.includes(speechAppLanguage(tag) ?? '');
  const graphOn = omnilingualGraphOn(tag, there);
  const usable = speechEnginesFor(tag).filter(
    (engine) => there[MODELS[engine].has] && (engine !== 'omnilingual' || !hasGraph || graphOn),
  );
  return usable.find((engine) => engine !== 'omnilingual' || graphOn) ?? usable[0] ?? null;
}
