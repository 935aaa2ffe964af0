import { createStateStore } from '@/core/tools/createStateStore';
import { folder } from '@/core/tools/folder';
import { settleAll } from '@/core/tools/settleAll';
import { files } from '@/platform/files/files';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import { createHistory } from './createHistory';
import type { LiveTranslationSession, TranslationTurn } from './liveSession.types';
import type { PictureTranslationResult } from './pictureResult.types';

let retentionDays = 10;

/** Until the app is started again. */
export function setRetentionDays(days: number): void {
  if (!(days >= 1 && days <= 365)) throw new Error('Retention days must be between 1 and 365');
  retentionDays = days;
}

const oldestDay = () => dateAfter(localToday(), -retentionDays)!;

const isText = (value: unknown) => typeof value === 'string' && value !== '';
const isTime = (value: unknown) => typeof value === 'number' && value > 0;

function refuse(isWrong: boolean, what: string): void {
  if (isWrong) throw new Error(`Invalid ${what}`);
}

/**
 * Nobody goes on with what was still being translated when the conversation was saved. Half a
 * translation can mislead, and without one it is translated when the conversation is opened again.
 */
function endedTurn({ captureState: _, ...turn }: TranslationTurn): TranslationTurn {
  const { translationState: state } = turn;
  if (state !== 'pending' && state !== 'streaming') return turn;
  return { ...turn, translatedText: '', translationState: 'unavailable' };
}

const conversations = createHistory<LiveTranslationSession>({
  key: 'translation_history_live:',
  check(session) {
    refuse(!isText(session.id), 'session: missing or invalid id');
    refuse(!isTime(session.startedAt), 'session: missing or invalid startedAt');
    refuse(!Array.isArray(session.turns), 'session: turns must be an array');
    return { ...session, turns: session.turns.map(endedTurn) };
  },
  timeOf: ({ startedAt }) => startedAt,
  // One that was opened again holds what was said today.
  lastTimeOf: ({ startedAt, turns }) => Math.max(startedAt, turns.at(-1)?.timestamp ?? 0),
  oldestDay,
});

const FOLDER = 'documents/translation-images';

/** The folder moves with updates of the app. A photo that lies elsewhere is the traveller's own. */
function copyOf({ imageUri }: PictureTranslationResult): string | null {
  const name = /\/translation-images\/([^/]+)$/.exec(imageUri)?.[1];
  return name ? `${folder(FOLDER)}/${name}` : null;
}

const pictures = createHistory<PictureTranslationResult>({
  key: 'translation_history_picture:',
  check(result) {
    refuse(!isText(result.id), 'translation result: missing or invalid id');
    refuse(!isTime(result.timestamp), 'translation result: missing or invalid timestamp');
    refuse(!isText(result.imageUri), 'translation result: missing or invalid imageUri');
    return result;
  },
  timeOf: ({ timestamp }) => timestamp,
  oldestDay,
  async removeFiles(result) {
    const path = result ? copyOf(result) : folder(FOLDER);
    if (path) await files.remove(path);
  },
});

const changes = createStateStore(null, { name: 'TranslationHistory' });

/** The conversations and photos that were translated in the last days. They are the account's. */
export const translationHistoryService = {
  onHistoryChange: changes.subscribeVoid,

  savePictureTranslation: (result: PictureTranslationResult): Promise<void> =>
    pictures.save(result).then(changes.notify),
  /** For what was still being found out when it was saved. What was cleared since stays away. */
  replacePictureTranslation: (result: PictureTranslationResult): Promise<void> =>
    pictures.replace(result).then(changes.notify),
  getPictureHistory: pictures.days,
  getPictureHistoryForDate: pictures.onDay,
  /** With the photos. */
  clearPictureHistory: (): Promise<void> => pictures.clear().then(changes.notify),

  async saveLiveSession(session: LiveTranslationSession): Promise<void> {
    if (session.turns.length === 0) return;
    await conversations.save(session);
    changes.notify();
  },
  /** For what was still being translated when it was saved. What was cleared since stays away. */
  updateLiveSession: (session: LiveTranslationSession): Promise<void> =>
    conversations.replace(session).then(changes.notify),
  getLiveHistory: conversations.days,
  getLiveHistoryForDate: conversations.onDay,
  clearLiveHistory: (): Promise<void> => conversations.clear().then(changes.notify),

  clearAllHistory: (): Promise<void> =>
    settleAll([pictures.clear(), conversations.clear()]).then(changes.notify),
};
