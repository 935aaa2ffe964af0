import { getLanguageByCode } from '@/core/languages/languageCatalog';
import type { AssistantModel } from './assistantModels';

/** One turn of whoever asks, or a conversation: its first and its last turn are theirs. */
export type Prompt = string | readonly string[];

/** An instruction, and what it is about. */
export const userTurn = (instruction: string, content: string): string =>
  `${instruction}\n\n${content}`;

const MARKS: Record<AssistantModel, [string, string]> = {
  dessa: ['<start_of_turn>', '<end_of_turn>'],
  nuvi: ['<|turn>', '<turn|>'],
};

/** The turns with the marks that this model knows, up to where it has to go on. */
export function markTurns(prompt: Prompt, model: AssistantModel): string {
  const [begin, end] = MARKS[model];
  const turns = [prompt].flat().map((text, i) => `${i % 2 ? 'model' : 'user'}\n${text}${end}\n`);
  return [...turns, 'model\n'].map((turn) => begin + turn).join('');
}

/** How a prompt calls a language. */
export const promptLanguageName = (code: string): string => getLanguageByCode(code)?.name ?? code;
