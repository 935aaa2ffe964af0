import type { VoiceFailureKind } from '../commands/command.types';

/** A trip that was asked for in the conversation, from the request to the finished trip. */
export interface VoicePlannedTrip {
  /** The turn that asked for it. */
  historyId: string;
  phase: 'starting' | 'planning' | 'planned' | 'failed';
  /** What the backend was sent. */
  query: string;
  /** The same in a few words. */
  label: string;
  isLong: boolean;
  startedAt: number;
  /** The trip belongs to the traveller's account. */
  owned: boolean;
  tripId?: number;
  /** Whose status is asked for while it is planned. */
  pollId?: number;
  name?: string | null;
  /** Opens the trip. A long one can be opened while it is written. */
  href?: string;
  plannedAt?: number;
  error?: string;
  errorKind?: VoiceFailureKind;
  /** Signing in lifts the limit that stopped it. */
  signInToLift?: boolean;
}
