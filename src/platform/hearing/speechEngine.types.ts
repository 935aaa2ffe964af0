/** A model comes with the app ("asset") or lies in a folder on the phone. */
export interface ModelPlace {
  source: 'asset' | 'file';
  path: string;
}

export interface RecogniserOptions {
  type: 'sense_voice' | 'whisper' | 'omnilingual';
  /** As the model names it; empty: a whisper model finds out which one is spoken. */
  language: string;
  threads: number;
  /** Takes the smaller files of a model that has both. */
  int8?: boolean;
}

export interface ModelRecogniser {
  /** `language` as the model writes it, such as "<|en|>"; empty when it doesn't say. */
  transcribe(wav: string): Promise<{ text: string; language: string }>;
  destroy(): Promise<void>;
}

export interface SoundEnhancer {
  enhance(wav: string, to: string): Promise<void>;
  destroy(): Promise<void>;
}

/** Runs speech models on the phone. Files are paths of `files`, with or without "file://". */
export interface SpeechEngine {
  isAvailable(): boolean;
  /**
   * Whether the omnilingual model can be held to a graph of one language's words. No build of the
   * engine for apps can so far: while this is false, graphs are not worth their download.
   */
  readonly takesGraphs: boolean;
  /** Folders of the models that come with the app, under "models/". */
  assetModels(): Promise<string[]>;
  recogniser(model: ModelPlace, options: RecogniserOptions): Promise<ModelRecogniser>;
  /** Null when no such model is there. */
  enhancer(model: ModelPlace, threads: number): Promise<SoundEnhancer | null>;
  /** Any sound file as 16 kHz, 16 bit, one channel. */
  convertToWav(from: string, to: string): Promise<void>;
}
