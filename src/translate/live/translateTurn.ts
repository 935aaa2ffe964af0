import { AssistantModelRequiredError } from '@/assistant/llmInferenceService';
import { translateConversationLine, type LineOptions } from '../lines/translateConversationLine';
import { throttleStreamUpdates } from '../lines/throttleStreamUpdates';
import type { TranslationTurn } from '../kept/liveSession.types';
import type { Conversation } from './conversation';
import { liveState, type Direction } from './liveState';

/** What was said just before helps the model along, unless it couldn't translate it. */
export const exampleOf = (source: string, translation?: string | null) =>
  translation && translation !== source ? { source, translation } : undefined;

interface TurnTranslation {
  /** Missing when it failed: then the words stand for themselves, and nobody speaks them. */
  translation?: string;
  isModelMissing?: true;
}

/** How a turn stands that was translated as a whole. Without an assistant it waits for one. */
export function outcomeOf(
  { originalText }: Pick<TranslationTurn, 'originalText'>,
  { translation, isModelMissing }: TurnTranslation,
) {
  const translatedText = isModelMissing ? '' : (translation ?? originalText);
  return { translatedText, translationState: translation ? 'done' : 'unavailable' } as const;
}

/** Fails only when the signal has ended it. */
export async function translateTurn(
  conversation: Conversation,
  text: string,
  { sourceLanguage, targetLanguage }: Direction,
  options: LineOptions & { signal: AbortSignal },
): Promise<TurnTranslation> {
  try {
    const translation = await translateConversationLine(
      text,
      sourceLanguage,
      targetLanguage,
      options,
    );
    if (translation.trim()) return { translation };
    console.warn('[LiveTranslation] Empty translation, keeping the original text');
  } catch (error) {
    if (options.signal.aborted) throw error;
    if (error instanceof AssistantModelRequiredError) {
      if (conversation.isOpen()) liveState.setState({ needsAssistantDownload: true });
      return { isModelMissing: true };
    }
    console.error('[LiveTranslation] Translation failed:', error);
  }
  return {};
}

/** Translates a turn of which nothing more comes, while it is shown. */
export async function translateWhole(
  conversation: Conversation,
  turn: TranslationTurn,
  promptOptions?: LineOptions['promptOptions'],
): Promise<TurnTranslation> {
  const show = (change: Partial<TranslationTurn>) => conversation.change(turn.id, change);
  let answer: TurnTranslation = {};
  await conversation.work(async (signal) => {
    answer = await translateTurn(conversation, turn.originalText, turn, {
      signal,
      promptOptions,
      onPartialResult: throttleStreamUpdates((translatedText) => show({ translatedText })),
    });
    show(outcomeOf(turn, answer));
  });
  return answer;
}
