import type { IconName } from '@/core/ui/Icon';

import type { TravelMode } from '../route/travel';
import type { mapControlTexts } from './mapControlTexts';

interface ModeMeta {
  labelKey: keyof typeof mapControlTexts.rows;
  icon: IconName;
}

/** Those that a traveller can be led in, in the order in which they are offered. */
export const TRAVEL_MODE_META = {
  DRIVING: { labelKey: 'navigation.mode_driving', icon: 'car' },
  WALKING: { labelKey: 'navigation.mode_walking', icon: 'walk' },
  BICYCLING: { labelKey: 'navigation.mode_cycling', icon: 'bike' },
} satisfies Partial<Record<TravelMode, ModeMeta>>;

export type GuidedMode = keyof typeof TRAVEL_MODE_META;
export const TRAVEL_MODES = Object.keys(TRAVEL_MODE_META) as GuidedMode[];

/** Whatever else an address says means a car. */
export function normalizeTravelMode(value: unknown): GuidedMode {
  const word = String(value ?? '').toUpperCase();
  return TRAVEL_MODES.find((mode) => mode === word) ?? 'DRIVING';
}
