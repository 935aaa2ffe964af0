/*
 * Decides how a leg between two points is travelled, and turns that into an icon and a mode for
 * the directions service. getSegmentTransportInfo is the core: it takes a starting mode from the
 * given word or the trip's interests, and lets modeByRules replace it by hubs, distance and water
 * unless the choice is settled. The resolveDay functions find the word and the lock for a point,
 * while computeSegmentTravelMode looks up both itself. No state is kept here between calls.
 */
import { calculateDistanceBetweenWaypoints } from './distances';
import { landmassAt, waterCrossing, type WaterCrossing } from './landmass';
import type { DayMode, GoogleTravelMode, RouteWaypoint } from './route.types';
import { getTransitHubType, modeOfHub } from './transitHub';
import {
  backendModeToFrontend,
  getGoogleTravelMode,
  getTransportIcon,
  iconToBackendMode,
  type TransportMode,
  wordOfMode,
} from './transportModes';

// All distances are kilometres as the crow flies.
export const CITY_THRESHOLD_KM = 20;
const WALK = 1;
const SHORT = 5;
const FLIGHT = 500;
const LONG = 1500;

/**
 * Backend words, not frontend modes. Beside an airport they raise the distance at which a leg is
 * flown from 100 to 800 km.
 */
const LAND_WORDS = ['car', 'bus', 'train', 'walking', 'bike'];
/**
 * Matches whole words in lower-case text only, so "Key West" fits once lowered and "Keyboard
 * Museum" does not.
 */
const BY_WATER = /\b(islands?|islet|atoll|cay|key|isla|ile|harbou?r|port|pier|marina|ferry)\b/;

type Ends = [origin: RouteWaypoint, destination: RouteWaypoint];

export interface SegmentTransportInfo {
  mode: TransportMode;
  icon: string;
  supportsDirections: boolean;
  /**
   * Null for a mode that the directions service can't travel, such as a boat.
   */
  googleTravelMode: GoogleTravelMode | null;
  /** The mode is another than the day or the trip suggests. */
  overridden: boolean;
  /** The traveller chose the mode of the day. */
  locked: boolean;
}

/** What the interests of a trip say about its legs. */
export function getTransportMode(focusTags?: string[] | null): TransportMode {
  // Missing tags match nothing and end in "navigation". Water is asked first, so a trip with both
  // cruise and road_trip goes by boat.
  const has = (...tags: string[]) => tags.some((tag) => focusTags?.includes(tag));
  if (has('cruise', 'water_activities')) return 'boat';
  return has('road_trip', 'rv_trip') ? 'driving' : 'navigation';
}

/** The backend's word for the leg that ends at the point. */
export const resolveDayTransportationMode = (
  point: RouteWaypoint,
  days: DayMode[] | null | undefined,
  currentDayIcon?: string | null,
): string | null => {
  const own = days?.find(({ id }) => id === point.day_itinerary_id);
  // A trip's single day speaks for the point even when their ids don't match.
  const only = days?.length === 1 ? days[0] : undefined;
  return (
    point.leg_transportation_mode ||
    own?.transportation_mode ||
    only?.transportation_mode ||
    iconToBackendMode(currentDayIcon)
  );
};

export function resolveDayTransportationLock(
  point: RouteWaypoint,
  days: DayMode[] | null | undefined,
): boolean {
  const own = days?.find(({ id }) => id === point.day_itinerary_id);
  const day = own ?? (days?.length === 1 ? days[0] : undefined);
  // A lock without a mode locks nothing, so it counts as open.
  return !!day?.transportation_mode_locked && !!day.transportation_mode;
}

/** The mode of a leg that must cross water, null for any other. */
function waterMode(ends: Ends, crossing: WaterCrossing | null, km: number): TransportMode | null {
  // Roadless land matters only beyond 5 km, while open water counts at any distance.
  if (crossing !== 'water' && !(crossing === 'roadless' && km > SHORT)) return null;
  const isRemote =
    crossing === 'roadless' ||
    ends.some(({ latitude, longitude }) => landmassAt(latitude, longitude)?.roadless);
  // With water between, 800 km is flown, but goes by boat when either end lies on roadless land.
  return km > (isRemote ? LONG : FLIGHT) ? 'flying' : 'boat';
}

const isNamedAfterWater = ({ en_name, name }: RouteWaypoint): boolean =>
  BY_WATER.test((en_name || name || '').toLowerCase());

/**
 * The order matters: great distance beats water, water beats names, and names beat the
 * short-distance rules. Starting from "navigation", 0.8 km becomes walking, 3 km bus, and 30 km
 * stays as it is.
 */
