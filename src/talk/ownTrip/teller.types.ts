import type { CommandContext } from '../commands/command.types';

export interface Asked {
  /** The place or the trip that was named, or empty. */
  name: string;
  date: string;
  /** Where the trip under way is, and without one on the phone. */
  today: string;
  /** The whole question. */
  said: string;
  context: CommandContext;
  isOnline: boolean;
}

/** Writes an answer at once, in the language that is spoken. `place` is the stop that it tells. */
export type Writer = (() => string) & { place?: string };

/** Gathers what an answer needs. Null when the traveller's trips know nothing of it. */
export type Teller = (asked: Asked) => Promise<Writer | null>;
