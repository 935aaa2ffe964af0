/*
 * Gives each part of a run its icon; the Record type rejects a missing one.
 */
import type { IconName } from '@/core/ui/Icon';

import type { RunPart } from '../run/offlineRun.types';

export const partIcons: Record<RunPart, IconName> = {
  trip: 'map',
  assistant: 'wand',
  photo: 'camera',
  voice: 'mic',
};