function modeWithoutWord(ends: Ends, km: number, initial: TransportMode): TransportMode {
  if (km > LONG) return 'flying';
  const crossing = waterCrossing(...ends);
  const byWater = waterMode(ends, crossing, km);
  if (byWater) return byWater;
  // Names are a weaker sign than outlines, so they count only when waterCrossing returns null.
  if (crossing === null && km > WALK && ends.some(isNamedAfterWater)) return 'boat';
  // Zero distance is left out here and below, so two equal points keep the initial mode.
  if (km > 0 && km <= WALK)
    return initial === 'driving' || initial === 'navigation' ? 'walking' : initial;
  return km > WALK && km <= CITY_THRESHOLD_KM && initial === 'navigation' ? 'bus' : initial;
}

/** The first rule that fits decides. */
function modeByRules(ends: Ends, word: string | null, initial: TransportMode): TransportMode {
  const km = calculateDistanceBetweenWaypoints(...ends);
  const hubs = ends.map(getTransitHubType);
  const airports = ends.filter(({ is_airport }) => is_airport).length;

  if (airports === 2) return 'flying';
  if (hubs[0] && hubs[1]) {
    // Between two hubs the first one sets the mode, if the leg leaves town. From a train station
    // to a bus station, 25 km goes by train, but 15 km keeps the initial mode.
    const leavesTown = hubs.includes('airport') || km > CITY_THRESHOLD_KM;
    return (leavesTown && modeOfHub(hubs[0])) || initial;
  }
  if (airports) {
    const isByLand = word !== null && LAND_WORDS.includes(word);
    // With one airport, a leg by car is driven up to 800 km; with no word or "plane" it is flown
    // from 100 km on.
    if (km >= (isByLand ? 800 : 100)) return 'flying';
    return isByLand ? initial : 'driving';
  }
  // At most one end is a hub here, since pairs have returned above. A hub that agrees with the
  // initial mode decides nothing, and the distance rules below still apply.
  for (const hub of ['ferry_terminal', 'train_station', 'bus_station']) {
    const mode = modeOfHub(hub)!;
    if (hubs.includes(hub) && mode !== initial) return mode;
  }
  if (word === null) return modeWithoutWord(ends, km, initial);
  // Only these words give way to walking; a train or a bike stays what it is over half a
  // kilometre.
  if (km > 0 && km <= WALK && ['car', 'bus', 'plane'].includes(word)) return 'walking';
  if (word === 'walking' && km > WALK) return 'driving';
  if (word === 'plane' && km <= FLIGHT) return 'driving';
  return initial;
}

/** How people travel between two points, whatever is known of them. */
export function getSegmentTransportInfo(
  origin: RouteWaypoint | null | undefined,
  destination: RouteWaypoint | null | undefined,
  modeWord?: string | null,
  focusTags?: string[] | null,
  options: { locked?: boolean } = {},
): SegmentTransportInfo {
  // Backend words are compared in lower case, and an empty one counts as none, which also undoes a
  // lock.
  const word = modeWord?.toLowerCase() || null;
  const locked = !!options.locked && word !== null;
  const initial = word ? backendModeToFrontend(word) : getTransportMode(focusTags);
  // A plane is no way to the next street, even when the traveller chose it for the day.
  const isSettled = !origin || !destination || (locked && word !== 'plane');
  // With an end missing there is nothing to measure, so the initial mode stands.
  const mode = isSettled ? initial : modeByRules([origin, destination], word, initial);
  const { travelMode, supportsDirections } = getGoogleTravelMode(wordOfMode(mode));
  return {
    mode,
    icon: getTransportIcon(mode),
    supportsDirections,
    googleTravelMode: travelMode,
    overridden:
      !isSettled && (mode !== initial || (!!origin.is_airport && !!destination.is_airport)),
    locked,
  };
}

/** How the directions service travels a leg of a route. */
export function computeSegmentTravelMode(
  origin: RouteWaypoint,
  destination: RouteWaypoint,
  legIndex: number,
  days: DayMode[],
  fallbackTravelMode: GoogleTravelMode = 'DRIVING',
): { travelMode: GoogleTravelMode; isOverridden: boolean } {
  // The null check keeps a point without a day from matching a day whose id is missing too.
  const own =
    destination.day_itinerary_id != null &&
    days.find(({ id }) => id === destination.day_itinerary_id);
  // Without a matching id the position decides: leg 0 ends at the second point, so it takes
  // days[1].
  const day = days.length === 1 ? days[0] : own || days[legIndex + 1];
  const word = destination.leg_transportation_mode || day?.transportation_mode;
  // Empty interests make a leg without a word start from "navigation".
  const { googleTravelMode, overridden } = getSegmentTransportInfo(origin, destination, word, [], {
    locked: !!day?.transportation_mode_locked,
  });
  // A leg by boat has no mode of its own here and gets the fallback.
  return { travelMode: googleTravelMode ?? fallbackTravelMode, isOverridden: overridden };
}
