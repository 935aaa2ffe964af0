import type { CommandMatch } from '@/records/voiceCommand';
import type { Understood } from './understand';

/** A request as the steps see it that decide what is asked for. */
export interface Asked extends Understood {
  text: string;
  /** Whether a name is a town or a country: who wants to go there wants a trip. */
  isRegion?: (name: string) => boolean;
}

/** What a step decides. Without a confidence it is quite sure. */
export type Answer = Pick<
  CommandMatch,
  'command' | 'args' | 'confidence' | 'isWish' | 'mayNeedHelp'
>;
