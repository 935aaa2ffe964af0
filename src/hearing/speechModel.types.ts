/** The kinds of own models that hear speech on the phone. "whisper_sw" knows Swahili best. */
export type SpeechModelEngine = 'sense_voice' | 'whisper' | 'whisper_sw' | 'omnilingual';

/** What the models on this phone allow. */
export interface SpeechModelAvailability {
  senseVoice: boolean;
  whisper: boolean;
  whisperSw: boolean;
  omnilingual: boolean;
  /** Languages whose graph is ready for the omnilingual model. */
  omnilingualGraphs: string[];
  /** Languages that have a graph, ready or not. */
  graphLanguages: string[];
}
