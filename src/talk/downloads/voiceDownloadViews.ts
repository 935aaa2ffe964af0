import { MODEL_CONFIGS } from '@/assistant/assistantModels';
import type { AssistantModelState } from '@/assistant/modelState';
import { classifyDownloadError, type DownloadErrorKind } from '@/core/downloads/downloadError';
import type { TripRef } from '@/records/tripAddress';
import type { DownloadCenterItem } from '@/saving/center/downloadCenter';
import type { TripDownloadEntry } from '@/saving/download/tripDownloads';

import type {
  VoiceDownloadTarget,
  VoiceDownloadVerdict,
  VoiceDownloadView,
} from '../commands/command.types';
import { tripOf, unfinishedItemOf } from './downloadTarget';

/** How a download came to its end. */
interface VoiceDownloadOutcome extends Pick<
  VoiceDownloadView,
  'error' | 'bytesNeeded' | 'bytesFree' | 'progress'
> {
  status: 'done' | 'cancelled' | 'failed';
  at: number;
  errorKind?: DownloadErrorKind;
}

/** A turn of the conversation that led to downloads. */
export interface VoiceDownloadRow {
  historyId: string;
  reply: VoiceDownloadVerdict;
  createdAt: number;
  outcome?: VoiceDownloadOutcome;
}

/** Where it is seen how downloads stand. */
export interface DownloadSources {
  items: readonly DownloadCenterItem[];
  models: AssistantModelState;
  downloadOf: (trip: TripRef) => TripDownloadEntry | null;
}

const LIVE: readonly string[] = [
  'started',
  'updating',
  'running',
  'resumed',
  'queued_wifi',
] satisfies VoiceDownloadVerdict['verdict'][];

/** Something is on its way, and is followed to its end. */
export const isLiveVerdict = (verdict: string): boolean => LIVE.includes(verdict);

export const isFollowed = ({ reply }: VoiceDownloadRow): boolean =>
  !!reply.target && isLiveVerdict(reply.verdict);

const IDLE: VoiceDownloadView = { state: 'idle' };
const DONE: VoiceDownloadView = { state: 'done', progress: 100 };

function viewOfItem(item: DownloadCenterItem): VoiceDownloadView {
  const { status, progress, stage, bytesDone, bytesTotal, interrupted } = item;
  const { errorKind, error, bytesNeeded, bytesFree } = item;
  return {
    state: status as VoiceDownloadView['state'],
    progress,
    stage,
    bytesDone,
    bytesTotal,
    interrupted,
    errorKind,
    error,
    bytesNeeded,
    bytesFree,
  };
}

function tripView(trip: TripRef, item: DownloadCenterItem | undefined, sources: DownloadSources) {
  const entry = sources.downloadOf(trip);
  const progress = Math.round(entry?.progress.overallProgress ?? 0);
  if (entry?.status === 'downloading')
    return { state: 'running', progress, stage: entry.progress.stage } as const;
  if (entry?.status === 'cancelling') return { state: 'cancelled' } as const;
  if (item) return viewOfItem(item);
  if (entry?.status === 'complete') return DONE;
  if (entry?.status === 'cancelled') return { state: 'cancelled' } as const;
  if (entry?.status !== 'failed') return IDLE;
  const { errorKind, error, bytesNeeded, bytesFree } = entry.result ?? {};
  return {
    state: 'failed',
    errorKind: errorKind ?? classifyDownloadError(error),
    error,
    bytesNeeded,
    bytesFree,
    progress,
  } as const;
}

/** How the download of a target stands now; "idle" when nothing tells of it. */
function liveTargetView(target: VoiceDownloadTarget, sources: DownloadSources): VoiceDownloadView {
  const unfinished = unfinishedItemOf(target, sources.items);
  if (target.kind === 'trip') return tripView(tripOf(target), unfinished, sources);
  const { downloadProgress, errorKind, ...states } = sources.models;
  const state = states[`${target.model}State`];
  if (state === 'ready') return DONE;
  if (state === 'downloading') {
    const part = Math.min(1, Math.max(0, downloadProgress));
    const bytesTotal = MODEL_CONFIGS[target.model].file.bytes;
    const bytesDone = Math.round(bytesTotal * part);
    return { state: 'running', progress: Math.round(part * 100), bytesDone, bytesTotal };
  }
  if (unfinished) return viewOfItem(unfinished);
  return state === 'error' ? { state: 'failed', errorKind: errorKind ?? 'unknown' } : IDLE;
}

function viewOfOutcome({ status, at: _, ...rest }: VoiceDownloadOutcome): VoiceDownloadView {
  return { state: status, ...rest };
}

export function deriveRowView(row: VoiceDownloadRow, sources: DownloadSources): VoiceDownloadView {
  const { reply, outcome } = row;
  if (reply.verdict === 'status') {
    const items = (reply.items ?? []).map((item) => {
      const now = liveTargetView(item.target, sources);
      const { status: state, progress, bytesDone, bytesTotal } = item;
      const then = { state, progress, bytesDone, bytesTotal };
      return { item, view: now.state === 'idle' ? then : now };
    });
    return { state: 'idle', items };
  }
  if (outcome?.status === 'done') return DONE;
  if (!reply.target || !isLiveVerdict(reply.verdict)) return IDLE;
  const now = liveTargetView(reply.target, sources);
  return now.state === 'idle' && outcome ? viewOfOutcome(outcome) : now;
}

/** What a view says about the end. An end that is told again keeps its time. */
export function outcomeAfter(
  { outcome }: VoiceDownloadRow,
  view: VoiceDownloadView,
  now: number,
): VoiceDownloadOutcome | undefined {
  const { state, errorKind, error, bytesNeeded, bytesFree, progress } = view;
  if (state !== 'done' && state !== 'cancelled' && state !== 'failed') return outcome;
  const at = outcome?.status === state ? outcome.at : now;
  if (state !== 'failed') return { status: state, at };
  return { status: state, at, errorKind, error, bytesNeeded, bytesFree, progress };
}
