/*
 * Translates between the backend's words for travel, the modes in which legs are shown, their
 * icons and the modes of the directions service. Two tables hold the pairs, and the lookups by
 * icon are derived from the first. The ways back are not exact: "navigation" becomes the word
 * "car", which comes back as "driving".
 */
import type { TravelMode } from '@/records/trip';

import type { GoogleTravelMode } from './route.types';

/** How a leg is shown. "navigation": nobody knows, so people are led by road. */
export type TransportMode =
  'flying' | 'boat' | 'driving' | 'walking' | 'bus' | 'train' | 'bike' | 'navigation';

const SHOWN: Record<TransportMode, { icon: string; word: TravelMode }> = {
  flying: { icon: '✈️', word: 'plane' },
  boat: { icon: '⛴️', word: 'boat' },
  driving: { icon: '🚗', word: 'car' },
  walking: { icon: '🚶', word: 'walking' },
  bus: { icon: '🚌', word: 'bus' },
  train: { icon: '🚆', word: 'train' },
  bike: { icon: '🚴', word: 'bike' },
  navigation: { icon: '🚗', word: 'car' },
};

/** The backend's words. Nobody gives directions for planes and boats. */
const WORDS: Record<TravelMode, { mode: TransportMode; travelMode: GoogleTravelMode | null }> = {
  walking: { mode: 'walking', travelMode: 'WALKING' },
  bike: { mode: 'bike', travelMode: 'BICYCLING' },
  bus: { mode: 'bus', travelMode: 'TRANSIT' },
  train: { mode: 'train', travelMode: 'TRANSIT' },
  car: { mode: 'driving', travelMode: 'DRIVING' },
  plane: { mode: 'flying', travelMode: null },
  boat: { mode: 'boat', travelMode: null },
};

/**
 * The car icon occurs twice in SHOWN, which does no harm as both entries carry the word "car". The
 * icons added below are understood but not shown for a mode.
 */
const ICON_WORDS: Record<string, TravelMode> = {
  ...Object.fromEntries(Object.values(SHOWN).map(({ icon, word }) => [icon, word])),
  '🚕': 'car',
  '🧭': 'car',
  '🚢': 'boat',
  '🚂': 'train',
};

const entryOf = (word: string | null | undefined) => {
  const lower = word?.toLowerCase() ?? '';
  // An own key is required, so that a word such as "constructor" counts as a car instead of
  // finding something inherited.
  return Object.hasOwn(WORDS, lower) ? WORDS[lower as TravelMode] : WORDS.car;
};

export const getTransportIcon = (mode: TransportMode): string => SHOWN[mode].icon;
export const wordOfMode = (mode: TransportMode): TravelMode => SHOWN[mode].word;

/** An unknown word counts as a car. */
export const backendModeToFrontend = (word?: string | null): TransportMode => entryOf(word).mode;

export interface LegDirections {
  travelMode: GoogleTravelMode | null;
  supportsDirections: boolean;
}

export function getGoogleTravelMode(word?: string | null): LegDirections {
  const { travelMode } = entryOf(word);
  return { travelMode, supportsDirections: travelMode !== null };
}

/**
 * Null for an unknown icon, so a caller can tell it from a car; `modeOfIcon` answers "driving"
 * instead.
 */
export const iconToBackendMode = (icon?: string | null): TravelMode | null =>
  (icon && ICON_WORDS[icon]) || null;

/** The mode whose speed counts for an icon. */
export function modeOfIcon(icon?: string | null): TransportMode {
  // This icon is not in SHOWN, so the search below would end at "driving".
  if (icon === '🚢') return 'boat';
  const modes = Object.keys(SHOWN) as TransportMode[];
  // Driving and navigation share an icon; the first key wins, so it means "driving".
  return modes.find((mode) => SHOWN[mode].icon === icon) ?? 'driving';
}
