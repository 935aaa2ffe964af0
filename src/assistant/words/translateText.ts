import { generateResponse, type LlmGenerateOptions } from '../llmInferenceService';
import type { Prompt } from '../prompts';
import type { MenuAllergen } from './allergens';
import { inTargetScript } from './inTargetScript';
import { parseTranslationResponse } from './parseTranslationResponse';
import { buildTranslationPrompt, type TranslationPromptOptions } from './translationPrompt';

export const TRANSLATION_TEMPERATURE = 0.1;

export interface TextTranslationResult {
  originalText: string;
  /** Empty when the model gave none. */
  translatedText: string;
  targetLanguage: string;
  description?: string;
  ingredients?: string[];
  allergens?: MenuAllergen[];
  /** Of a table's row, one for each of its cells. */
  translatedCells?: string[];
}

export interface TranslateTextOptions extends Omit<
  LlmGenerateOptions,
  'maxTokens' | 'jsonSchema' | 'onPartialResult'
> {
  /** Hears the whole translation so far. */
  onPartialResult?: (text: string) => void;
  promptOptions?: TranslationPromptOptions;
}

/** Asks the model and reads its answer, and on the way what there is of it. */
export async function askAndRead(
  prompt: Prompt,
  maxTokens: number,
  { promptOptions: _, onPartialResult, ...options }: TranslateTextOptions,
  read: (answer: string) => string,
): Promise<string> {
  let soFar = '';
  return generateResponse(prompt, {
    temperature: TRANSLATION_TEMPERATURE,
    ...options,
    maxTokens,
    onPartialResult: onPartialResult && ((piece) => onPartialResult(read((soFar += piece)))),
  });
}

/** Of a text in any language ("auto") or a known one. Fails when the request does. */
export async function translateText(
  text: string,
  source: string,
  target: string,
  options: TranslateTextOptions = {},
): Promise<TextTranslationResult> {
  const read = (answer: string) => inTargetScript(parseTranslationResponse(answer, text), target);
  const prompt = buildTranslationPrompt(text, source, target, options.promptOptions);
  const answer = await askAndRead(prompt, Math.max(256, 2 * text.length), options, read);
  return { originalText: text, translatedText: read(answer), targetLanguage: target };
}
