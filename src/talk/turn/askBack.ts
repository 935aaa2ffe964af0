import type { CommandMatch } from '@/records/voiceCommand';

import type { CommandResult } from '../commands/command.types';
import { refused } from '../commands/results';
import { lacksPlace } from '../context/recentEntities';
import { refusal } from '../offline/refusal';

/** "Directions" and "Show day" are understood, but say too little. Null for any other request. */
export function askBack(match: CommandMatch): CommandResult | null {
  const { command, args } = match;
  if (/Destination(AudioGuide)?$/.test(command) && lacksPlace(match))
    return refusal(command, 'common.voice_cmd_which_place');
  if (command === 'NavigateToUserDayItinerary' && !args?.dayId)
    return refused(command, 'common.voice_cmd_specify_day');
  return null;
}
