import { clock } from '@/platform/clock/clock';
import { deviceFacts } from '@/platform/app/deviceFacts';
import { speechEngine } from '@/platform/hearing/speechEngine';
import type { ModelRecogniser } from '@/platform/hearing/speechEngine.types';
import type { SpeechModelEngine } from '../speechModel.types';
import type { SpeechModelEntry } from './usableModels';

export interface LoadedModel extends ModelRecogniser {
  engine: SpeechModelEngine;
}

/** Milliseconds before a model that didn't load is tried again. */
const RETRIES = [500, 1500];
/** More threads gain nothing on a phone with less memory, in GiB. */
const ROOMY = 4;

export async function loadRecogniser(
  entry: SpeechModelEntry,
  language: string,
): Promise<LoadedModel> {
  const { id, engine, source } = entry;
  for (let attempt = 1; ; attempt++) {
    try {
      const recogniser = await speechEngine.recogniser(entry, {
        type: engine === 'whisper_sw' ? 'whisper' : engine,
        language,
        threads: (deviceFacts.memoryGiB() ?? ROOMY) >= ROOMY ? 4 : 2,
        int8: source === 'file',
      });
      return { engine, ...recogniser };
    } catch (error) {
      console.warn(`[SherpaSTT] ${id} did not load on try ${attempt} of 3:`, error);
      if (attempt > RETRIES.length) throw error;
      await clock.wait(RETRIES[attempt - 1]);
    }
  }
}
