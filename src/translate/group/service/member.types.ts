/** `id` is of what the screens have shown as on its way before. False when it can't go any more. */
export type Send = (text: string, language: string, id?: string) => boolean;

/** This phone's part in a group: its guide or one of its travellers. */
export interface Member {
  /** A text that may go as it is. */
  send: Send;
  setName(name: string | null): void;
}
