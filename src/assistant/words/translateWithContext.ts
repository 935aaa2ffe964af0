/*
 * Finds out what kind of text a photo shows and translates it in the way that suits this kind.
 * Menus and signs get a prompt whose answer has labelled fields, documents are read as plain text,
 * and labels and general texts take the ordinary translation. A long document is cut at sentence
 * boundaries and its pieces are translated one after another. A failed request for the kind falls
 * back to "general", while a failed translation reaches the caller.
 */
import { splitAtSentenceBoundaries } from '@/hearing/words/cutPoints';
import { joinTextParts } from '@/hearing/words/joinText';
import { generateResponse } from '../llmInferenceService';
import { parseContextualResponse, readPlainAnswer } from './parseContextualResponse';
import {
  buildContentAnalysisPrompt,
  buildContextualTranslationPrompt,
  buildMenuNamePrompt,
  type PhotoContentType,
} from './photoPrompts';
import {
  askAndRead,
  translateText,
  type TextTranslationResult,
  type TranslateTextOptions,
} from './translateText';

/**
 * Serves both as the length above which a document is split and as the size given to the splitter.
 */
export const DOCUMENT_CHUNK_CHARS = 280;

interface ContextualOptions extends TranslateTextOptions {
  /** False asks for no more than the name of a menu's line. */
  menuDetails?: boolean;
}

/**
 * The order decides when an answer names several kinds: "menu or sign" gives "menu".
 */
const TYPES: PhotoContentType[] = ['menu', 'sign', 'label', 'document', 'general'];

/** What kind of text a photo shows. "general" when nobody can tell. */
export async function analyzeContentType(
  text: string,
  { signal }: Pick<TranslateTextOptions, 'signal'> = {},
): Promise<PhotoContentType> {
  try {
    const options = { maxTokens: 10, temperature: 0.1, signal };
    const answer = await generateResponse(buildContentAnalysisPrompt(text), options);
    // Dropping all but a to z removes spaces, punctuation and markup around the word, so " Menu."
    // is found.
    const word = answer.toLowerCase().replace(/[^a-z]/g, '');
    return TYPES.find((type) => word.includes(type)) ?? 'general';
  } catch (error) {
    console.warn('[LLM] Content analysis failed, defaulting to general:', error);
    return 'general';
  }
}

/**
 * Four characters give the minimum of 32, twenty give 60.
 */
export const menuNameMaxTokens = (text: string): number => Math.max(32, 3 * text.length);

/** A text from a photo, as its kind asks for. Fails when the request does. */
export async function translateWithContext(
  text: string,
  source: string,
  target: string,
  type: PhotoContentType,
  { menuDetails, ...options }: ContextualOptions = {},
): Promise<TextTranslationResult> {
  const isDocument = type === 'document';
  if (type !== 'menu' && type !== 'sign' && !isDocument)
    return translateText(text, source, target, options);
  if (isDocument && text.length > DOCUMENT_CHUNK_CHARS)
    return translateLongDocument(text, source, target, options);

  // Only an explicit false leaves the details out; undefined asks for them.
  const nameOnly = type === 'menu' && menuDetails === false;
  const prompt = nameOnly
    ? buildMenuNamePrompt(text, target, source)
    : buildContextualTranslationPrompt(text, source, target, type);
  // Menus and signs get more room than documents because their answers may hold further fields. A
  // menu text of 200 characters gets 800 tokens, one of 100 gets the minimum of 512.
  const maxTokens = nameOnly
    ? menuNameMaxTokens(text)
    : Math.max(512, (isDocument ? 3 : 4) * text.length);
  // Reads the finished answer as well as each unfinished one, so it has to cope with text that
  // stops anywhere.
  const read = (answer: string) =>
    isDocument
      ? { translatedText: readPlainAnswer(answer, text) }
      : parseContextualResponse(answer, { source: text, target, nameOnly });
  // While the answer is still "Trans" or "Translation:", the listener hears an empty text instead
  // of the label.
  const answer = await askAndRead(prompt, maxTokens, options, (soFar) =>
    // The name of the first field is no translation yet.
    'translation:'.startsWith(soFar.trim().toLowerCase()) ? '' : read(soFar).translatedText,
  );
  return { originalText: text, targetLanguage: target, ...read(answer) };
}

/** Piece by piece, each with the one before it as an example. */
export async function translateLongDocument(
  text: string,
  source: string,
  target: string,
  { onPartialResult, ...options }: TranslateTextOptions = {},
): Promise<TextTranslationResult> {
  const done: string[] = [];
  // Puts the finished pieces before the new one, so that a listener hears the whole document so
  // far and not just the current piece.
  const joined = (...more: string[]) => joinTextParts([...done, ...more], target);
  let previousTurn: { source: string; translation: string } | undefined;
  // The pieces can't be asked for at the same time, because each prompt needs the translation of
  // the piece before.
  for (const chunk of splitAtSentenceBoundaries(text, DOCUMENT_CHUNK_CHARS)) {
    const { translatedText } = await translateText(chunk, source, target, {
      ...options,
      promptOptions: { previousTurn },
      onPartialResult: onPartialResult && ((partial) => onPartialResult(joined(partial))),
    });
    // An empty answer leaves the source piece in its place, so the document has no gap.
    const translation = translatedText || chunk;
    // A piece that came back unchanged is no example, as it would show the model that repeating
    // the source is fine.
    previousTurn = translation === chunk ? undefined : { source: chunk, translation };
    done.push(translation);
  }
  return { originalText: text, translatedText: joined(), targetLanguage: target };
}
