/*
 * Answers what the phone can do offline in a language, by its catalogue entry.
 */
import {
  baseOf,
  getLanguageByCode,
  isLanguageSupported,
  type AssistantModel,
} from './languageCatalog';

/** Does the assistant understand this language without a network? */
export function isLanguageOfflineFor(code: string, model: AssistantModel): boolean {
  const serves = (each: string) => !!getLanguageByCode(each)?.models.includes(model);
  // "pt-BR" passes only if both it and "pt" list the model.
  return isLanguageSupported(code) && serves(code) && serves(baseOf(code));
}

export const voiceSupportOf = (code: string) =>
  isLanguageSupported(code) ? getLanguageByCode(code)!.voice : 'none';
