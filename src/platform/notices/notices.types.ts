export type NoticeData = Record<string, unknown>;

/** What the phone shows outside the app, at once or at a time, also while the app is closed. */
export interface Notice {
  /** One that is armed under the same name gives way. */
  id: string;
  title: string;
  body: string;
  /** Handed back when the notice is pressed. */
  data: NoticeData;
  channel: string;
  /** Epoch milliseconds; absent: at once. */
  at?: number;
  /** Names the buttons below it, as `buttons` has set them. */
  buttons?: string;
}

/** From Android 14 on travellers decide whether an app rings to the minute. */
export interface ExactAlarms {
  allowed(): boolean;
  /** The phone's page on which it is allowed. */
  openSettings(): void;
}

export interface NoticePress {
  /** Tells one press from every other. */
  key: string;
  data: NoticeData;
  /** The button that was pressed; null for the notice itself. */
  button: string | null;
}

export interface Notices {
  /** Whether the phone shows them. With `ask` the traveller is asked, as long as the phone lets us. */
  allowed(options?: { ask?: boolean }): Promise<boolean>;
  /**
   * How a kind of notices makes itself felt. Travellers see the name in the phone's settings. One with a
   * `vibration` of its own is also heard by those who don't want to be disturbed.
   */
  channel(id: string, options: { name: string; vibration?: number[] }): Promise<void>;
  /** Each opens the app. */
  buttons(id: string, buttons: { id: string; title: string }[]): Promise<void>;
  schedule(notice: Notice): Promise<void>;
  /** The names of those that are still to come. */
  scheduled(): Promise<string[]>;
  cancel(id: string): Promise<void>;
  /** Takes back those that are shown and meant. */
  dismiss(isMeant: (data: NoticeData) => boolean): Promise<void>;
  /** Takes back all that are shown, those from elsewhere too. */
  dismissAll(): Promise<void>;
  /** Says which notices are shown while the app is in front. Without this, none is. */
  showInFront(shows: (data: NoticeData) => boolean): void;
  /** The press that started the app is heard as well, and may be heard again at a later start. */
  onPress(listener: (press: NoticePress) => void): () => void;
}
