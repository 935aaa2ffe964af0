import type { DownloadErrorKind, SpaceNeeded } from '@/core/downloads/downloadError';
import { paddleOcrModels } from '../models/paddleOcrModels';
import type { PaddlePack } from '../languages/photoEngines';
import type { SpeechModelId } from '../models/speechModelFiles';
import { speechModels } from '../models/speechModels';

export interface PartError extends SpaceNeeded {
  kind: DownloadErrorKind;
}

export interface PartStatus {
  status: 'ready' | 'downloading' | 'error' | 'missing';
  /** From 0 to 1. */
  progress: number;
  error?: PartError;
}

/** Something to download that makes a language work without a network. */
export interface Part {
  /** Such as "model:sense-voice". */
  key: string;
  /** What is still to be fetched of it. */
  bytes: () => number;
  status: () => PartStatus;
  ensure: (options: { reserveBytes: number }) => Promise<void>;
}

type Stored = SpaceNeeded & { status: string; progress?: number; errorKind?: DownloadErrorKind };

function statusOf({ status, progress, errorKind, bytesNeeded, bytesFree }: Stored): PartStatus {
  if (status === 'ready') return { status, progress: 1 };
  if (status === 'downloading')
    return { status, progress: Math.min(1, Math.max(0, progress || 0)) };
  if (status !== 'error') return { status: 'missing', progress: 0 };
  const space = {
    ...(bytesNeeded !== undefined && { bytesNeeded }),
    ...(bytesFree !== undefined && { bytesFree }),
  };
  return { status, progress: 0, error: { kind: errorKind ?? 'unknown', ...space } };
}

export const packPart = (pack: PaddlePack): Part => ({
  key: `pack:${pack}`,
  bytes: () => paddleOcrModels.packDownloadBytes(pack),
  status: () => statusOf(paddleOcrModels.packState(pack)),
  ensure: (options) => paddleOcrModels.ensurePack(pack, options),
});

export const modelPart = (model: SpeechModelId): Part => ({
  key: `model:${model}`,
  bytes: () => speechModels.downloadBytes([model]),
  status: () => statusOf(speechModels.state(model)),
  ensure: (options) => speechModels.ensure(model, options),
});

/** Some languages are heard by the model of many languages only with a graph of their own. */
export const graphPart = (language: string): Part => ({
  key: `graph:${language}`,
  bytes: () => speechModels.graphsDownloadBytes([language]),
  status: () => statusOf(speechModels.graphState(language)),
  async ensure(options) {
    // It is of no use without the model, which is fetched before.
    await speechModels.ensure('omnilingual', options);
    await speechModels.ensureGraph(language, options);
  },
});
