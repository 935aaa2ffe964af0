/** What can be downloaded to run on the phone. */
export interface ModelFile {
  file: string;
  /** Exact. */
  bytes: number;
  /** In hexadecimal, where it is known. */
  sha256?: string;
}

export interface ModelManifest {
  /** The files of each speech model, in the order in which they are fetched. */
  speech: Record<string, ModelFile[]>;
  /** What holds the omnilingual model to the words of one language. */
  speechGraphs: Record<string, ModelFile>;
  /** Finds the lines in a photo, for every pack. */
  photoDetector: ModelFile;
  photoPacks: Record<string, { rec: ModelFile; dict: ModelFile }>;
  /** The files of each version of the voice model. */
  voices: Record<string, ModelFile[]>;
  /** What every version needs to know how words are pronounced. */
  voiceData: ModelFile[];
  /** The language models. */
  assistant: Record<string, ModelFile>;
}
