import type { DayItinerary, RoutePoint } from '@/records/trip';
import type { Position } from '@/trips/facts/position';

export type GeoPoint = Position;

/** A point that a route passes. Its position may be missing or be the text of a number. */
export interface RouteWaypoint extends RoutePoint {
  /** How people travel on from here, or on its day. */
  transportation_mode?: string | null;
}

export type LocatedWaypoint = RouteWaypoint & GeoPoint;

/** A day, as far as it says how people travel. */
export type DayMode = Partial<
  Pick<
    DayItinerary,
    'id' | 'transportation_mode' | 'transportation_mode_icon' | 'transportation_mode_locked'
  >
>;

/** The words of the directions service. */
export type GoogleTravelMode = 'DRIVING' | 'WALKING' | 'BICYCLING' | 'TRANSIT';

export type SegmentStatus = 'success' | 'fallback' | 'pending' | 'error';

export interface SegmentEnd {
  name?: string | null;
  latitude?: number;
  longitude?: number;
}

/** The way between two stops that follow each other. */
export interface RouteSegment {
  /** Its place in the route, from 0. */
  index: number;
  status: SegmentStatus;
  coordinates: GeoPoint[];
  /** A straight line in place of a road. */
  isFallback: boolean;
  origin?: SegmentEnd;
  destination?: SegmentEnd;
  /** Metres. */
  distance?: number;
  /** Seconds. */
  duration?: number;
  travelMode?: string;
  /** The rules for legs changed the mode that the day or the stop names. */
  isOverridden?: boolean;
}

/** The lines of a route, joined to one path. */
export interface Directions {
  segments: RouteSegment[];
  directionsPath: GeoPoint[];
  /** For each waypoint the share (0 to 1) of the path at which it is reached. */
  waypointTimings: number[];
}

/** Where lines come from: the phone, the backend, or (some of) them are straight. */
export type DirectionsSource = 'cache' | 'backend' | 'fallback';
