export type Speaker = 'user' | 'other';

/** One thing that was said or written, in both languages. */
export interface TranslationTurn {
  id: string;
  originalText: string;
  /** Empty as long as there is none. */
  translatedText: string;
  sourceLanguage: string;
  targetLanguage: string;
  speaker: Speaker;
  timestamp: number;
  /** "unavailable" without any translated text: it waits for an assistant. */
  translationState?: 'pending' | 'streaming' | 'done' | 'unavailable';
  /** What was heard is still being checked. */
  captureState?: 'verifying';
}

/** A conversation as it is kept on the phone. */
export interface LiveTranslationSession {
  id: string;
  userLanguage: string;
  otherLanguage: string;
  turns: TranslationTurn[];
  startedAt: number;
  endedAt: number;
}
