import { calculateDistanceBetweenWaypoints } from './distances';
import type { SegmentTransportInfo } from './legTransport';
import type { DayMode, GeoPoint, RouteWaypoint } from './route.types';
import { getTransportIcon, modeOfIcon, type TransportMode } from './transportModes';

/** Kilometres an hour. By road it depends on how far one goes. */
const SPEEDS: Partial<Record<TransportMode, number>> = {
  flying: 500,
  boat: 30,
  walking: 5,
  train: 120,
  bike: 20,
};

/** As far as a town and its suburbs go. */
const IN_TOWN = 30;
const LONGEST_WALK = 1;
const LONGEST_DRIVE = 500;

/** What the directions service said about the legs, in order. */
interface LegData {
  distanceMeters?: number;
  durationSeconds?: number;
}

export interface SegmentDistanceTime {
  distanceKm: number;
  timeMinutes: number;
  effectiveTransportIcon: string;
  source: 'google_maps' | 'directions_path' | 'straight_line';
}

interface Leg {
  /** The stops of the route. */
  validRoute: RouteWaypoint[];
  fromIndex: number;
  toIndex: number;
  directionsPath?: GeoPoint[] | null;
  /** For each stop the share of the path at which it is reached. */
  waypointTimings?: number[];
  legData?: LegData[] | null;
  dayItineraries?: DayMode[] | null;
  currentDayTransportIcon?: string | null;
  segmentTransportInfo?: SegmentTransportInfo | null;
}

export function getSmartDrivingSpeed(km: number): number {
  if (km <= 10) return 35;
  return km <= IN_TOWN ? 50 : 80;
}

/** Nobody walks between towns, whatever the day says. */
export function getEffectiveTransportIcon(km: number, icon: string): string {
  if (icon !== getTransportIcon('walking') || km <= LONGEST_WALK) return icon;
  return getTransportIcon(km > LONGEST_DRIVE ? 'flying' : 'driving');
}

export function calculateDistanceAlongPath(
  path: GeoPoint[] | null | undefined,
  timings: number[] | null | undefined,
  fromIndex: number,
  toIndex: number,
): number {
  if (!path || !timings || path.length < 2) return 0;
  if (fromIndex < 0 || fromIndex >= toIndex || toIndex >= timings.length) return 0;
  const [start, end] = [fromIndex, toIndex].map((i) => Math.floor(timings[i] * (path.length - 1)));
  let km = 0;
  for (let i = start; i < end; i++) km += calculateDistanceBetweenWaypoints(path[i], path[i + 1]);
  return km;
}

function sumOf(legs: LegData[], field: keyof LegData): number {
  return legs.reduce((sum, leg) => sum + (leg[field] || 0), 0);
}

function distanceOf(leg: Leg, data: LegData[]): Pick<SegmentDistanceTime, 'distanceKm' | 'source'> {
  const { validRoute, fromIndex, toIndex, directionsPath, waypointTimings } = leg;
  const told = sumOf(data, 'distanceMeters') / 1000;
  if (told > 0) return { distanceKm: told, source: 'google_maps' };
  const along = calculateDistanceAlongPath(directionsPath, waypointTimings, fromIndex, toIndex);
  if (along > 0) return { distanceKm: along, source: 'directions_path' };
  const straight = calculateDistanceBetweenWaypoints(validRoute[fromIndex], validRoute[toIndex]);
  return { distanceKm: straight, source: 'straight_line' };
}

/** How far and how long it is from one stop to a later one; null when nobody can say. */
export function calculateSegmentDistanceAndTime(leg: Leg): SegmentDistanceTime | null {
  const { validRoute, fromIndex, toIndex, dayItineraries, segmentTransportInfo: info } = leg;
  const areStops = [fromIndex, toIndex].every((i) => Number.isInteger(i) && validRoute[i]);
  if (!areStops || fromIndex >= toIndex) return null;

  const data = leg.legData?.slice(fromIndex, toIndex) ?? [];
  const { distanceKm, source } = distanceOf(leg, data);
  if (!(distanceKm > 0)) return null;

  const dayId = validRoute[toIndex].day_itinerary_id;
  const day = dayId == null ? undefined : dayItineraries?.find(({ id }) => id === dayId);
  const icon = info?.icon || day?.transportation_mode_icon || leg.currentDayTransportIcon || '🚗';
  const shown = info?.locked ? icon : getEffectiveTransportIcon(distanceKm, icon);
  const mode = info && shown === icon ? info.mode : modeOfIcon(shown);

  // Services time what goes by road, and the trains of a town, which stop as often as its buses.
  const speed = mode === 'train' && distanceKm <= IN_TOWN ? undefined : SPEEDS[mode];
  const told = speed ? 0 : Math.round(sumOf(data, 'durationSeconds') / 60);
  const estimate = Math.round((distanceKm / (speed ?? getSmartDrivingSpeed(distanceKm))) * 60);
  return {
    distanceKm,
    timeMinutes: told || estimate,
    effectiveTransportIcon: shown,
    source: told ? 'google_maps' : source,
  };
}
