/*
 * Tells from a place's own fields whether it is a transit hub, and which mode of transport goes
 * with such a hub. An explicit hub type wins over the flags, and the flags over the list of types.
 */
import type { Place } from '@/records/trip';

import type { TransportMode } from './transportModes';

const HUB_MODES: Record<string, TransportMode> = {
  airport: 'flying',
  train_station: 'train',
  bus_station: 'bus',
  ferry_terminal: 'boat',
};

const HUB_TYPES: [hub: string, types: string[]][] = [
  ['airport', ['airport', 'international_airport']],
  ['train_station', ['train_station', 'transit_station']],
  ['bus_station', ['bus_station']],
  ['ferry_terminal', ['ferry_terminal']],
];

/** Whether people change there: "airport", "train_station", "bus_station", "ferry_terminal". */
export function getTransitHubType(place: Place | null | undefined): string | null {
  if (!place) return null;
  if (place.transit_hub_type) return place.transit_hub_type;
  if (place.is_airport) return 'airport';
  if (place.is_train_station) return 'train_station';
  if (place.is_bus_station) return 'bus_station';
  if (place.is_ferry_terminal) return 'ferry_terminal';
  // An empty `en_types` still hides `types`: only null or undefined falls through.
  const types = place.en_types ?? place.types;
  if (!Array.isArray(types)) return null;
  // The order of HUB_TYPES decides: a place with both "bus_station" and "transit_station" is a
  // train station.
  return HUB_TYPES.find(([, words]) => words.some((word) => types.includes(word)))?.[0] ?? null;
}

export const modeOfHub = (hub: string | null): TransportMode | undefined =>
  hub === null ? undefined : HUB_MODES[hub];
