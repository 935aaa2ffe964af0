import { failureOf } from '@/core/client/failure';
import { modelManager } from '@/assistant/modelManager';
import { queueAssistantForWifi } from '@/assistant/wifiQueue';
import { classifyDownloadError, type SpaceNeeded } from '@/core/downloads/downloadError';
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { keepStored } from '@/core/tools/keepStored';
import { clock } from '@/platform/clock/clock';
import type { TripRef } from '@/records/tripAddress';
import {
  getDownloadCenterSnapshot,
  initDownloadCenter,
  isDownloadCenterReady,
  resumeItem,
  saveTrip,
  startAssistant,
  subscribeToDownloadCenter,
} from '@/saving/center/downloadCenter';
import { getTripDownload } from '@/saving/download/tripDownloads';
import { tripCache } from '@/trips/copies/tripCache';

import type {
  VoiceDownloadTarget,
  VoiceDownloadVerdict,
  VoiceDownloadView,
} from '../commands/command.types';
import { savableOf, tripOf, unfinishedItemOf } from './downloadTarget';
import { newestRows, storedRows, type VoiceDownloadRows } from './storedRows';
import {
  deriveRowView,
  isFollowed,
  isLiveVerdict,
  outcomeAfter,
  type DownloadSources,
  type VoiceDownloadRow,
} from './voiceDownloadViews';

export { isLiveVerdict, type VoiceDownloadRow } from './voiceDownloadViews';

/** What the traveller can do with a download below the answer. The list knows more words. */
export type VoiceDownloadRowAction = 'on_wifi' | 'download_now' | 'resume' | 'try_again';

interface VoiceDownloads {
  /** By the turn of the conversation, as are the views. */
  rows: VoiceDownloadRows;
  views: Readonly<Record<string, VoiceDownloadView>>;
}

/** A trip that was saved so shortly before the request was saved for it. */
const SAVED_BEFORE_MS = 60_000;

const store = createStateStore<VoiceDownloads>({ rows: {}, views: {} }, { name: 'voiceDownloads' });
/** Rows whose saved trip was looked at since the app has started. */
const probed = new Set<string>();
let isFollowing = false;
let loading: Promise<void> | undefined;

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

const kept = keepStored(storedRows, {
  join: (before) => store.setState({ rows: newestRows({ ...before, ...store.state.rows }) }),
  current: () => store.state.rows,
});

const save = (): void =>
  void kept.save().catch((error) => console.warn('[voiceDownloads] could not save:', error));

/** The app may have been closed since, or the trip's download ended while nobody looked. */
async function lookForCopy({ historyId, createdAt, reply }: VoiceDownloadRow): Promise<void> {
  if (reply.target?.kind !== 'trip') return;
  probed.add(historyId);
  const { cached, downloadedAt } = await tripCache.getTripCacheInfo(tripOf(reply.target));
  const row = store.state.rows[historyId];
  if (cached && (downloadedAt ?? 0) >= createdAt - SAVED_BEFORE_MS && row && !row.outcome)
    put({ ...row, outcome: { status: 'done', at: clock.now() } });
}

const needsLook = (row: VoiceDownloadRow, view: VoiceDownloadView): boolean =>
  view.state === 'idle' &&
  !row.outcome &&
  isFollowed(row) &&
  row.reply.verdict !== 'queued_wifi' &&
  !probed.has(row.historyId) &&
  isDownloadCenterReady();

function recompute(): void {
  const { rows, views } = store.state;
  const sources: DownloadSources = {
    items: getDownloadCenterSnapshot().items,
    models: modelManager.getState(),
    downloadOf: getTripDownload,
  };
  const nextRows = { ...rows };
  const nextViews: Record<string, VoiceDownloadView> = {};
  for (const row of Object.values(rows)) {
    const id = row.historyId;
    const view = deriveRowView(row, sources);
    // A bubble is drawn again only when its own view is another object.
    nextViews[id] = isSame(view, views[id]) ? views[id] : view;
    const outcome = isFollowed(row) ? outcomeAfter(row, view, clock.now()) : row.outcome;
    if (!isSame(outcome, row.outcome)) nextRows[id] = { ...row, outcome };
    if (needsLook(row, view)) void lookForCopy(row).catch(() => undefined);
  }
  const hasEnded = Object.keys(rows).some((id) => rows[id] !== nextRows[id]);
  const hasMoved =
    Object.keys(views).length !== Object.keys(nextViews).length ||
    Object.keys(nextViews).some((id) => views[id] !== nextViews[id]);
  if (hasEnded || hasMoved)
    store.replaceState({ rows: hasEnded ? nextRows : rows, views: nextViews });
  if (hasEnded) save();
}

