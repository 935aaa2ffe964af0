import { AssistantModelRequiredError, initializeLlm } from '@/assistant/llmInferenceService';
import { modelManager } from '@/assistant/modelManager';
import { glossaryFor } from '@/assistant/words/glossary';
import { translateText, type TranslateTextOptions } from '@/assistant/words/translateText';
import { extractLanguageCode } from '@/core/texts/locales';
import { splitAtSentenceBoundaries } from '@/hearing/words/cutPoints';
import { joinTextParts } from '@/hearing/words/joinText';
import { conversationRoute } from './conversationRoute';
import { englishDictionaryFor } from './englishDictionary';
import { checkedSpeechTranslation } from './speechCheck';

export type LineOptions = Pick<TranslateTextOptions, 'onPartialResult' | 'signal'> & {
  promptOptions?: Omit<NonNullable<TranslateTextOptions['promptOptions']>, 'glossary'>;
  /** Others wait: it goes straight and not by way of English, and what is left of its check is left out. */
  hurry?: AbortSignal;
};

/** In every script, the model has room for such a text, its translation and all that checks it. */
const LONGEST_PIECE = 500;

/**
 * One line of a conversation in the other language; empty when the model gave nothing. Fails without
 * a model, when it is stopped and when the model fails: never is the line itself its translation.
 */
export async function translateConversationLine(
  text: string,
  source: string,
  target: string,
  { onPartialResult, ...options }: LineOptions = {},
): Promise<string> {
  const done: string[] = [];
  const joined = (...more: string[]) => joinTextParts([...done, ...more], target);
  let isTranslated = false;
  for (const piece of splitAtSentenceBoundaries(text, LONGEST_PIECE)) {
    const translation = await translatePiece(piece, source, target, {
      ...options,
      onPartialResult: onPartialResult && ((partial) => onPartialResult(joined(partial))),
    });
    isTranslated ||= !!translation;
    done.push(translation || piece);
  }
  return isTranslated ? joined() : '';
}

async function translatePiece(
  text: string,
  source: string,
  target: string,
  { onPartialResult, promptOptions, signal, hurry }: LineOptions,
): Promise<string> {
  // The way depends on the model that answers.
  if (!(await initializeLlm())) throw new AssistantModelRequiredError();
  const isLargerModel = modelManager.isNuviActive();
  const { pivot, hintLanguage } = conversationRoute(source, target, isLargerModel);
  const dictionary = isLargerModel ? await englishDictionaryFor(target) : undefined;
  const glossaryOf = (english: string) =>
    hintLanguage ? glossaryFor(english, 'en', dictionary) : undefined;
  const translate = async (what: string, from: string, to: string, options: TranslateTextOptions) =>
    (await translateText(what, from, to, { ...options, signal })).translatedText;

  let englishMeaning: string | undefined;
  let translation = '';
  if (pivot && !hurry?.aborted) {
    const speech = promptOptions?.speech;
    englishMeaning = (await translate(text, source, 'en', { promptOptions: { speech } })).trim();
    if (englishMeaning)
      translation = await translate(englishMeaning, 'en', target, {
        promptOptions: { glossary: glossaryOf(englishMeaning) },
        onPartialResult,
      });
  }
  if (!translation.trim()) {
    englishMeaning = undefined;
    const glossary = extractLanguageCode(source) === 'en' ? glossaryOf(text) : undefined;
    translation = await translate(text, source, target, {
      promptOptions: { ...promptOptions, glossary },
      onPartialResult,
    });
  }
  if (!translation.trim()) return '';
  const options = { dictionary, englishMeaning, signal: hurry ?? signal };
  return checkedSpeechTranslation(text, translation, source, target, options).catch((error) => {
    if (signal?.aborted || !hurry?.aborted) throw error;
    return translation;
  });
}
