import { generateResponse, type LlmGenerateOptions } from '../llmInferenceService';
import {
  isTemplatePlaceholder,
  parseContextualResponse,
  type ContextualResponse,
} from './parseContextualResponse';
import {
  buildMenuDetailsPrompt,
  buildMenuGlossPrompt,
  buildMenuHintPrompt,
  buildMenuSelfCheckPrompt,
} from './photoPrompts';
import { TRANSLATION_TEMPERATURE } from './translateText';
import { menuNameMaxTokens } from './translateWithContext';

/** Room for the verdict only. */
export const MENU_SELF_CHECK_MAX_TOKENS = 3;

type Options = Omit<LlmGenerateOptions, 'maxTokens' | 'temperature'>;

export function parseMenuSelfCheck(answer: string): 'ok' | 'wrong' | null {
  if (/^\W*wrong/i.test(answer)) return 'wrong';
  return /^\W*ok\b/i.test(answer) ? 'ok' : null;
}

/** A better name by way of English, or null when the name stands. */
export async function verifyMenuName(
  text: string,
  name: string,
  source: string,
  target: string,
  options: Options = {},
): Promise<string | null> {
  const ask = (prompt: string, maxTokens: number) =>
    generateResponse(prompt, { ...options, maxTokens, temperature: TRANSLATION_TEMPERATURE });
  const askName = async (prompt: string) =>
    parseContextualResponse(await ask(prompt, menuNameMaxTokens(text)), {
      source: text,
      nameOnly: true,
    }).translatedText.trim();

  const check = buildMenuSelfCheckPrompt(text, name, source, target);
  if (parseMenuSelfCheck(await ask(check, MENU_SELF_CHECK_MAX_TOKENS)) !== 'wrong') return null;
  const gloss = await askName(buildMenuGlossPrompt(text));
  if (!gloss) return null;
  const fix = await askName(buildMenuHintPrompt(text, gloss, source, target));
  return fix && fix !== name.trim() ? fix : null;
}

/** The list of allergens is whole only when the answer goes on after it. */
const ALLERGENS = /\bcontains\b[ *]*[:：]([^]*?)\bmay contain\b[ *]*[:：]/i;

interface DishDetails extends Omit<ContextualResponse, 'translatedText'> {
  /** Without "checked", a dish that lists no allergens may have some. */
  allergenCheck: 'checked' | 'unchecked';
}

/** What a dish is and what is in it. */
export async function describeMenuItem(
  text: string,
  name: string,
  target: string,
  options: Options = {},
): Promise<DishDetails> {
  const answer = await generateResponse(buildMenuDetailsPrompt(text, name, target), {
    ...options,
    maxTokens: 192,
    temperature: TRANSLATION_TEMPERATURE,
  });
  const { translatedText: _, ...details } = parseContextualResponse(
    `Translation: ${name}\n${answer}`,
    { target },
  );
  const listed = ALLERGENS.exec(answer)?.[1] ?? '';
  const isChecked = /\p{L}/u.test(listed) && !isTemplatePlaceholder(listed);
  return { ...details, allergenCheck: isChecked ? 'checked' : 'unchecked' };
}
