/** Of another app: it can be read while that app's content is shown here, and is copied to be kept. */
export interface SharedFile {
  path: string;
  fileName?: string | null;
  /** As the other app says, which may be wrong or missing. */
  mimeType?: string | null;
  size?: number | null;
}

/** What another app shares with this one. */
export interface SharedItem {
  /** An address that comes alone. */
  webUrl?: string | null;
  /** Of that address. */
  title?: string | null;
  text?: string | null;
  files?: readonly SharedFile[];
}

/** What other apps hand to this one. */
export interface LaunchLinks {
  /** The link that started the app, or nothing. */
  first(): Promise<string | null>;
  onLink(listener: (link: string) => void): () => void;
  /** Also hears what started the app that way. */
  onShared(listener: (item: SharedItem) => void): () => void;
}
