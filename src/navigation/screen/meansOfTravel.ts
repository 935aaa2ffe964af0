import { metresBetween, type Position } from '@/trips/facts/position';
import { legModeOf, normalizeMode } from '@/trips/timing/legEstimates';

import type { GuidedMode } from '../panels/travelModes';

/** How one is led, and whether the plan takes a bus or train there, in which nobody is led. */
interface Means {
  mode: GuidedMode;
  isByTransit: boolean;
}

/** How one sets out on a day that names its means of travel: as its plan and its alarms count on it. */
export function meansOfTravel(dayMeans: string | null, from: Position | null, to: Position): Means {
  const mode = from ? legModeOf(metresBetween(from, to), dayMeans) : normalizeMode(dayMeans);
  if (mode === 'TRANSIT') return { mode: 'WALKING', isByTransit: true };
  const isGuided = mode === 'WALKING' || mode === 'BICYCLING';
  return { mode: isGuided ? mode : 'DRIVING', isByTransit: false };
}
