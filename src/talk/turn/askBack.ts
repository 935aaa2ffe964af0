import type { CommandMatch } from '@/records/voiceCommand';

import type { CommandResult } from '../commands/command.types';
import { refused } from '../commands/results';
import { refusal } from '../offline/refusal';

/** "Open" and "Show day" are understood, but say too little. Null for any other request. */
export function askBack({ command, args }: CommandMatch): CommandResult | null {
  if (command === 'NavigateToDestination' && !args?.destination)
    return refusal(command, 'common.voice_cmd_which_place');
  if (command === 'NavigateToUserDayItinerary' && !args?.dayId)
    return refused(command, 'common.voice_cmd_specify_day');
  return null;
}
