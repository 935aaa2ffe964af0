/*
 * Words the two prompts of the speech check and reads the verdict of the first. When two English
 * meanings differ, the second prompt asks for a new translation and names the meaning, the mistake
 * and the hints.
 */
import { promptLanguageName, userTurn } from '@/assistant/prompts';
import type { KeyWordHint } from './keyWords';

export const buildSameMeaningPrompt = (a: string, b: string): string =>
  `A: ${a}
B: ${b}
Do A and B say the same thing? Check every person, animal, object, number and place; ignore wording and grammar. Answer exactly: SAME or DIFFERENT`;

/**
 * Only the start of the answer counts, after any marks such as "**". Null means no clear verdict,
 * and the caller then keeps the first translation.
 */
export function parseSameMeaning(answer: string): 'same' | 'different' | null {
  if (/^\W*different/i.test(answer)) return 'different';
  return /^\W*same\b/i.test(answer) ? 'same' : null;
}

interface Retry {
  text: string;
  source: string;
  target: string;
  /** What the text says in English. */
  meaning: string;
  /** What the first translation says. */
  wrong: string;
  hints: KeyWordHint[];
}

const hintText = ({ english, translations }: KeyWordHint) =>
  `"${english}" = "${translations.join('" or "')}"`;

export function buildSpeechHintPrompt(retry: Retry): string {
  const [from, to] = [retry.source, retry.target].map(promptLanguageName);
  const words = retry.hints.map(hintText).join(', ');
  // Without hints `words` is empty, and so the whole sentence is left out.
  const hints = words && ` Use these ${to} words: ${words}.`;
  return userTurn(
    `Translate this ${from} text into ${to}. In English it means: "${retry.meaning}". An earlier translation was wrong: it said "${retry.wrong}".${hints} Keep every person, animal, object, number and place exactly. Give only the translation, written in ${to}. Format exactly as:\nTranslation: <translation>`,
    retry.text,
  );
}
