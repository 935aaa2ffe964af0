/*
 * Builds the card for a download that is under way or paused. The part ids come from the
 * unfinished run, or from whatever is running when there is none. Those ids decide the overall
 * percentage, whether bytes are shown and which rows are asked for.
 */
import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { storeTexts } from '@/core/downloads/storeTexts';

import type { RunPart } from '../run/offlineRun.types';
import { offlineTexts } from '../offlineTexts';
import { saveTexts } from '../saveTexts';
import type { CardParts } from './cardParts';
import type { RunningCard } from './offlineCard.types';
import type { OfflineDownloadState } from './offlineDownloadState';
import { offerTexts } from './offerTexts';
import { statusRows } from './statusRows';

const { t } = offerTexts;
const ENDED = ['done', 'failed', 'cancelled'];

/** Weighed by size, so that a small trip doesn't look like half of a large assistant. */
function progressOf(ids: readonly RunPart[], state: OfflineDownloadState, { partOf }: CardParts) {
  const run = state.run?.status === 'finished' ? undefined : state.run;
  function fractionOf(id: RunPart): number {
    const part = partOf(id);
    // Failed and cancelled parts count as full too, as does an id without a part. Otherwise the
    // total could never reach 100 after one of them has dropped out.
    if (ENDED.includes(run?.state[id] ?? '') || !part || part.status === 'ready') return 1;
    return part.status === 'running' || part.status === 'paused' ? part.progress : 0;
  }
  // The sizes noted in the run come first. With weights 100 and 300, the first ended and the
  // second half way, 250 of 400 gives 63 percent.
  const parts = ids.map((id) => ({
    weight: run?.bytes[id] ?? partOf(id)?.bytes ?? 0,
    fraction: fractionOf(id),
  }));
  const total = parts.reduce((sum, { weight }) => sum + weight, 0);
  const done = parts.reduce((sum, { weight, fraction }) => sum + weight * fraction, 0);
  // Used when the sizes add up to zero, so that nothing is divided by it: fractions 1 and 0 give
  // 50 percent. The divisor 1 makes an empty list 0 instead of NaN.
  const mean = parts.reduce((sum, { fraction }) => sum + fraction, 0) / (parts.length || 1);
  return { total, done, percent: Math.round((total ? done / total : mean) * 100) };
}

function titleOf(
  { run, trip, assistant, offline }: OfflineDownloadState,
  isPaused: boolean,
  percent: number,
) {
  // The first reason that holds is the one shown, so a paused download says so even when the phone
  // is also offline.
  if (isPaused) return t('offlineDownload.paused', { percent });
  if (trip.queued) return offlineTexts.t('downloadCenter.trip_waiting');
  if (offline) return storeTexts.t('downloadCenter.waits_for_network', { percent });
  return run?.waitsForWifi || assistant?.part.waitsForWifi
    ? storeTexts.t('downloadCenter.waits_for_wifi', { percent })
    : t('offlineDownload.downloading', { percent });
}

export function runningCard(
  phase: RunningCard['phase'],
  state: OfflineDownloadState,
  parts: CardParts,
): RunningCard {
  const { run, trip } = state;
  const running = [trip, ...parts.extras].filter(({ status }) => status === 'running');
  const ids = run && run.status !== 'finished' ? run.parts : running.map(({ id }) => id);
  const { total, done, percent } = progressOf(ids, state, parts);
  const isPaused = phase === 'paused';
  return {
    phase,
    body: isPaused
      ? t(percent ? 'offlineDownload.body_paused' : 'offlineDownload.body_paused_early')
      : saveTexts.t('offlineDownload.body_downloading'),
    progress: {
      percent,
      title: titleOf(state, isPaused, percent),
      // How much a trip takes is only known once it is there.
      ...(!ids.includes('trip') && {
        bytes: t('offlineDownload.bytes_of', {
          done: formatDownloadBytes(done),
          total: formatDownloadBytes(total),
        }),
      }),
    },
    rows: statusRows(ids, parts, run?.status === 'finished' ? undefined : run, false),
  };
}
