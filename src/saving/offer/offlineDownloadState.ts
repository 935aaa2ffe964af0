import { assistantName, MODEL_CONFIGS, type AssistantModel } from '@/assistant/assistantModels';
import type { AssistantModelState } from '@/assistant/modelState';
import { estimateTripDownloadBytes } from '@/core/downloads/freeSpace';
import { tripKey } from '@/records/tripAddress';
import type { LanguageNeeds } from '@/languages/languageNeeds';
import type { CopyPart } from '@/trips/copies/tripBundle';
import type { TripCacheInfo } from '@/trips/copies/tripCache';

import type { DownloadCenterItem } from '../center/downloadCenter.types';
import { installedAssistant } from '../run/assistantLanguages';
import { languagePicture, type LanguagePicture, within } from '../run/languagePicture';
import type { DownloadFailure, OfflineRun, OfflineTrip } from '../run/offlineRun.types';
import { knownFailure } from '../run/runFailure';

/** The trip, or the assistant, on its way to the phone. */
export interface OfflinePart {
  id: 'trip' | 'assistant';
  /** What it takes to fetch it. */
  bytes: number;
  /** The trip is being asked for what there is to fetch. */
  isSizing?: true;
  /** From 0 to 1. */
  progress: number;
  status: 'ready' | 'running' | 'paused' | 'failed' | 'needed';
  /** Behind the download of another trip. */
  queued?: true;
  /** An earlier copy serves until this one is there. */
  hasCopy?: true;
  savedBytes?: number;
  /** It rests until the phone is on Wi-Fi. */
  waitsForWifi?: boolean;
  /** What the copy has come without. */
  lacks?: readonly CopyPart[];
  error?: DownloadFailure;
  /** The app ended under it. */
  interrupted?: true;
}

export interface OfferedAssistant {
  model: AssistantModel;
  name: string;
  part: OfflinePart;
  /** For this phone. */
  recommended: boolean;
  /** The smaller one that is there already. */
  upgradeFrom?: { model: AssistantModel; name: string };
}

/** What one trip has and lacks for the time without a network. */
export interface OfflineDownloadState extends LanguagePicture {
  key: string;
  trip: OfflinePart;
  /** Null on a phone that can't run one. */
  assistant: OfferedAssistant | null;
  languages: readonly string[];
  userLanguage?: string;
  /** The languages as they would be with the larger assistant, when that is offered. */
  withNuvi?: LanguagePicture;
  run?: OfflineRun;
  /** Nothing arrives for now. */
  offline?: true;
}

interface Facts {
  trip: OfflineTrip;
  tripItem?: DownloadCenterItem;
  tripCopy?: Pick<TripCacheInfo, 'cached' | 'sizeBytes'> & Partial<TripCacheInfo>;
  modelState: AssistantModelState;
  assistantItem?: DownloadCenterItem;
  recommended: AssistantModel | null;
  languages: readonly string[];
  needs: LanguageNeeds | null;
  nuviNeeds?: LanguageNeeds | null;
  userLanguage?: string | null;
  run?: OfflineRun | null;
  /** From what the trip has. Else its days tell how much it may be. */
  tripBytes?: number | 'asking';
  roadGraphBytes?: number;
  online?: boolean;
}

export const upgradeOffered = (
  state: AssistantModelState,
  recommended: AssistantModel | null,
): boolean =>
  installedAssistant(state) === 'dessa' && recommended === 'nuvi' && state.nuviState !== 'ready';

function failureOf(item: DownloadCenterItem): DownloadFailure {
  const { errorKind: kind = 'unknown', error: message, bytesNeeded, bytesFree } = item;
  return knownFailure({ kind, bytesNeeded, bytesFree, message });
}

type Progress = Omit<OfflinePart, 'id' | 'bytes'>;
const NEEDED: Progress = { status: 'needed', progress: 0 };
const READY: Progress = { status: 'ready', progress: 1 };

