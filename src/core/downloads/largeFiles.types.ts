/** One file of a model, a voice or a pack. */
export interface LargeFile {
  /** As failures and the log call it. */
  name: string;
  /** Where it lies once it is whole and checked. Until then it grows beside that place. */
  to: string;
  /** Its exact size. */
  bytes: number;
  /** SHA-256 in hexadecimal, where the maker gives one. */
  sha256?: string;
  /** Where it can be had, tried in this order. */
  sources: readonly { mirror: string; url: string }[];
}

export interface LargeDownloadOptions {
  /** What its lines in the log begin with, such as "[SpeechModels]". */
  tag: string;
  /** Room that must stay for downloads that are queued behind this one. */
  reserveBytes?: number;
  /** How long to wait before a source is asked again after the connection has dropped. */
  retryDelays?: readonly number[];
  /**
   * Goes on where it may cost the traveller something. Otherwise it rests there, until the phone is on
   * Wi-Fi again. By default it's what the traveller has begun it on.
   */
  overMobile?: boolean;
  onRest?: (isResting: boolean) => void;
  /** From 0 to 1 over all files, once for every whole percent. */
  onProgress?: (fraction: number) => void;
  /** A file lies in its place. */
  onFile?: (file: LargeFile) => void;
}

export interface LargeDownload {
  /**
   * Ends when every file lies in its place. Fails with a `DownloadError`, and after `stop` with
   * `DownloadPaused`. What has arrived stays in each case, and the next download goes on from there.
   */
  done: Promise<void>;
  /** Works at any moment, also while it waits for the network. Ends when nothing is written any more. */
  stop(): Promise<void>;
}
