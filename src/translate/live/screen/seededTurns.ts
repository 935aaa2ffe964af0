/*
 * Makes up a conversation that alternates between English and Japanese, begins with the user and
 * runs from the oldest turn to the newest.
 */
import type { TranslationTurn } from '@/translate/kept/liveSession.types';

/** A conversation to try things with: two people at a station, half a minute a turn. */
export const seededTurns = (length: number, now = Date.now()): TranslationTurn[] =>
  Array.from({ length }, (_, i) => {
    const n = i + 1;
    // With a length of 3 the turns lie 90, 60 and 30 seconds before now, so none is stamped with
    // now itself.
    const turn = { id: `seed-turn-${n}`, timestamp: now - (length - i) * 30_000 };
    return i % 2
      ? {
          ...turn,
          speaker: 'other',
          originalText: `ターン${n}：改札の右側にあります。`,
          translatedText: `Turn ${n}: it is to the right of the gate.`,
          sourceLanguage: 'ja',
          targetLanguage: 'en',
        }
      : {
          ...turn,
          speaker: 'user',
          originalText: `Turn ${n}: where is the ticket machine for the Kyoto train?`,
          translatedText: `ターン${n}：京都行きの券売機はどこですか？`,
          sourceLanguage: 'en',
          targetLanguage: 'ja',
        };
  });
