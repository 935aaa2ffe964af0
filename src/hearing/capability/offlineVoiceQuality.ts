import { modelManifest } from '@/models/manifest/modelManifest';
import { voiceSupportOf } from '@/core/languages/languageCapability';
import { speechEngine } from '@/platform/hearing/speechEngine';
import { speechEnginesFor } from '../engines/speechEngines';

/** The model of many languages mishears these as long as it isn't held to their words. */
const lacksGraph = (code: string) =>
  !speechEngine.takesGraphs &&
  code in modelManifest.speechGraphs &&
  speechEnginesFor(code)[0] === 'omnilingual';

/** How well speech in a language is heard without a network. */
export function offlineVoiceQuality(code: string): 'good' | 'rough' | 'none' {
  const voice = voiceSupportOf(code);
  if (voice === 'none') return voice;
  return voice === 'rough' || lacksGraph(code) ? 'rough' : 'good';
}
