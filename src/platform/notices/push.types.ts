/** What the backend put into a notification. */
export type PushData = Record<string, unknown>;

interface PushHandlers {
  onTap: (data: PushData) => void;
  /** Whether one that arrives while the app is in front is shown. */
  shows: (data: PushData) => boolean;
}

/** The notification service. All but `start` are for after it has started. */
export interface Push {
  /** Fails where the build names no service or the phone has no client for it. */
  start(handlers: PushHandlers): Promise<void>;
  /** Ties this phone to an account. Takes effect a moment later. */
  login(accountId: string): void;
  logout(): void;
  accountId(): Promise<string | null>;
  onAccountChange(listener: (accountId: string | null) => void): () => void;
  askPermission(): Promise<boolean>;
}
