import { generateResponse } from '@/assistant/llmInferenceService';
import { modelManager } from '@/assistant/modelManager';
import { lookUp, type Dictionary } from '@/assistant/words/glossary';
import { inTargetScript } from '@/assistant/words/inTargetScript';
import { parseTranslationResponse } from '@/assistant/words/parseTranslationResponse';
import { translateText, TRANSLATION_TEMPERATURE } from '@/assistant/words/translateText';
import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { extractLanguageCode } from '@/core/texts/locales';
import { echoedKeyWords, missingKeyWords, type KeyWordHint } from './keyWords';
import {
  buildSameMeaningPrompt,
  buildSpeechHintPrompt,
  parseSameMeaning,
} from './speechCheckPrompts';

/** Room for the verdict only. */
const SAME_MEANING_MAX_TOKENS = 3;
/** A longer answer explains the word. */
const LONGEST_HINT = 4;

const isKnown = (code: string) =>
  !!(getLanguageByCode(code) ?? getLanguageByCode(extractLanguageCode(code)));

/**
 * Whether the end of a translation may replace what was streamed of it: then nothing should be spoken
 * before. Only the larger model can judge itself.
 */
export function checksSpeechTranslation(source: string, target: string): boolean {
  const [from, to] = [source, target].map(extractLanguageCode);
  return (
    modelManager.isNuviActive() && isKnown(source) && isKnown(target) && to !== 'en' && from !== to
  );
}

interface CheckOptions {
  /** From English into the target. */
  dictionary?: Dictionary;
  /** What the text says in English, if somebody knows. */
  englishMeaning?: string;
  signal?: AbortSignal;
}

/** A better translation, or null when the first one stands. */
async function checkSpeechTranslation(
  text: string,
  first: string,
  source: string,
  target: string,
  { dictionary, englishMeaning, signal }: CheckOptions,
): Promise<string | null> {
  const translate = async (what: string, from: string, to: string) =>
    (await translateText(what, from, to, { signal })).translatedText.trim();
  const ask = (prompt: string, maxTokens: number) =>
    generateResponse(prompt, { maxTokens, temperature: TRANSLATION_TEMPERATURE, signal });

  async function hintFor(english: string): Promise<KeyWordHint | null> {
    const known = dictionary && lookUp(dictionary, english);
    if (known) return { english, translations: known.slice(0, 2) };
    const word = (await translate(english, 'en', target)).replace(/[.!?。！？]+$/, '');
    const isWord = word && word.toLowerCase() !== english;
    return isWord && word.split(/\s+/).length <= LONGEST_HINT
      ? { english, translations: [word] }
      : null;
  }

  const isEnglish = extractLanguageCode(source) === 'en';
  const known = isEnglish ? text.trim() : englishMeaning?.trim();
  const meaning = known || (await translate(text, source, 'en'));
  const back = meaning && (await translate(first, target, 'en'));
  if (!back) return null;
  const verdict = await ask(buildSameMeaningPrompt(meaning, back), SAME_MEANING_MAX_TOKENS);
  if (parseSameMeaning(verdict) !== 'different') return null;
  const lost = missingKeyWords(meaning, back);
  if (!lost.length) return null;

  const hints: KeyWordHint[] = [];
  for (const word of lost) {
    const hint = await hintFor(word);
    if (hint) hints.push(hint);
  }
  const prompt = buildSpeechHintPrompt({ text, source, target, meaning, wrong: back, hints });
  const answer = await ask(prompt, Math.max(256, 2 * text.length));
  const second = inTargetScript(parseTranslationResponse(answer, text), target).trim();
  if (!second || second === first.trim()) return null;
  const secondBack = await translate(second, target, 'en');
  if (!secondBack) return null;
  const stillLost = new Set([
    ...missingKeyWords(meaning, secondBack),
    ...echoedKeyWords(lost, second, first, hints),
  ]);
  return stillLost.size < lost.length ? second : null;
}

/**
 * The translation, or a better one when it lost a person, an animal, a thing, a number or a place.
 * Fails only when it is stopped.
 */
export async function checkedSpeechTranslation(
  text: string,
  translation: string,
  source: string,
  target: string,
  options: CheckOptions = {},
): Promise<string> {
  const isChecked = text.trim() && translation.trim() && checksSpeechTranslation(source, target);
  if (!isChecked) return translation;
  try {
    return (
      (await checkSpeechTranslation(text, translation, source, target, options)) ?? translation
    );
  } catch (error) {
    if (options.signal?.aborted) throw error;
    console.warn('[LLM] Speech translation check failed; keeping the first translation:', error);
    return translation;
  }
}
