import type { ModelError } from '@/models/model.types';
import type { SpeechModelEngine } from '../speechModel.types';
import type { SpeechModelId } from '../models/speechModelFiles';

/** What the phone's own speech pack of a language allows. */
export type PackCapability =
  | { state: 'ready'; platformLocale: string; lowerQuality?: true }
  | { state: 'pending'; platformLocale: string }
  /** The traveller has to agree to the phone's own question. */
  | { state: 'downloadable'; platformLocale: string; lowerQuality?: true };

/** What the app's own models allow. */
export type ModelCapability =
  | { state: 'ready'; engine: SpeechModelEngine }
  | { state: 'pending'; engine: SpeechModelEngine; model: SpeechModelId; progress: number }
  | {
      state: 'downloadable';
      engine: SpeechModelEngine;
      model: SpeechModelId;
      /** What is still to be fetched. */
      bytes: number;
      /** Why the last download failed. */
      error?: ModelError;
    };

/** Whether speech in a language is heard without a network, and what would make it so. */
export type SpeechCapability =
  | ({ source: 'platform' } & PackCapability)
  | ({ source: 'model'; platformState?: 'pending' | 'downloadable' } & ModelCapability)
  | { state: 'unavailable'; source?: undefined };
