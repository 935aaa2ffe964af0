import { tellBell } from '@/account/header/bellDownloads';
import { modelManager } from '@/assistant/modelManager';
import { createStateStore } from '@/core/tools/createStateStore';
import { useStore } from '@/core/tools/useStore';
import { languageSupport } from '@/languages/languageSupport';

import { assistantSource } from './assistantSource';
import type {
  DownloadCenterItem,
  DownloadCenterSnapshot,
  DownloadSource,
  DownloadStatus,
} from './downloadCenter.types';
import { languageSource } from './languageSource';
import { tripSource } from './tripSource';

export type * from './downloadCenter.types';
export { getRecommendedAssistant, startAssistant } from './assistantSource';
export { saveTrip, type SavableTrip } from './tripSource';

/** In the order in which their downloads are listed, when all else is equal. */
const sources: Record<DownloadCenterItem['kind'], DownloadSource> = {
  trip: tripSource,
  assistant: assistantSource,
  language: languageSource,
};
const KINDS = Object.keys(sources);

const RANKS: Record<DownloadStatus, number> = {
  running: 0,
  stopped: 1,
  paused: 1,
  failed: 2,
  stale: 3,
  missing: 4,
  ready: 5,
};
const UNDATED = 99;

const inOrder = (a: DownloadCenterItem, b: DownloadCenterItem): number =>
  RANKS[a.status] - RANKS[b.status] ||
  KINDS.indexOf(a.kind) - KINDS.indexOf(b.kind) ||
  (a.daysUntil ?? UNDATED) - (b.daysUntil ?? UNDATED);

const isResumable = ({ status }: DownloadCenterItem) => status === 'stopped' || status === 'paused';

const needsAttention = ({ kind, status }: DownloadCenterItem) =>
  status === 'stopped' ||
  status === 'failed' ||
  (kind === 'trip' && (status === 'missing' || status === 'stale'));

function look(): DownloadCenterSnapshot {
  const items = Object.values(sources)
    .flatMap((source) => source.items())
    .sort(inOrder);
  return {
    items,
    attentionCount: items.filter(needsAttention).length,
    runningCount: items.filter(({ status }) => status === 'running').length,
    resumableCount: items.filter(isResumable).length,
  };
}

const news = createStateStore({}, { name: 'DownloadCenter' });
let snapshot: DownloadCenterSnapshot | null = null;

function changed(): void {
  snapshot = null;
  news.notify();
  const { items, attentionCount } = getDownloadCenterSnapshot();
  tellBell(items.length > 0, attentionCount);
}

export const subscribeToDownloadCenter = news.subscribeVoid;

/** The same object until something changes. */
export const getDownloadCenterSnapshot = (): DownloadCenterSnapshot => (snapshot ??= look());

let starting: Promise<void> | null = null;
let isReady = false;

async function start(): Promise<void> {
  await Promise.allSettled(Object.values(sources).map((source) => source.start(changed)));
  isReady = true;
  changed();
}

/** Once for the life of the app. Ends when every download of before is known; never fails. */
export const initDownloadCenter = (): Promise<void> => (starting ??= start());
export const isDownloadCenterReady = (): boolean => isReady;

/** Goes on with what stopped, or tries anew what failed. */
export const resumeItem = (item: DownloadCenterItem) => sources[item.kind].resume(item);

export function resumeAll(): void {
  for (const item of getDownloadCenterSnapshot().items.filter(isResumable))
    resumeItem(item)?.catch(() => undefined);
}

/** Ends a download, or takes one that has ended off the list. */
export const cancelItem = (item: DownloadCenterItem): Promise<void> =>
  sources[item.kind].cancel(item);

export const pauseAssistant = (): Promise<void> => modelManager.pauseDownload();
/** All of it, from this phone. */
export const removeLanguageSupport = (): Promise<void> => languageSupport.removeAll();

const center = { subscribe: subscribeToDownloadCenter, getState: getDownloadCenterSnapshot };

/** Everything that is saved, on its way or still to be saved for the time without a network. */
export const useDownloadCenter = (): DownloadCenterSnapshot => useStore(center);
