/*
 * Builds the prompt for an ordinary translation. The instruction is put together from the task,
 * the glossary hints and, for speech, a warning about unfinished or misheard text. If a usable
 * former turn is given, the prompt becomes a short conversation with that turn as its example;
 * otherwise it is a single user turn.
 */
import { promptLanguageName, userTurn, type Prompt } from '../prompts';
import { glossaryInstruction, type GlossEntry } from './glossary';

export interface TranslationPromptOptions {
  /** The text is what somebody is saying. */
  speech?: boolean;
  glossary?: GlossEntry[];
  /** Shown to the model as an example. */
  previousTurn?: { source: string; translation: string };
}

/**
 * In characters after trimming, for the source and the translation each.
 */
const LONGEST_EXAMPLE = 300;

/** How a prompt calls the source, or null when it isn't known. */
export const sourceName = (code: string | undefined): string | null =>
  code && code !== 'auto' ? promptLanguageName(code) : null;

/**
 * Begins with a space because it is appended to the sentences before it.
 */
const SPEECH =
  ' The text is a transcript of live speech: it may hold recognition mistakes, lack punctuation or stop in the middle of a sentence.';

export function translationInstruction(
  source: string,
  target: string,
  { speech, glossary }: TranslationPromptOptions = {},
): string {
  const [from, to] = [sourceName(source), promptLanguageName(target)];
  const task = `You are a translator. Translate the text ${from ? `from ${from} ` : ''}to ${to}. Output only the translation: no reply, no explanation and nothing added.`;
  const spoken = `${SPEECH} Translate what the speaker meant as natural ${to}, leave an unfinished sentence unfinished and add nothing that the speaker did not say.`;
  return task + glossaryInstruction(glossary, to) + (speech ? spoken : '');
}

export function buildTranslationPrompt(
  text: string,
  source: string,
  target: string,
  options: TranslationPromptOptions = {},
): Prompt {
  const instruction = translationInstruction(source, target, options);
  // A missing turn gives two empty strings, which the check below refuses.
  const example = [options.previousTurn?.source, options.previousTurn?.translation].map(
    (part) => part?.trim() ?? '',
  );
  // A length of 0 is falsy, so an empty part rules the example out just as one that is too long
  // does.
  if (!example.every(({ length }) => length && length <= LONGEST_EXAMPLE))
    return userTurn(instruction, text);
  // User, model, user: the answer in the middle shows the form that the last one should take.
  return [userTurn(instruction, example[0]), example[1], text];
}