/** The center hears of every trip and assistant. Ends when it knows those of before. */
function follow(): Promise<void> {
  if (!isFollowing) subscribeToDownloadCenter(recompute);
  isFollowing = true;
  return initDownloadCenter();
}

function put(row: VoiceDownloadRow): void {
  store.setState({ rows: newestRows({ ...store.state.rows, [row.historyId]: row }) });
  save();
  recompute();
}

/** Keeps what a request has led to, and follows it to its end. */
export function trackVoiceDownload(historyId: string, reply: VoiceDownloadVerdict): void {
  void follow();
  put({ historyId, reply, createdAt: clock.now() });
}

async function load(): Promise<void> {
  await kept.load().catch((error) => console.warn('[voiceDownloads] could not read:', error));
  await follow();
  recompute();
}

/** Once in the life of the app; never fails. */
export const loadVoiceDownloads = (): Promise<void> => (loading ??= load());

function fail(historyId: string, error: unknown): void {
  const row = store.state.rows[historyId];
  if (!row) return;
  const { bytesNeeded, bytesFree } = Object(error) as SpaceNeeded;
  const errorKind = classifyDownloadError(error);
  const failure = {
    errorKind,
    error: failureOf(error).message ?? undefined,
    bytesNeeded,
    bytesFree,
  };
  put({ ...row, outcome: { status: 'failed', at: clock.now(), ...failure } });
}

function startAgain(target: VoiceDownloadTarget): Promise<unknown> | undefined {
  const item = unfinishedItemOf(target, getDownloadCenterSnapshot().items);
  if (item) return resumeItem(item);
  return target.kind === 'trip' ? saveTrip(savableOf(target)) : startAssistant(target.model);
}

/** Ends when the download does. A failure shows on its row. */
export async function runVoiceDownloadAction(
  historyId: string,
  action: VoiceDownloadRowAction,
): Promise<void> {
  const row = store.state.rows[historyId];
  const target = row?.reply.target;
  if (!target) return;
  const become = (verdict: VoiceDownloadVerdict['verdict']) =>
    put({ ...row, reply: { ...row.reply, verdict }, outcome: undefined });
  const isForModels = action === 'on_wifi' || action === 'download_now';
  if (isForModels && target.kind !== 'assistant') return;
  try {
    if (target.kind === 'assistant' && action === 'on_wifi') {
      await queueAssistantForWifi(target.model).catch(() => undefined);
      become('queued_wifi');
    } else if (target.kind === 'assistant' && action === 'download_now') {
      const paused = await modelManager.hasPausedDownload().catch(() => null);
      const isPaused = paused?.model === target.model;
      become(isPaused ? 'resumed' : 'started');
      await (isPaused ? modelManager.resumeDownload() : startAssistant(target.model));
    } else {
      probed.delete(historyId);
      become(isLiveVerdict(row.reply.verdict) ? row.reply.verdict : 'started');
      await startAgain(target);
    }
  } catch (error) {
    fail(historyId, error);
  }
}

/** The trip was deleted. Answers the turns of the conversation that asked for its downloads. */
export async function dropDownloadsOf({ id, type }: TripRef): Promise<string[]> {
  await kept.load();
  const isGone = ({ reply: { target } }: VoiceDownloadRow) =>
    target?.kind === 'trip' && target.tripId === String(id) && target.tripType === type;
  const rows = Object.entries(store.state.rows);
  store.setState({ rows: Object.fromEntries(rows.filter(([, row]) => !isGone(row))) });
  await kept.save();
  return rows.filter(([, row]) => isGone(row)).map(([, { historyId }]) => historyId);
}

export const getVoiceDownloads = store.getState;
export const subscribeToVoiceDownloads = store.subscribeVoid;

// What is stored goes with the account, as its trips do.
session.onLeaving('account', { forget: () => store.setState({ rows: {}, views: {} }) });