/** As the list of downloads has it. */
function progressOf(item: DownloadCenterItem): Progress {
  const progress = within((item.progress ?? 0) / 100);
  if (item.status === 'running')
    return { status: 'running', progress, ...(item.queued && { queued: true }) };
  if (item.status === 'failed') return { status: 'failed', progress: 0, error: failureOf(item) };
  if (item.status === 'stopped' || item.status === 'paused')
    return {
      status: 'paused',
      progress,
      ...(item.interrupted && { interrupted: true }),
      ...(item.errorKind && { error: failureOf(item) }),
    };
  return NEEDED;
}

function progressOfTrip({ trip, tripItem, tripCopy }: Facts): Progress {
  const saved: Progress = {
    ...READY,
    ...(tripCopy?.sizeBytes && { savedBytes: tripCopy.sizeBytes }),
  };
  const lacks = tripCopy?.cached && tripCopy.lacks;
  if (lacks && lacks.length && (!tripItem || tripItem.status === 'stale'))
    return { ...saved, lacks };
  if (tripItem) return progressOf(tripItem);
  if (tripCopy) return tripCopy.cached ? saved : NEEDED;
  if (trip.offline === 'saved') return READY;
  return NEEDED;
}

/** Neither a change of the trip nor an update that was broken off takes the copy away. */
const hasCopy = ({ trip, tripCopy }: Facts): boolean =>
  tripCopy ? tripCopy.cached : trip.offline === 'saved' || trip.offline === 'stale';

/** The download that counts: not one of the smaller assistant where the larger one suits the phone. */
function countingItem({ assistantItem: item, recommended, modelState }: Facts) {
  if (upgradeOffered(modelState, recommended)) return item?.model === 'nuvi' ? item : undefined;
  if (!item?.model || installedAssistant(modelState)) return undefined;
  const isSecondBest = item.model === 'dessa' && recommended === 'nuvi';
  return item.status === 'running' || !isSecondBest ? item : undefined;
}

function assistantOf(facts: Facts): OfferedAssistant | null {
  const { modelState, recommended } = facts;
  const installed = installedAssistant(modelState);
  const upgrade = upgradeOffered(modelState, recommended);
  const item = countingItem(facts);
  const model = upgrade ? 'nuvi' : (installed ?? item?.model ?? recommended);
  if (!model) return null;
  const progress = installed && !upgrade ? READY : item ? progressOf(item) : NEEDED;
  return {
    model,
    name: assistantName(model),
    part: {
      id: 'assistant',
      bytes: MODEL_CONFIGS[model].file.bytes,
      ...progress,
      ...(progress.status === 'running' && {
        progress: within(modelState.downloadProgress),
        waitsForWifi: modelState.waitsForWifi,
      }),
    },
    recommended: model === recommended,
    ...(upgrade &&
      installed && { upgradeFrom: { model: installed, name: assistantName(installed) } }),
  };
}

export function offlineDownloadState(facts: Facts): OfflineDownloadState {
  const { trip, tripItem, modelState, languages, needs, nuviNeeds = null } = facts;
  const { userLanguage, run, tripBytes, roadGraphBytes = 0, online = true } = facts;
  const assistant = assistantOf(facts);
  const isSizing = tripBytes === 'asking';
  const bytes =
    typeof tripBytes === 'number'
      ? tripBytes
      : estimateTripDownloadBytes(trip.dayCount ?? tripItem?.dayCount);
  return {
    key: tripKey(trip),
    trip: {
      id: 'trip',
      bytes: bytes + Math.max(0, roadGraphBytes),
      ...(isSizing && { isSizing }),
      ...progressOfTrip(facts),
      ...(hasCopy(facts) && { hasCopy: true }),
    },
    assistant,
    languages,
    ...languagePicture(languages, installedAssistant(modelState) ?? 'nuvi', needs),
    ...(userLanguage && { userLanguage }),
    ...(assistant?.upgradeFrom && { withNuvi: languagePicture(languages, 'nuvi', nuviNeeds) }),
    ...(run && { run }),
    ...(!online && { offline: true }),
  };
}
