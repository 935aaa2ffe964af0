import { speechEngine } from '@/platform/hearing/speechEngine';
import type { ModelPlace } from '@/platform/hearing/speechEngine.types';
import type { SpeechModelAvailability, SpeechModelEngine } from '../speechModel.types';

/** A model that can hear now. */
export interface SpeechModelEntry extends ModelPlace {
  id: string;
  engine: SpeechModelEngine;
}

/** The first one with an engine is taken. */
const ENGINES = new Map<string, SpeechModelEngine>([
  ['sense-voice', 'sense_voice'],
  ['whisper-small', 'whisper'],
  ['whisper-tiny', 'whisper'],
  ['whisper-small-sw', 'whisper_sw'],
  ['omnilingual', 'omnilingual'],
]);
/** May come with the app. */
const ASSETS = ['sense-voice', 'whisper-tiny'];

let assets: Promise<SpeechModelEntry[]> | null = null;

async function findAssets(): Promise<SpeechModelEntry[]> {
  const folders = await speechEngine.assetModels().catch(() => []);
  return ASSETS.filter((id) =>
    folders.some((folder) => folder === id || folder.endsWith(`/${id}`)),
  ).map((id) => ({ id, engine: ENGINES.get(id)!, source: 'asset', path: `models/${id}` }));
}

/** Models that came with the app or were downloaded; the better of two comes first. */
export async function usableModels(
  downloaded: readonly { id: string; path: string }[],
): Promise<SpeechModelEntry[]> {
  if (!speechEngine.isAvailable()) return [];
  const own = await (assets ??= findAssets());
  const fetched = downloaded.flatMap(({ id, path }): SpeechModelEntry[] => {
    const engine = ENGINES.get(id);
    return engine ? [{ id, engine, source: 'file', path }] : [];
  });
  const rank = [...ENGINES.keys()];
  return [...own, ...fetched].sort((a, b) => rank.indexOf(a.id) - rank.indexOf(b.id));
}

export function availabilityOf(models: readonly SpeechModelEntry[]): SpeechModelAvailability {
  const has = (engine: SpeechModelEngine) => models.some((model) => model.engine === engine);
  return {
    senseVoice: has('sense_voice'),
    whisper: has('whisper'),
    whisperSw: has('whisper_sw'),
    omnilingual: has('omnilingual'),
    // The engine takes no graphs, so that no language waits for its own.
    omnilingualGraphs: [],
    graphLanguages: [],
  };
}
