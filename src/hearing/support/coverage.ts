import { clock } from '@/platform/clock/clock';
import { offlineSpeechStatusSync } from '../capability/speechCapability';
import { systemSpeechPackRequest } from '../capability/speechPacks';
import { ocrEngineFor, paddlePackFor } from '../languages/photoEngines';
import { speechEnginesFor, speechModelForEngine } from '../languages/speechEngines';
import { paddleOcrModels } from '../models/paddleOcrModels';
import { isPaddleOcrAvailable } from '../models/photoReadingStatus';
import { speechModels } from '../models/speechModels';
import { graphPart, modelPart, packPart, type Part, type PartError } from './parts';

/** So long the phone may take to install a pack, before the app's own model is fetched instead. */
export const PACK_PATIENCE = 600_000;

/** What one language has for reading photos, or for being heard, without a network. */
export type LanguageCoverage =
  /** The phone can do it by itself. */
  | { state: 'builtin' | 'ready' | 'unsupported' }
  | { state: 'needed'; bytes: number }
  | { state: 'downloading'; progress: number }
  | { state: 'error'; error: PartError }
  /** The phone's own speech pack can be fetched, or was asked for. */
  | { state: 'system'; pending?: true };

export interface Covered {
  coverage: LanguageCoverage;
  parts: Part[];
  /** The phone is still being looked through. */
  checking?: boolean;
}

const only = (state: 'builtin' | 'ready' | 'unsupported', checking = false): Covered => ({
  coverage: { state },
  parts: [],
  checking,
});

function ofParts(parts: Part[]): LanguageCoverage {
  const states = parts.map((part) => part.status());
  if (states.every(({ status }) => status === 'ready')) return { state: 'ready' };
  if (states.some(({ status }) => status === 'downloading')) {
    const sum = states.reduce((total, { progress }) => total + progress, 0);
    return { state: 'downloading', progress: sum / states.length };
  }
  const failed = states.find(({ error }) => error)?.error;
  if (failed) return { state: 'error', error: failed };
  return { state: 'needed', bytes: parts.reduce((sum, part) => sum + part.bytes(), 0) };
}

export function photoFor(language: string): Covered {
  const engine = ocrEngineFor(language);
  if (engine === 'mlkit') return only('builtin');
  const pack = paddlePackFor(language);
  if (!pack || !isPaddleOcrAvailable()) return only('unsupported');
  const parts = [packPart(pack)];
  return { coverage: ofParts(parts), parts, checking: !paddleOcrModels.getState().loaded };
}

/** The model that hears a language, one that is there before the best one. */
export function ownVoiceParts(language: string): Part[] {
  const models = speechEnginesFor(language).map(speechModelForEngine);
  const model = models.find((id) => speechModels.isReady(id)) ?? models[0];
  if (!model) return [];
  const needsGraph = model === 'omnilingual' && speechModels.hasGraph(language);
  return [modelPart(model), ...(needsGraph ? [graphPart(language)] : [])];
}

export function voiceFor(language: string): Covered {
  const capability = offlineSpeechStatusSync(language);
  if (!capability) return only('builtin', true);
  const ofPhone =
    capability.source === 'platform'
      ? capability.state
      : capability.source === 'model'
        ? capability.platformState
        : undefined;
  if (ofPhone === 'ready') return only('builtin');
  const parts = ownVoiceParts(language);
  const isOnPhone = parts.length > 0 && parts.every((part) => part.status().status === 'ready');
  if (ofPhone && !isOnPhone) {
    const request = ofPhone === 'pending' && systemSpeechPackRequest(language);
    const isLate = request && !clock.isWithin(PACK_PATIENCE, request.at);
    if (!isLate) {
      const pending = ofPhone === 'pending' ? { pending: true as const } : {};
      return { coverage: { state: 'system', ...pending }, parts: [] };
    }
  }
  // A model that came with the app.
  if (capability.state === 'ready' && !isOnPhone) return only('builtin');
  if (!parts.length) return only('unsupported');
  const checking = !speechModels.getState().loaded;
  const coverage = ofParts(parts);
  const isThere = coverage.state === 'ready' || coverage.state === 'downloading';
  if (!isThere && !speechModels.isSupported()) return only('unsupported', checking);
  return { coverage, parts, checking };
}
