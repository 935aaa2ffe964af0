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

/**
 * Gathers what an answer needs, and gives back what writes it at once, in the language that is spoken.
 * Null when the traveller's trips know nothing of it.
 */
export type Teller = (asked: Asked) => Promise<(() => string) | null>;
