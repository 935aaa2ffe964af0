import type { Unsent } from '../session/sessionSteps';
import type { StoredValue } from '../tools/stored';

/** What every entry of an outbox holds beside the thing itself. */
export interface Waiting {
  /** Sent along with the entry, so that the backend never does the same thing twice. */
  client_key: string;
  /** Only this user's session sends it. Older versions of the app have stored entries without. */
  userId?: number;
  /** The guest who made it, until the account that took the guest's trips over has sent it. */
  guestId?: number;
  createdAt: number;
  /** Tries that were begun. The backend may have acted on any of them. */
  attempts: number;
  nextAttemptAt: number;
  /** Tries that the backend has answered without taking it. */
  answers?: number;
  /** Taken back after a try: what the backend may have made of it is to be undone. */
  removeAfterSync?: boolean;
  /** Written anew since its last try began: it goes once more, and at once. */
  isRenewed?: boolean;
}

export interface OutboxSettings<E extends Waiting, A> {
  /** Stands in the log. */
  name: string;
  stored: StoredValue<E[]>;
  /** What a traveller would call an entry. Without it nobody would miss one. */
  called?: (entry: E) => Unsent;
  /** Nobody sends it yet: the traveller is still writing it. */
  isDraft?: (entry: E) => boolean;
  /** What has to reach the backend in order: an entry that waits holds back the later ones of its lane. */
  lane: (entry: E) => string | number;
  /** Nothing in a lane undoes another: an entry over which the backend keeps failing lets them pass. */
  areApart?: boolean;
  /** Whether an older one of another lane has to leave first. */
  waitsFor?: (entry: E, older: E) => boolean;
  /** The key of the entry without which this one means nothing: it waits for that, and is refused with it. */
  follows?: (entry: E) => string | undefined;
  /** Asks the backend and fails with what it says. All that is written on the phone belongs to `sent`. */
  send: (entry: E) => Promise<A>;
  /**
   * Writes down what the backend has made of the entry, as it is stored now, before it goes: an app
   * that is closed in between sends it again. What this answers takes the entry's place.
   */
  sent?: (entry: E, answer: A) => Promise<E[] | void>;
  /** The backend will never take it. Who waits for the delivery (`isAwaited`) is told by that. */
  refused?: (entry: E, error: unknown, isAwaited: boolean) => Promise<E[] | void>;
  /** Undoes at the backend what an entry has done there that was taken back. */
  undo?: (entry: E) => Promise<unknown>;
  /** What belongs to an entry that has gone for whatever reason but being sent. */
  dropped?: (entry: E) => Promise<unknown>;

  /** Something that waits elsewhere has to be sent first. */
  mustWait?: (entry: E) => Promise<boolean>;
  /** For failures that mean something else here than everywhere. */
  isRefusal?: (error: unknown, entry: E) => boolean;
  /** How long until the next try; by default 5 seconds, twice as long each time, up to 15 minutes. */
  wait?: (attempts: number, error: unknown) => number;
  /** The longest of these waits, two hours at most: a later time was noted by a clock that was ahead. */
  longestWaitMs?: number;
  /** Changes an entry that will be tried again. */
  retried?: (entry: E, error: unknown) => Partial<Omit<E, keyof Waiting>>;
  /** Whether a forced run sends it before its time; by default it does. */
  mayHurry?: (entry: E) => boolean;
}

export interface SendOptions {
  /** Sends also what still waits after a failure: the network is back. */
  force?: boolean;
  /** The last chance, such as before the entries are discarded: whatever rests is sent as well. */
  last?: boolean;
}

/** One pass over an outbox. */
export interface Round extends Pick<SendOptions, 'last'> {
  /** When somebody has last asked to send also what still waits after a failure. */
  askedAt?: number | null;
}

export type Delivery<A> =
  | { kind: 'sent'; answer: A }
  | { kind: 'refused'; error: unknown }
  /** Without an error it hasn't been tried. */
  | { kind: 'waiting'; error?: unknown }
  /** It is on its way for longer than the traveller cared to wait. */
  | { kind: 'sending'; error?: undefined };
