import { storedValue } from '@/core/tools/stored';

import type { VoiceDownloadRow } from './voiceDownloadViews';

/** By the turn of the conversation. */
export type VoiceDownloadRows = Readonly<Record<string, VoiceDownloadRow>>;

const MOST = 100;

export const newestRows = (rows: VoiceDownloadRows): VoiceDownloadRows =>
  Object.fromEntries(
    Object.values(rows)
      .sort((a, b) => b.createdAt - a.createdAt)
      .slice(0, MOST)
      .map((row) => [row.historyId, row]),
  );

const isRow = (row: Partial<VoiceDownloadRow> | null): row is VoiceDownloadRow =>
  typeof row?.historyId === 'string' &&
  typeof row.reply?.verdict === 'string' &&
  typeof row.reply.command === 'string' &&
  Number.isFinite(row.createdAt);

export const storedRows = storedValue<VoiceDownloadRows>({
  key: 'voice_downloads_v1',
  read: (value) =>
    newestRows(
      Object.fromEntries(
        Object.entries(value as Record<string, Partial<VoiceDownloadRow> | null>)
          .filter((pair): pair is [string, VoiceDownloadRow] => isRow(pair[1]))
          .map(([historyId, row]) => [historyId, { ...row, historyId }]),
      ),
    ),
});
