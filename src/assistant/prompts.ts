import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { modelManager } from './modelManager';

/** A prompt of one turn, with the marks that the active model knows. */
export function wrapUserTurn(instruction: string, content?: string): string {
  const turn = content === undefined ? instruction : `${instruction}\n\n${content}`;
  return modelManager.isNuviActive()
    ? `<|turn>user\n${turn}<turn|>\n<|turn>model\n`
    : `<start_of_turn>user\n${turn}<end_of_turn>\n<start_of_turn>model\n`;
}

/** How a prompt calls a language. */
export const promptLanguageName = (code: string): string => getLanguageByCode(code)?.name ?? code;
