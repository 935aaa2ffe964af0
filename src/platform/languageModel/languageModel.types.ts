export interface CompletionRequest {
  /** With the marks of its turns, as the model knows them. */
  prompt: string;
  maxTokens: number;
  temperature: number;
  topK: number;
  /** A JSON Schema that the answer obeys. */
  schema?: object;
  /** Hears the answer piece by piece. */
  onToken?: (text: string) => void;
}

/** Completes one prompt at a time. */
export interface LoadedLanguageModel {
  complete(request: CompletionRequest): Promise<string>;
  /** The completion that runs ends, and answers with what there is so far. */
  stop(): Promise<void>;
  release(): Promise<void>;
}

/** Runs language models on the phone. */
export interface LanguageModelEngine {
  /** `path` as `files` gives it. */
  load(path: string): Promise<LoadedLanguageModel>;
}
