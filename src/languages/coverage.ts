import { clock } from '@/platform/clock/clock';
import { offlineSpeechStatusSync } from '@/hearing/capability/speechCapability';
import { systemSpeechPackRequest } from '@/hearing/capability/speechPacks';
import { ocrEngineFor, paddlePackFor } from '@/reading/photoEngines';
import { speechEnginesFor, speechModelForEngine } from '@/hearing/engines/speechEngines';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import { isPaddleOcrAvailable } from '@/reading/isPaddleOcrAvailable';
import { speechModels, type SpeechPartId } from '@/hearing/models/speechModels';
import type { ModelError } from '@/models/model.types';
import { together } from '@/models/modelStates';
import { packPart, speechPart, type Part } from './parts';

/** So long the phone may take to install a pack, before the app's own model is fetched instead. */
export const PACK_PATIENCE = 600_000;

/** What one language has for reading photos, or for being heard, without a network. */
export type LanguageCoverage =
  /** The phone can do it by itself. */
  | { state: 'builtin' | 'ready' | 'unsupported' }
  /** `paused` is how much had arrived, from 0 to 1, when the traveller paused the download. */
  | { state: 'needed'; bytes: number; paused?: number }
  | { state: 'downloading'; progress: number; waitsForWifi?: true }
  | { state: 'error'; error: ModelError }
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
  const states = parts.map((part) => part.state());
  const { status, progress, waitsForWifi, error } = together(
    states,
    states.map(() => 1),
  );
  if (status === 'ready') return { state: 'ready' };
  if (status === 'downloading')
    return { state: 'downloading', progress, ...(waitsForWifi && { waitsForWifi: true }) };
  if (error) return { state: 'error', error };
  const bytes = parts.reduce((sum, part) => sum + part.bytes(), 0);
  return { state: 'needed', bytes, ...(status === 'paused' && { paused: progress }) };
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
export function ownVoiceIds(language: string): SpeechPartId[] {
  const models = speechEnginesFor(language).map(speechModelForEngine);
  const model = models.find(speechModels.isReady) ?? models[0];
  return model ? speechModels.partsFor(model, language) : [];
}
export const ownVoiceParts = (language: string): Part[] => ownVoiceIds(language).map(speechPart);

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
  const isOnPhone = parts.length > 0 && parts.every((part) => part.state().status === 'ready');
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
