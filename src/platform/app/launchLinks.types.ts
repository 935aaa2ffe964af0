/** What other apps hand to this one. */
export interface LaunchLinks {
  /** The link that started the app, or nothing. */
  first(): Promise<string | null>;
  onLink(listener: (link: string) => void): () => void;
  /** An address or a text that another app shares; also what started the app that way. */
  onShared(listener: (content: string) => void): () => void;
}
