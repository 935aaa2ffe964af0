import { turnBetween } from '@/trips/facts/position';

import { GPS_COURSE_MIN_SPEED_MS } from '../engine/headings';
import type { TravelMode } from '../route/travel';

export const NAV_DEFAULT_ZOOM = 16;
export const NAV_PITCH = 45;
const NAV_MIN_ZOOM = 2;
const NAV_MAX_ZOOM = 18;
/** How far down the map the traveller stands: what lies ahead matters more. */
export const NAV_PUCK_SCREEN_FRACTION = 0.68;

interface Profile {
  minAheadM: number;
  aheadSeconds: number;
  /** From so near a turn fills the map. */
  turnMinM: number;
  minZoom: number;
  maxZoom: number;
}

const DRIVING: Profile = {
  minAheadM: 350,
  aheadSeconds: 30,
  turnMinM: 160,
  minZoom: 12,
  maxZoom: 16.5,
};
const FOLLOW_ZOOM_PROFILES: Partial<Record<TravelMode, Profile>> = {
  WALKING: { minAheadM: 150, aheadSeconds: 90, turnMinM: 70, minZoom: 15.5, maxZoom: 17.5 },
  BICYCLING: { minAheadM: 250, aheadSeconds: 45, turnMinM: 110, minZoom: 14.5, maxZoom: 17 },
};

const between = (least: number, value: number, most: number) =>
  Math.max(least, Math.min(value, most));

export const clampZoom = (zoom: number): number =>
  Number.isFinite(zoom) ? between(NAV_MIN_ZOOM, zoom, NAV_MAX_ZOOM) : NAV_MIN_ZOOM;

/** Metres that a map shows ahead at zoom 0, on the equator. */
const AHEAD_AT_ZOOM_0 = 29_050_000;

export const zoomForLookAhead = (metres: number, latitude: number): number =>
  Math.log2(
    (AHEAD_AT_ZOOM_0 * Math.max(0.05, Math.cos((latitude * Math.PI) / 180))) / Math.max(1, metres),
  );

interface Ahead {
  mode: TravelMode;
  speed: number | null;
  distanceToTurn?: number;
  latitude: number;
}

/** The faster, the further one sees; near a turn, the turn. */
export function autoFollowZoom({
  mode,
  speed,
  distanceToTurn = Infinity,
  latitude,
}: Ahead): number {
  const profile = FOLLOW_ZOOM_PROFILES[mode] ?? DRIVING;
  const far = Math.max(profile.minAheadM, Math.max(0, speed ?? 0) * profile.aheadSeconds);
  const ahead = distanceToTurn < far ? Math.max(profile.turnMinM, distanceToTurn * 1.4) : far;
  return between(profile.minZoom, zoomForLookAhead(ahead, latitude), profile.maxZoom);
}

/** In small steps, outwards smaller than inwards: nobody wants to look at a map that pumps. */
export function easeZoom(current: number, target: number): number {
  const change = target - current;
  return Math.abs(change) < 0.1 ? current : current + between(-0.25, change, 0.5);
}

interface Headings {
  userHeading: number | null;
  speed: number | null;
  routeBearing: number | null;
  isOffRoute: boolean;
  bearingToRoute: number | null;
}

/** What is up on the map. */
export function navHeading(of: Headings): number | null {
  if ((of.speed ?? 0) >= GPS_COURSE_MIN_SPEED_MS) return of.userHeading ?? of.routeBearing;
  return (of.isOffRoute ? of.bearingToRoute : null) ?? of.routeBearing;
}

/** Where the phone points, for somebody who stands or strolls. */
export const facingHeading = ({ userHeading, speed }: Headings): number | null =>
  (speed ?? 0) >= GPS_COURSE_MIN_SPEED_MS ? null : userHeading;

const TURN_DEG = 15;

/** A turn is taken at once, a tremble of the course by a third. */
export function turnedTo(bearing: number | null, heading: number | null): number | null {
  if (heading === null || bearing === null) return heading ?? bearing;
  const turn = turnBetween(bearing, heading);
  return (bearing + (Math.abs(turn) >= TURN_DEG ? turn : turn * 0.3) + 360) % 360;
}

interface Move {
  speed: number | null;
  /** Since the camera moved last. */
  metres: number;
  bearing: number | null;
  heading: number | null;
}

/** Whoever stands has a map that stands, though the position trembles. */
export function shouldHoldCamera({ speed, metres, bearing, heading }: Move): boolean {
  const isTurning =
    heading !== null && (bearing === null || Math.abs(turnBetween(bearing, heading)) >= TURN_DEG);
  return (speed ?? 0) < 0.7 && metres < 8 && !isTurning;
}

const METRES_ROUND_THE_WORLD = 40_075_017;
const TILE = 512;

/** How much of the world a map of this height shows. */
export const heightInMetres = (height: number, zoom: number, latitude: number): number =>
  (height * METRES_ROUND_THE_WORLD * Math.cos((latitude * Math.PI) / 180)) / (TILE * 2 ** zoom);

/** The angle of something on a map that is turned. */
export const relativeHeading = (heading: number | null, mapBearing: number): number | null =>
  heading === null ? null : (((heading - mapBearing) % 360) + 360) % 360;
